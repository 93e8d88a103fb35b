// Fruit and donuts are stuck on skewers. Bring together those that are alike.
#include "levels/sorting/tube_items.h"

namespace {

constexpr TubeRows SkewerRows(float step, float lower, float edge, float foot) {
  return {step, 2.79, lower, edge, 1, false, foot};
}

struct SkewerSort : TubeItemsController {
  using TubeItemsController::TubeItemsController;
  void WhenFalling(Node) override { PlaySound("tanghulu_down"); }
};

struct TangHuLuFruitSortController : SkewerSort {
  TangHuLuFruitSortController()
      : SkewerSort({2.35, 1.11, 3.36, SkewerRows(2.2, -4.11, -3.34, 1.88), SkewerRows(2.0, -4.11, -3.5, 1.88),
                    SkewerRows(1.87, -4.11, -3.65, 1.88)}) {}
};
COMPONENT(TangHuLuFruitSortController);

struct TangHuLuDonutSortController : SkewerSort {
  TangHuLuDonutSortController()
      : SkewerSort({2.68, 1.24, 3.3, SkewerRows(2.2, -3.81, -3.34, 2), SkewerRows(2.0, -3.81, -3.5, 2),
                    SkewerRows(1.87, -4.1, -3.65, 2)}) {}
};
COMPONENT(TangHuLuDonutSortController);

}  // namespace
