#include "levels/care/Zipper/shave_chest.h"

Sequence ShaveController::Play() {
  clear_paint_obj.Hide();
  beard_shaver_obj->SetTouchDownAndTouchUpCallback({this, &ShaveController::StartShaving},
                                                   {this, &ShaveController::StopShaving});
  co_await beard_shaver_obj->Init();
  while (!std::ranges::all_of(hair_, [this](Ref<CoverageLayer> hair) { return IsShaved(hair); })) {
    co_await beard_shaver_obj->Used();
    ShowCuts();
  }
  StopShaving();
  beard_shaver_obj->Unload();
  beard_shaver_obj->ToolMoveOutAnimation();
  for (Node hair : hair_) hair.FadeTo(0, 0.5s);
  co_await FinishAfter(0.6s);
}

void ShaveController::StartShaving() {
  clear_paint_obj.Show();
  hum_ = Hum();
}

void ShaveController::StopShaving() {
  clear_paint_obj.Hide();
  tool_particleSystem->Stop();
  SoundMgr::StopSoundPlayer();
  hum_.Stop();
}

// Only while there is something to cut
void ShaveController::ShowCuts() {
  float hair = 0;
  for (Ref<CoverageLayer> layer : hair_) hair += layer->AlphaRatio();
  if (hair == std::exchange(lastHair, hair)) return;
  PlaySound("shave");
  if (!tool_particleSystem->IsPlaying()) tool_particleSystem->Play();
}
COMPONENT(ShaveChestController);
COMPONENT(ShaveBeardController);
