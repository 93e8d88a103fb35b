// Fruit and donuts are stuck on skewers. Bring together those that are alike. In the end whoever has looked on gets a
// bite of each kind.
#include "levels/sorting/tube_items.h"

namespace {

constexpr TubeRows SkewerRows(float step, float lower, float edge, float foot) {
  return {.step = step, .upper = 2.79, .lower = lower, .edge = edge, .largest = 1, .isHalved = false, .foot = foot};
}

struct SkewerSort : TubeItemsController {
  using TubeItemsController::TubeItemsController;
  void WhenFalling(Node) override { PlaySound("tanghulu_down"); }

  Sequence Invite(int skewer, int number) override {
    if (!room_.HasCompany()) co_return;
    co_await Serve(skewer, room_.MouthOf(number));
    room_.JoinIn(number);
  }

  Sequence Rejoice() override {
    constexpr Seconds betweenBites = 0.3s;
    Sequence lastBite;
    for (int skewer = 0; skewer < std::ssize(tubes_); skewer++) {
      if (Items(tubes_[skewer]).ChildCount() == 0) continue;
      lastBite = Feed(skewer);
      co_await betweenBites;
    }
    co_await lastBite;
    room_.Rejoice();
    co_await 1s;
  }

  Sequence Feed(int skewer) {
    co_await Serve(skewer, room_.Mouth());
    room_.Eat();
  }

  // One of the four, and yet the skewers stay full.
  Sequence Serve(int skewer, Vec mouth) {
    Node item = Items(tubes_[skewer]).CreateCopy(TopOf(skewer));
    item.SetParent(object);
    item.SetLayer(Layer::Top);
    co_await item.MoveTo({.y = item.Position().y + 1}, 0.2s, Ease::OutQuad);
    item.ScaleTo(0.35f, 0.4s);
    co_await item.MoveTo(mouth, 0.4s, Ease::InQuad);
    item.Destroy();
    PlaySound("eat", 1, true);
  }
};

struct TangHuLuFruitSortController : SkewerSort {
  TangHuLuFruitSortController()
      : SkewerSort({.highest = 2.35,
                    .apart = 1.11,
                    .lifted = 3.36,
                    .few = SkewerRows(2.2, -4.11, -3.34, 1.88),
                    .more = SkewerRows(2.0, -4.11, -3.5, 1.88),
                    .many = SkewerRows(1.87, -4.11, -3.65, 1.88)}) {}
};
COMPONENT(TangHuLuFruitSortController);

struct TangHuLuDonutSortController : SkewerSort {
  TangHuLuDonutSortController()
      : SkewerSort({.highest = 2.68,
                    .apart = 1.24,
                    .lifted = 3.3,
                    .few = SkewerRows(2.2, -3.81, -3.34, 2),
                    .more = SkewerRows(2.0, -3.81, -3.5, 2),
                    .many = SkewerRows(1.87, -4.1, -3.65, 2)}) {}
};
COMPONENT(TangHuLuDonutSortController);

}  // namespace
