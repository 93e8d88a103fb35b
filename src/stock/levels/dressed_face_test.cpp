// Tests accessories for faces, and pupils that are moved by code.
#include "stock/levels/dressed_face.h"
#include "engine/assets/package.h"
#include "engine/objects/object.h"
#include "levels/toolkit/peel/flip.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct DressedFace : OnStage {
  Ref<DressedModelInfoScript> face = stage.Create("Face").Add<DressedModelInfoScript>();
  Node left = AddNode("Left", {-1, 2}), right = AddNode("Right", {1, 2}), tool = AddNode("Tool", {0, 2});

  DressedFace() {
    face->Init(GameData::bookwormModelName);
    face->svgHelper.bgRect = {0, 0, 3000, 3000};
    face->svgHelper.maskCheekRect = {1200, 700, 600, 600};
    face->SetPupil(left, right);
  }
};

TEST_F(DressedFace, ConvertsRegionsToWorldCorners) {
  ExpectNear(face->GetObjFourPositionWithRect({0, 0, 500, 250})[0], {-6, 6});
  ExpectNear(face->GetObjFourPositionWithRect({0, 0, 500, 250})[2], {-4, 5});
}

TEST_F(DressedFace, ParsesPositionsFromFileNames) {
  EXPECT_EQ(face->GetRectWithName("a_b_10_30_20_60.png"), (Rect{10, 20, 20, 40}));
  EXPECT_EQ(face->GetRectWithName("a_10_30"), (Rect{0, 0, 1, 1}));
  EXPECT_EQ(face->GetEarringFixPos("e_1_7_8"), Vec(7, 8));
  EXPECT_EQ(face->GetNecklaceFixPos("n_9"), Vec(0, 9));
  EXPECT_EQ(face->GetSunglassesFixPos("s_1_2_3_4"), (std::vector<Vec>{{3, 4}, {1, 2}}));
  EXPECT_EQ(face->GetNecklaceFixPos("n_low"), Vec());
  EXPECT_EQ(std::exchange(errors, 0), 1);
}

TEST_F(DressedFace, PupilsCanJumpToTheirTarget) {
  tool.SetPosition({50, 2});
  face->InitFollowingTool(tool);
  Frames(3);
  face->PauseFollowing();
  face->Following(true, 5);
  ExpectNear(right.Position(), {1.08, 2});
}

TEST_F(DressedFace, RaisingAPupilStopsFollowingTheTool) {
  face->InitFollowingTool(tool);
  Frames(240);
  face->RaiseUpLeft();
  tool.SetPosition({50, 2});
  Frames(30);
  ExpectNear(left.Position(), {-1, 2.03});
  ExpectNear(right.Position(), {1, 2});

  face->RaiseUpRight();
  Frames(2);
  face->ClearFollowing();
  Frames(30);
  ExpectNear(left.Position(), {-1, 2});
  ExpectNear(right.Position(), {1, 2});
}

TEST_F(DressedFace, PupilsFollowToolMovementsOnlyWithinTheFace) {
  face->InitFollowingTool(tool);
  face->Following(Vec(2.4, -2.4));  // a movement across both cheeks
  ExpectNear(left.Position(), {-0.84, 1.936});
  tool.SetPosition({50, 2});
  face->Following(Vec(2.4, 2.4));
  ExpectNear(left.Position(), {-0.84, 2});
}

TEST_F(DressedFace, PlacesImagesOnFaceRegions) {
  inside::OpenPackage("resources");
  const char* picture = "Bookworm_Blain/g_cheekmm02";
  const Rect region{1500, 1000, 500, 250};
  Node blank = stage.Create("Blank");
  blank.Hide();

  Node flat = face->CreateImage(picture, blank, "maskleft", region, {.isMirror = true, .sortingOrder = 205});
  EXPECT_EQ(flat, stage.Child("maskright"));
  EXPECT_TRUE(flat.IsShown());
  EXPECT_EQ(flat.Order(), 205);
  ExpectNear(flat.Position(), {1, 1.5});
  ExpectNear({flat.SpriteSize().x * flat.Scale().x, flat.SpriteSize().y * flat.Scale().y}, {2, 1});

  stage.SetScale(2);
  Node sheet = face->CreateImageSupportFlip(picture, blank, "sheet", region, {.isTransparent = true});
  const Rect folds = sheet.Get<FlipScript>()->imageRect;
  EXPECT_EQ(inside::Object::Must(sheet).alpha, 0);
  ExpectNear(sheet.Scale(), {0.4, 0.4});
  ExpectNear({folds.x, folds.y}, {0, 2});
  ExpectNear({folds.width, folds.height}, {4, 2});
}

}  // namespace
