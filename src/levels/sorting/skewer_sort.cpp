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

  Sequence Rejoice() override {
    constexpr Seconds betweenBites = 0.3s;
    Sequence lastBite;
    for (Node tube : tubes_) {
      if (Items(tube).ChildCount() == 0) continue;
      lastBite = Serve(Items(tube).CreateCopy(Items(tube).Children().back()));  // the skewers stay full
      co_await betweenBites;
    }
    co_await lastBite;
    room_.Rejoice();
    co_await 1s;
  }

  Sequence Serve(Node item) {
    item.SetLayer(Layer::Top);
    co_await item.MoveTo({.y = item.Position().y + 1}, 0.2s, Ease::OutQuad);
    item.ScaleTo(0.4f, 0.4s);
    co_await item.MoveTo(room_.Mouth(), 0.4s, Ease::InQuad);
    item.Destroy();
    PlaySound("eat", 1, true);
    room_.Eat();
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
