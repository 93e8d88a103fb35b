#include "levels/care/shave_chest.h"

Sequence ShaveChestController::Play() {
  clear_paint_obj.Hide();
  beard_shaver_obj->SetTouchDownAndTouchUpCallback({this, &ShaveChestController::StartShaving},
                                                   {this, &ShaveChestController::StopShaving});
  co_await beard_shaver_obj->Init();
  while (!IsShaved()) {
    co_await beard_shaver_obj->Used();
    ShowCuts();
  }
  StopShaving();
  beard_shaver_obj->Unload();
  beard_shaver_obj->ToolMoveOutAnimation();
  beardHair_obj.FadeTo(0, 0.5s);
  co_await chestHair_boj.FadeTo(0, 0.5s);
  co_await FinishAfter(0.1s);
}

bool ShaveChestController::IsShaved() const {
  return chestHair_boj->AlphaRatio() < 0.05f && beardHair_obj->AlphaRatio() < 0.05f;
}

void ShaveChestController::StartShaving() {
  clear_paint_obj.Show();
  m_Hum = Vibration::VibrateSoftRepeat();
}

void ShaveChestController::StopShaving() {
  clear_paint_obj.Hide();
  tool_particleSystem->Stop();
  SoundMgr::StopSoundPlayer();
  m_Hum.Stop();
}

void ShaveChestController::ShowCuts() {
  float hair = chestHair_boj->AlphaRatio() + beardHair_obj->AlphaRatio();
  if (hair == std::exchange(lastHair, hair)) return;
  PlaySound("shave");
  if (!tool_particleSystem->IsPlaying()) tool_particleSystem->Play();
}
COMPONENT(ShaveChestController);
