// Tests a zip that is flicked open, and a shaver that finds nothing to cut.
#include "levels/toolkit/level_test.h"

namespace {

struct ZipperLevel : InLevel {
  ZipperLevel() : InLevel("ZipperPull") {}
  Node zip = level.Child("zipper_head");
  void FlickOpen() { Press(zip.Position()), Flick({0, -8}), Frames(120); }
};

TEST_F(ZipperLevel, FlickOpensZipCompletely) {
  FlickOpen();
  EXPECT_FLOAT_EQ(zip.Position().y, -12);
}

TEST_F(ZipperLevel, ZipHeldByTabEndOpensWhenFingerIsLowEnough) {
  Press(zip.Position() - Vec(0, 1.5)), Move({0, -6}), Lift(), Frames(120);
  EXPECT_FLOAT_EQ(zip.Position().y, -12);
}

TEST_F(ZipperLevel, TheShaverCutsOnlyHair) {
  FlickOpen();
  Ref<Particles> cuts = level.Child("CutHair").Get<Particles>();
  level.Child("Shaver").SetPosition({3.5, -8.5});
  Press({0, -3}), Move({0.1, -3});
  EXPECT_FALSE(cuts->IsPlaying());
  Lift();
  level.Child("Shaver").SetPosition(level.Child("ChestHair").Bounds().Centre());
  Press({0, -3}), Move({0.5, -3});
  EXPECT_TRUE(cuts->IsPlaying());
  Flick({1, -3}), Frames(2);
  EXPECT_FALSE(cuts->IsPlaying());
}

}  // namespace
