// Regions of a face, and pupils that follow a tool.
#include "levels/care/face_model.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct FaceModel : OnStage {
  Ref<Base2dModelInfoScript> face = stage.Create("Face").Add<Base2dModelInfoScript>();
  Node left = Thing("Left", {-1, 2}), right = Thing("Right", {1, 2}), tool = Thing("Tool", {0, 2});

  FaceModel() {
    face->Init(GameData::bookwormModelName);
    face->svgHelper.bgRect = {0, 0, 3000, 3000};
    face->svgHelper.maskCheekRect = {1200, 700, 600, 600};
    face->SetPupil(left, right);
  }
  Vec LookAt(Vec place) {
    tool.SetPosition(place);
    face->InitFollowingTool(tool);
    Frames(240);
    return right.Position() - Vec(1, 2);
  }
};

TEST_F(FaceModel, ItsCanvasIsTwelveUnitsAcross) {
  ExpectNear(face->GetObjLocalPositionWithRect({1000, 1000, 1000, 1000}), {0, 0});
  ExpectNear(face->GetObjScaleWithRect({0, 0, 500, 250}), {2, 1});
  ExpectNear(face->GetObjFourPositionWithRect({0, 0, 500, 250})[0], {-6, 6});
  ExpectNear(face->GetObjFourPositionWithRect({0, 0, 500, 250})[2], {-4, 5});
}

TEST_F(FaceModel, ReadsPlacesInNames) {
  EXPECT_EQ(face->GetRectWithName("a_b_10_30_20_60.png"), (Rect{10, 20, 20, 40}));
  EXPECT_EQ(face->GetRectWithName("a_10_30"), (Rect{0, 0, 1, 1}));
  EXPECT_EQ(face->GetEarringFixPos("e_1_7_8"), Vec(7, 8));
  EXPECT_EQ(face->GetNecklaceFixPos("n_9"), Vec(0, 9));
  EXPECT_EQ(face->GetSunglassesFixPos("s_1_2_3_4"), (std::vector<Vec>{{3, 4}, {1, 2}}));
  EXPECT_EQ(face->GetNecklaceFixPos("n_low"), Vec());
  EXPECT_EQ(std::exchange(errors, 0), 1);
}

TEST_F(FaceModel, PupilsGoAsFarAsTheirModelLetsThem) {
  ExpectNear(LookAt({50, 50}), {0.08, 0});
  ExpectNear(LookAt({-50, -50}), {-0.08, -0.064});
  face->ClearFollowing();
  Frames(10);
  ExpectNear(left.Position(), {-1, 2});
}

TEST_F(FaceModel, PupilsDoNotMoveAlongASideWithoutLength) {
  face->svgHelper.maskCheekRect.width = 0;
  left.Destroy();
  ExpectNear(LookAt({50, -50}), {0, -0.064});
}

}  // namespace
