// Fruit or donuts are stuck on skewers. Move them until each skewer holds four of one kind.
#include "levels/sorting/tube_items.h"

namespace {

constexpr TubeRows SkewerRows(float step, float lower, float edge, float foot) {
  return {.step = step, .upper = 2.79, .lower = lower, .edge = edge, .largest = 1, .isHalved = false, .foot = foot};
}

struct SkewerSort : TubeItemsController {
  using TubeItemsController::TubeItemsController;
  void WhenFalling(Node) override { PlaySound("tanghulu_down"); }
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
