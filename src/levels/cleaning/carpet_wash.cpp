#include "levels/cleaning/carpet_wash.h"

#include "game/dot_event.h"
#include "levels/toolkit/guide/marks.h"

constexpr float runsOffBelow = 0.85;  // fraction of the foam that is left when the dirt begins to run off

Sequence CarpetWash::SpreadFoam(std::optional<Vec> sprayerLeavesFor) {
  foam_.Show();
  co_await foam_->RubbedIn(0.95, {.with = sprayer_});
  // Sets the sprayer's new resting place only now: a sprayer that is used too early must fly back to the old one.
  if (sprayerLeavesFor) sprayer_->rest = *sprayerLeavesFor;
  co_await EndStep("spreadFoam", sprayer_);
}

// Rinses off the foam, and the given layers together with it. The step is done when the foam is gone.
Sequence CarpetWash::RinseOff(Layers withTheFoam, Callback<> onProgress) {
  for (Ref<CoverageLayer> layer : withTheFoam) layer->SetEnabled(true), layer->BeginWiping();
  co_await foam_->RubbedOff(0.05, {.with = nozzle_, .onProgress = onProgress});
  for (Ref<CoverageLayer> layer : withTheFoam) layer->Finish();
}

Sequence CarpetWash::WashFoam(Layers withTheFoam) {
  water_.Show();
  water_->BeginPainting();
  dirtyWater_.Show();  // the foam still hides the dirty water
  dirtyWater_.FadeTo(1, 0.4s).From(0.f);
  co_await RinseOff(withTheFoam, {this, &CarpetWash::LetTheDirtRunOff});
  LetTheDirtRunOff();
  water_->Finish();
  co_await EndStep("washFoam", nozzle_);
}

void CarpetWash::LetTheDirtRunOff() {
  if (runoff_.IsShown() || foam_.Get<CoverageLayer>()->AlphaRatio() >= runsOffBelow) return;
  runoff_.Show();
  runoff_->Play("spreads");
}

Sequence CarpetWash::RemoveDirt() {
  runoff_->SetSpeed(0);
  water_->BeginWiping();
  squeegee_->touchUpCallback = [] { SoundMgr::StopSoundPlayer(); };
  co_await dirtyWater_->RubbedOff(0.05, {.with = squeegee_, .after = 0.2s, .sound = "wipe_carpet"});
  water_->Finish();
  runoff_.FadeTo(0, 0.3s);
  Child("Shine").Show();
  Child("Onlooker").Add<Puppet>()->Play("cheers");
  co_await EndStep("removeDirt", squeegee_);
}

Sequence CarpetWash::EndStep(std::string name, Ref<Tool> tool) {
  QZCommon::DotEvent::FinishLevelStep(name);
  co_await tool->PutBack();
  Child("Marks").Add<Marks>()->PlayRightAnimation();
}

void CarpetWash::AfterMoves(Seconds) { waterHose_.Child(0).SetPosition(coupling_.Position()); }
