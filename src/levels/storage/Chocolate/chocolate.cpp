// The player puts chocolates into their box. Then a cover and a bow come in, which go on top in this order.
#include "levels/storage/put_away_board.h"

namespace {

struct Chocolate : PutAwayBoard {
  Ref<Item> cover_ = Child("Objects/Cover"), bow_ = Child("Objects/Bow");

  Sequence Play() override {
    Sequence allAway = PutAllAway();
    co_await Until([this] {
      auto isAway = [](Ref<Item> item) { return item->isFinish || !item.Name().starts_with("Ch"); };
      return std::ranges::all_of(items_, isAway);
    });
    for (Ref<Item> last : {cover_, bow_}) {
      last.Show();
      last.MoveTo({.x = last->initPos.x}, 1s).From({.x = BeyondRightEdge(last)});
    }
    co_await allAway;
    co_await FinishAfter(0s);
  }

  Ref<Item> PlaceFor(Ref<Item> item) override {
    return item == bow_ && !cover_->isTaken ? nullptr : PutAwayBoard::PlaceFor(item);
  }
};
COMPONENT(Chocolate);

}  // namespace
