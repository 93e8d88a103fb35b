// The dialog for a full backpack, which an ad empties. Argument: a callback, called with whether the player has watched
// the ad
#include "ui/second_chance_view.h"

namespace {

struct OutOfSpaceView : SecondChanceView {
  OutOfSpaceView() : SecondChanceView(REWARDED_PLACE::Buy_Pet_Item) {}
  void Init(const ViewArguments& data) override { answered_ = data.Get<Callback<bool>>(0); }
};
COMPONENT(OutOfSpaceView);

}  // namespace
