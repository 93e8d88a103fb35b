// Tests the regions of a face, and pupils that follow a tool.
#include "levels/care/face_model.h"
#include "engine/assets/package.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct FaceModel : OnStage {
  Ref<Base2dModelInfoScript> face = stage.Create("Face").Add<Base2dModelInfoScript>();
  Node left = AddNode("Left", {-1, 2}), right = AddNode("Right", {1, 2}), tool = AddNode("Tool", {0, 2});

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

TEST_F(FaceModel, FaceCanvasIsTwelveUnitsWide) {
  ExpectNear(face->GetObjLocalPositionWithRect({1000, 1000, 1000, 1000}), {0, 0});
  ExpectNear(face->GetObjScaleWithRect({0, 0, 500, 250}), {2, 1});
}

TEST_F(FaceModel, PupilsMoveOnlyWithinTheirLimits) {
  ExpectNear(LookAt({50, 50}), {0.08, 0});
  ExpectNear(LookAt({-50, -50}), {-0.08, -0.064});
  face->ClearFollowing();
  Frames(10);
  ExpectNear(left.Position(), {-1, 2});
}

TEST_F(FaceModel, PupilsStayStillAlongAxisWithZeroLength) {
  face->svgHelper.maskCheekRect.width = 0;
  left.Destroy();
  ExpectNear(LookAt({50, -50}), {0, -0.064});
}

TEST_F(FaceModel, FaceWorksWithoutRegionsIfFileIsMissingOrBroken) {
  inside::OpenPackage("resources");
  for (const char* name : {"missingModel", "brokenModel"}) {
    face = stage.Create("Other").Add<LoadedModelInfoScript>().Get<Base2dModelInfoScript>();
    face->Init(name, Tell("loaded"));
    face->SetPupil(left, right);
    EXPECT_EQ(std::exchange(recorded, ""), "loaded") << name;
    EXPECT_EQ(std::exchange(errors, 0), 1) << name;
    ExpectNear(LookAt({50, 50}), {0, 0});
  }
}

}  // namespace
