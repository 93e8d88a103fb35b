// The button of a prop. It is locked until the player reaches the prop's level. When the player has none left, an ad
// pays for one.
#include "engine/messages.h"
#include "game/ads_play_controller.h"
#include "game/ui_extension.h"
#include "levels/toolkit/guide/mistake_hint.h"
#include "puzzles/triple_match/event_name.h"
#include "puzzles/triple_match/triple_match.h"

namespace {

struct Btn_Prop : Component {
  GameData::PropId id_ = FromScene("id", GameData::PropId::Magnet);
  Ref<Button> button_ = object.Add<Button>();
  Node open_ = Child("Open"), locked_ = Child("Locked"), count_ = Child("Count"), video_ = Child("Video");
  Ref<Text> number_ = Child("Number"), unlockText_ = Child("UnlockText");
  int unlockLevel_ = 0;
  Lasting whenUsed_ = Listen(TripleMatch::EventName::UpdatePropCountEvent, {this, &Btn_Prop::Refresh});

  void BeforeFirstFrame() override {
    // A prop without data keeps level 0 and so counts as unlocked.
    if (const GameData::PropData* data = GameData::GetPropData(NameOf(id_))) unlockLevel_ = data->unlockLevel;
    button_->OnClick({this, &Btn_Prop::OnClick_Prop});
    unlockText_->SetText(Translate("Level _N_", unlockLevel_));
    open_.Show(IsUnlock());
    locked_.Show(!IsUnlock());
    Refresh();
  }

  bool IsUnlock() const { return GameController::CurrentLevelIndex() >= unlockLevel_; }
  // A negative stored count is treated as none, so that the ad is offered.
  int Owned() const { return std::max(0, UserData::GetPropDataDefaultCount(NameOf(id_))); }

  void Refresh() {
    number_->SetNumber(Owned());
    // At most one of the two badges shows: the count while some are left, the video sign at zero,
    // and neither while the prop is locked.
    count_.Show(Owned() > 0 && IsUnlock());
    video_.Show(Owned() == 0 && IsUnlock());
  }

  Sequence OnClick_Prop() {
    if (!IsUnlock())
      co_return QZCommon::UIExtension::OpenToast({.Msg = Translate("Unlock after level _N_", unlockLevel_)});
    Ref<TripleMatchController> level = TripleMatchController::Find();
    // Asked before the ad, so that nobody watches one for a prop that would do nothing now.
    if (!level->HasUseFor(id_)) co_return ShakeSoftly(open_);
    const bool needsAd = Owned() == 0;
    if (needsAd) {
      // Holds the pause only within this block. It ends when the ad is over, whether or not it was
      // watched to the end, and before the prop is used.
      Lasting paused = level->Pause();
      if (!co_await AdsPlayController::StartPlayRewarded(REWARDED_PLACE::UNLOCK_TripleMatch_Prop)) co_return;
    }
    // Stays off until the prop has finished, so that a second tap can't use another one meanwhile.
    button_->SetInteractive(false);
    co_await level->UseProp(id_, needsAd);
    button_->SetInteractive(true);
  }
};
COMPONENT(Btn_Prop);

}  // namespace
