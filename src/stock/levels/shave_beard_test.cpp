#include "engine/assets/scene.h"
#include "levels/toolkit/level_test.h"

namespace {

struct Beard : InLevel {
  Beard() : InLevel("ZipperPull") {}
};

TEST_F(Beard, LevelEndsWhenTheWholeBeardIsShaved) {
  Node man = level.Child("ShaveChest");
  Component* shave = inside::Object::Make(*inside::Object::Of(man), {inside::ComponentType("ShaveBeardController")});
  Sequence shaving = static_cast<BaseController*>(shave)->Play();
  Frames(31);
  ExpectNear(man.Child("Shaver").LocalPosition(), {1.7, 1.09});
  Rect beard = man.Child("BeardHair").Bounds();
  Press(man.Child("Shaver").Position());
  for (int i = 0; i < 2000 && shaving.IsRunning(); i++)
    Move({beard.x + beard.width * float(i % 200) / 200, beard.y + beard.height * float(i % 20) / 19});
  EXPECT_FALSE(shaving.IsRunning());
  EXPECT_GT(man.Child("ChestHair").Get<CoverageLayer>()->AlphaCount(), 0);
}

}  // namespace
