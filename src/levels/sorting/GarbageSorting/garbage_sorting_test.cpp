#include "levels/sorting/sorting_pickers.h"
#include "levels/toolkit/level_test.h"

namespace {

struct Yard : InLevel {
  Yard() : InLevel("TrashSort") {}

  void Carry(std::string_view name, Vec fingerTo) {
    Press(level.Child(name).Position()), Move(fingerTo), Lift(), Frames(120);
  }
};

TEST_F(Yard, GarbageNeedsBinsAndFallsIntoItsOwnFromAnyHeight) {
  Node carrot = level.Child("KitchenWaste6");
  const Vec origin = carrot.Position(), mouth = level.Child("KitchenWaste/Mouth").Position();
  Carry("BlueCan", {0, 0});
  Carry("KitchenWaste6", mouth);
  ExpectNear(carrot.Position(), origin);

  Carry("GreenCan", {2.75, 1.5});
  const Rect place = carrot.Get<Collider>()->Bounds();
  Press({place.x + place.width + 0.1f, origin.y});
  EXPECT_EQ(level.Get<GarbageSortingDragScript>()->currentGarbage, carrot)
      << "a touch just beside the carrot should still pick it up";
  Lift(), Frames(120);
  for (Vec missed : {level.Child("Recyclables/Mouth").Position(), mouth + Vec(-0.6, 2), mouth - Vec(0, 4.1)}) {
    Carry("KitchenWaste6", missed);
    ExpectNear(carrot.Position(), origin);
  }
  Carry("KitchenWaste6", mouth + Vec(-0.4, 2));
  EXPECT_FALSE(carrot.IsShown());
}

TEST_F(Yard, BinHeldByItsRimStandsUpWhereFingerReleasesIt) {
  const Node can = level.Child("BlueCan");
  Press(MainCamera()->ToWorld(play::RimOf(can, play::ScreenPointOf(can)))), Flick({0, 0.4}), Frames(60);
  EXPECT_FALSE(can.Get<Collider>()->IsEnabled());
}

}  // namespace
