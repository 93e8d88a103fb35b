// A hose between nodes.
#include "levels/toolkit/carry/hose.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct Hose : OnStage {};

TEST_F(Hose, FollowsItsEnds) {
  Node ends = stage.Create("Hose");
  for (Vec place : {Vec(0, 0), Vec(0, 3), Vec(3, 3), Vec(3, 0), Vec(9, 9)}) ends.Create("Point").SetPosition(place);
  auto hose = ends.Add<BezierCurveTest>();
  Frames(2);
  ASSERT_EQ(hose->CurvePointList.size(), 241);  // the fifth child alone begins no second segment
  ExpectNear(hose->CurvePointList[120], {1.5, 2.25});
  ends.Child(3).SetPosition({4, 1});
  Frames(1);
  ExpectNear(hose->CurvePointList.back(), {4, 1});
  hose->Release();
  ends.Child(3).SetPosition({0, 0});
  Frames(1);
  ExpectNear(hose->CurvePointList.back(), {4, 1});
  EXPECT_EQ(hose->GetDrawingPoints(std::vector<Vec>(7), 240).size(), 482);
}

}  // namespace
