#include "ui/PetGameCompletedView/hatch_progress.h"

#include "data/egg.h"
#include "data/pet_data.h"
#include "data/user_data.h"
#include "foundation/time_utils.h"

void HatchProgress::ShowTime(float seconds) {
  time_->SetText(Util::GetHMSTime(seconds));
  fill_->SetFill(seconds / GameData::HATCH_TOTAL_TIME);
}

Sequence HatchProgress::CountFrom(int seconds) {
  co_await Change(this, float(seconds), float(UserData::GetHatchRetainTime()), 0.8s, [this](float left) {
    ShowTime(left);
  }).Eased(Ease::Linear);
  while (int left = UserData::GetHatchRetainTime()) {
    ShowTime(float(left));
    co_await 1s;
  }
  ShowTime(0);
  Egg::End();
}
