// Tests the helpers and components for nodes, clips, pools and delays.
#include <gtest/gtest.h>

#include "engine/messages.h"
#include "engine/run/frame.h"
#include "engine/run/frames_test.h"
#include "foundation/heard_test.h"
#include "stock/foundation/animation_helper.h"
#include "stock/foundation/chance_and_paths.h"
#include "stock/foundation/colors.h"
#include "stock/foundation/coro_mgr.h"
#include "stock/foundation/months_and_delays.h"
#include "stock/foundation/pools.h"
#include "stock/foundation/scene_components.h"
#include "stock/foundation/short_names.h"

using StockTest = HearingTest;

TEST_F(StockTest, DoMethodCallsOneOfTwoFunctions) {
  Lasting listener = Listen<int>("Count", [](int number) { heard += std::to_string(number); });
  for (bool isFirst : {true, false})
    UtilSet::DoMethod(isFirst, [] { UtilSet::Broadcast("Count", 1); }, [] { UtilSet::Broadcast("Count", 2); });
  UtilSet::DoMethod(true, [] { heard += "alone"; }, nullptr);
  EXPECT_EQ(heard, "12");
}

TEST_F(StockTest, NodesCanBeMovedAlongOneAxis) {
  Node node = Scene().Create("Thing");
  node.SetPosition({1, 2, 3});
  EngineExtension::SetPositionX(node, 9);
  EngineExtension::AddLocalPositionZ(node, 1);
  EXPECT_EQ(node.Position(), Vec(9, 2, 4));
  EngineExtension::LookAt2D(node, {10, 4});  // the node is at x 9, z 4, so this looks along the x axis
  EXPECT_NEAR(node.Angles().y, 90, 0.01);
  UtilSet::Translate(node, 3);
  EXPECT_EQ(node.Position(), Vec(9, 5, 4));
  node.Destroy();
}

TEST_F(StockTest, MissingChildrenAndComponentsAreCreated) {
  using namespace EngineExtendtions;
  Node node = Scene().Create("Thing");
  Node child = FindChildIf(node, "Child");
  EXPECT_EQ(FindChildIf(node, "Child"), child);
  EXPECT_EQ(FindChildComponentIf<BoxCollider>(node, "Other"), GetLastChild(node));
  EXPECT_TRUE(MonoExtensions::Must<BoxCollider>(child));
  for (int times = 0; times < 2; times++) MonoExtensions::RemoveComponent<BoxCollider>(child);
  EXPECT_FALSE(child.Get<BoxCollider>());
  node.Destroy();
}

TEST_F(StockTest, AddedRectanglesFillTheirParent) {
  Node frame = Scene().Create("Frame"), filling = Scene().Create("Filling");
  frame.SetPosition({1, 2, 3});
  frame.Add<ScreenRect>()->SetSize({3, 2});
  EngineExtendtions::AddChild(frame, filling.Add<ScreenRect>());
  EXPECT_EQ(filling.Get<ScreenRect>()->Size(), Vec(3, 2));
  EXPECT_EQ(filling.Position(), frame.Position());
  EXPECT_EQ(Extend::GetCenter({frame}, {1, 2, 5}), Vec(1, 2, 4));
  frame.Destroy();
}

TEST_F(StockTest, ConvertsTextureCoordinatesToWorldPositions) {
  Node sheet = Scene().Create("Sheet");
  sheet.SetPosition({10, 0});
  const Extend::UvMesh mesh{{{0, 0}, {4, 0}, {0, 4}, {4, 4}}, {{0, 0}, {1, 0}, {0, 1}, {1, 1}}, {0, 1, 2, 1, 3, 2}};
  EXPECT_EQ(Extend::UvTo3D({0.25, 0.5}, mesh, sheet), Vec(11, 2));
  EXPECT_EQ(Extend::UvTo3D({0.75, 0.5}, mesh, sheet), Vec(13, 2));
  EXPECT_EQ(Extend::UvTo3D({1.5, 0.5}, mesh, sheet), Vec());
  sheet.Destroy();
}

