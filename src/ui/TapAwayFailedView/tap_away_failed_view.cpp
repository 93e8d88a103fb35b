// The player has run out of moves in the tap-away puzzle. An ad brings some more.
// Argument: a callback that adds these moves
#include "game/ads_play_controller.h"
#include "ui/failed_view.h"

namespace {

struct TapAwayFailedView : FailedView {
  Ref<Button> addMove_ = Child("AddMove");
  Callback<> addMoveCallback_;

  TapAwayFailedView() : FailedView(1.5s) {}

  void Init(const ViewArguments& data) override {
    FailedView::Init(data);
    addMoveCallback_ = data.Get<Callback<>>(0);
    addMove_->OnClick({this, &TapAwayFailedView::OnBtnAddMove});
  }

  Sequence OnBtnAddMove() {
    if (!BeginLeaving()) co_return;
    if (!co_await AdsPlayController::StartPlayRewarded(REWARDED_PLACE::TapAway_AddMove)) co_return CancelLeaving();
    const Callback<> addMoves = addMoveCallback_;
    Close();
    addMoves();
  }
};
COMPONENT(TapAwayFailedView);

}  // namespace
