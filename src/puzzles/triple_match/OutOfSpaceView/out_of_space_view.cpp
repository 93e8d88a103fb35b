// The backpack is full, but an ad empties it. Given: who hears whether the player has watched one
#include "ui/second_chance_view.h"

namespace {

struct OutOfSpaceView : SecondChanceView {
  OutOfSpaceView() : SecondChanceView(REWARDED_PLACE::Buy_Pet_Item) {}
  void Init(const Values& data) override { answered_ = data.Get<Callback<bool>>(0); }
};
COMPONENT(OutOfSpaceView);

}  // namespace
