// The backpack is full, but an undo empties it, or an ad. Given: who hears whether the player goes on; whether there is
// an undo left
#include "ui/second_chance_view.h"

namespace {

struct OutOfSpaceView : SecondChanceView {
  OutOfSpaceView() : SecondChanceView(REWARDED_PLACE::Buy_Pet_Item) {}
  void Init(const Values& data) override {
    answered_ = data.Get<Callback<bool>>(0);
    isFree_ = data.Get<bool>(1);
    Child("Video").Show(!isFree_);
    Child("Undo").Show(isFree_);
  }
};
COMPONENT(OutOfSpaceView);

}  // namespace
