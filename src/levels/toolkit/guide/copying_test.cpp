// Somebody who can't read, and does nothing but what the hands show.
#include "levels/toolkit/level_test.h"
#include "ui/widgets/guide_hand.h"

namespace {

struct Copying : InLevel, testing::WithParamInterface<const char*> {
  Copying() : InLevel(GetParam()) {}

  static Ref<GuideHand> HandSeen() {
    const std::vector<Ref<GuideHand>> hands = Scene().All<GuideHand>();
    const auto seen = std::ranges::find_if(hands, &Node::IsShown);
    return seen == hands.end() ? Ref<GuideHand>() : *seen;
  }

  static void Copy(Ref<GuideHand> hand) {
    constexpr int steps = 20;
    std::vector<Vec> way;
    for (Vec point : hand->Way()) way.push_back(CameraOf(hand)->ToScreen(hand.ToWorld(point)));
    PressFinger(0, way[0]), Frames(3);
    for (size_t i = 1; i < way.size(); i++)
      for (int step = 1; step <= steps; step++)
        MoveFinger(0, way[i - 1] + (way[i] - way[i - 1]) * (float(step) / steps)), Frames(1);
    Frames(5), LiftFinger(0), Frames(30);
  }
};

TEST_P(Copying, TheHandsWins) {
  constexpr int patience = 900;
  for (int copies = 0, waited = 0; copies < 60 && waited < patience && !IsWonNow(); waited++) {
    Frames(1);
    if (Ref<GuideHand> hand = HandSeen()) Copy(hand), copies++, waited = 0;
  }
  EXPECT_TRUE(IsWonNow());
}
INSTANTIATE_TEST_SUITE_P(, Copying,
                         testing::Values("AlpacaBath", "Bookworm_TakeOffMakeup", "CatBath", "CatBrushTeeth",
                                         "CleanPainting", "KapibalaBath", "MakeCake", "Paint2D"));

}  // namespace