TEST_F(StockTest, AnimationCallbacksRunAtTheirProgress) {
  Ref<Puppet> door = Scene().Create("Door").Add<Puppet>();
  QZCommonMain::AnimationHelper helper(door);
  helper.PlayAnimationWithCallback("opens", {{0.75, [] { heard += "late "; }}, {0.5, [] { heard += "half "; }}});
  const int frames = int(helper.GetAnimationLength("opens").count() * 60);
  Frames(int(frames * 0.6));
  EXPECT_EQ(heard, "half ");
  door->Play("opens");
  Frames(frames + 1);
  EXPECT_EQ(heard, "half late ");

  EXPECT_NEAR(helper.JumpToFixedFrameAndPause("opens", frames / 2), 0.5, 0.02);
  NextFrameOfGame();
  EXPECT_NEAR(door->Progress(), 0.5, 0.02);
  door.Destroy();
}

TEST_F(StockTest, RotatesNodesAndReportsWhenParticlesEnd) {
  Node level = Scene().Create("Level");
  Ref<AutoRotateScript> wheel = level.Create("Wheel").Add<AutoRotateScript>();
  wheel.SetOrder(5);
  wheel.Add<SortOrder>();
  Ref<OnParticlePlayOver> sparks = level.Create("Sparks").Add<OnParticlePlayOver>();
  sparks->AddPlayOverListener([] { heard += "a"; });
  sparks->AddPlayOverListener([] { heard += "b"; });
  sparks.Get<Particles>()->SetEffect("hair");
  sparks.Get<Particles>()->Play();
  Frames(120);

  EXPECT_NEAR(wheel.LocalAngles().z, 360 - 80, 1);
  EXPECT_EQ(wheel.Order(), 0);  // the default order of SortOrder
  EXPECT_EQ(heard, "ab");
  level.Destroy();
}

TEST_F(StockTest, NarrowScreensShowTheWholeWidth) {
  const Rect usual = Screen();
  Ref<Camera> own = Scene().Create("Own").Add<Camera>();
  for (auto [width, height, size] : {std::tuple(1125, 2436, 7.f), {750, 1334, 7.f}, {1080, 2400, 7.184f}})
    for (Ref<Camera> camera : {MainCamera(), own}) {
      SetScreen(width, height);
      camera->SetSize(1);
      Ref<CameraWidthLimit> limit = Scene().Create("Limit").Add<CameraWidthLimit>();
      if (camera == own) limit->camera = own;
      NextFrameOfGame();
      EXPECT_NEAR(camera->Size(), size, 0.001);
      limit.Destroy();
    }
  own.Destroy();
  SetScreen(int(usual.width), int(usual.height));
}

TEST_F(StockTest, RecycledListsAreEmpty) {
  using Lists = QZCommon::UGUI::Collections::ListPool<int>;
  auto list = Lists::Get(), other = Lists::Get();
  list->assign({1, 2});
  Lists::Recycle(list);
  EXPECT_THROW(Lists::Recycle(list), std::logic_error);
  EXPECT_EQ(Lists::Get(), list);
  EXPECT_TRUE(list->empty());
}

TEST_F(StockTest, RunsQueuedActionsAndDelayedCoroutines) {
  ThreadMgr::Instance()->ActionsQueue = {[] { heard += "one "; }, [] { heard += "two "; }};
  CoroMgr::Wait(0.1s, [] { heard += "waited "; });
  CoroMgr::Wait(0.2s, [](const Component& host) { return SayTwice(host, "said "); });
  CoroMgr::StopCoro(CoroMgr::Wait(0.1s, [] { heard += "stopped "; }));
  Frames(1);
  EXPECT_EQ(heard, "one ");
  Frames(30);
  EXPECT_EQ(heard, "one two waited said said ");
}

TEST_F(StockTest, SetDelayWaitsForTheEndOfTheNextFrame) {
  QZCommon::OtherHelper::SetDelay([] { heard = "called"; });
  NextFrameOfGame();
  EXPECT_EQ(heard, "");
  NextFrameOfGame();
  EXPECT_EQ(heard, "called");
}

TEST_F(StockTest, DetectsPositionsOutsideTheScreen) {
  SetScreen(1080, 1920);
  EXPECT_TRUE(QZCommon::OtherHelper::ChenkOutToolPos({500, 1921}));
  EXPECT_FALSE(QZCommon::OtherHelper::ChenkOutToolPos({500, 1920}));
  SetScreen(1125, 2436);
}
