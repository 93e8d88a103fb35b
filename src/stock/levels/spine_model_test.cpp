// Tests the helpers of BaseSpineModelController.
#include "stock/levels/spine_model.h"
#include "engine/assets/package.h"
#include "engine/objects/object.h"
#include "levels/toolkit/peel/flip.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct Belly : BaseSpineModelController {
  using BaseSpineModelController::CreateFlipGameObject, BaseSpineModelController::DelayDismiss;
};
struct Models : OnStage {};

TEST_F(Models, StripsCoverTheirAreaAndCanStartTransparent) {
  inside::OpenPackage("resources");
  stage.SetPosition({0, 2});
  Node belly = stage.Create("Belly");
  belly.Create("Model"), belly.Create("Tool");
  Node strip = belly.Add<Belly>()->CreateFlipGameObject("Carpet/Rug", stage.Create("Strip"), "wax_left",
                                                        {-0.21, -1.03, 412, 479}, true, true);
  EXPECT_EQ(strip.Name(), "wax_right");
  EXPECT_EQ(inside::Object::Of(strip)->color.a, 0);
  Rect area = strip.Get<FlipScript>()->imageRect;
  ExpectNear({area.x, area.y}, {-2.6241, -1.8366});
  ExpectNear({area.width, area.height}, {4.8281, 5.6133});
}

TEST_F(Models, DelayDismissHidesTheNodeAFewFramesLater) {
  Node wax = stage.Create("Wax"), belly = stage.Create("Belly");
  belly.Create("Model"), belly.Create("Tool");
  ::Run(belly.Add<Belly>()->DelayDismiss(wax));
  Frames(1);
  EXPECT_TRUE(wax.IsShown());
  Frames(2);
  EXPECT_FALSE(wax.IsShown());
}

}  // namespace
