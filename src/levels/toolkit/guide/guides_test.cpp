// Tutorial hands.
#include "levels/toolkit/guide/guides.h"

#include "engine/assets/package.h"
#include "engine/objects/object.h"
#include "levels/toolkit/stage_test.h"
#include "ui/widgets/guide_hand.h"

namespace {

struct Guides : OnStage {
  Guides() { inside::OpenPackage("resources"); }
};

TEST_F(Guides, TappingGuideHandIsAlwaysVisible) {
  Lasting guide = ShowTapGuide(stage, {});
  Frames(20);
  const Node hand = stage.Child("Hand");
  for (int frame = 0; frame < 150; frame++, Frames(1)) ASSERT_FLOAT_EQ(inside::Object::Of(hand)->alpha, 1) << frame;
}

TEST_F(Guides, GuideHandWithoutAPathSurvivesASwipe) {
  const Ref<GuideHand> hand = stage.CreateFrom("LevelGuide").Add<GuideHand>();
  const Vec place = hand.Child("Hand").Position();
  Press({0, 0}), Move({3, 0}), Lift(), Frames(90);
  ExpectNear(hand.Child("Hand").Position(), place);
}

}  // namespace
