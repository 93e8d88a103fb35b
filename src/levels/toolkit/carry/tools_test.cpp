// What tools do in the player's hand.
#include <gtest/gtest.h>

#include "engine/log.h"
#include "engine/run/frames_test.h"
#include "engine/touch/fingers.h"
#include "levels/toolkit/carry/target_tool.h"
#include "levels/toolkit/rub/towel.h"
#include "levels/toolkit/touch/gestures.h"

namespace {

using Words = std::vector<std::string>;

struct ToolTest : testing::Test {
  int errors = 0;
  Node stage = Scene().Create("Stage");
  Words heard;

  ToolTest() {
    ListenToLog([this](LogLevel level, const std::string&) { return errors += level == LogLevel::Error, true; });
    MainCamera()->SetSize(9);
  }
  ~ToolTest() override {
    LiftAllFingers();
    Frames(1);
    stage.Destroy();
    ListenToLog(nullptr);
    EXPECT_EQ(errors, 0);
  }

  template <class T> Ref<T> Make(Vec place, Node parent = {}) {
    Node thing = (parent ? parent : stage).Create("Tool");
    thing.SetPosition(place);
    thing.Add<BoxCollider>()->SetSize({1, 1});
    return thing.Add<T>();
  }
  template <class T> Callback<> Hear(Ref<T> by, std::string word) {
    return {by.operator->(), [this, word] { heard.push_back(word); }};
  }
  Vec OnScreen(Vec world) {
    Vec point = MainCamera()->ToScreen(world);
    return {point.x, point.y};
  }
  Vec Middle() { return Screen().Centre(); }

  void Press(Vec point, int finger = 0) {
    PressFinger(finger, point);
    Frames(1);
  }
  void Move(Vec point, int finger = 0) {
    MoveFinger(finger, point);
    Frames(1);
  }
  void Lift(int finger = 0) {
    LiftFinger(finger);
    Frames(1);
  }
  void ExpectAt(Node thing, Vec place) {
    Vec at = thing.Position();
    EXPECT_LT(Length(at - place), 0.01f) << at.x << " " << at.y;
  }
};

TEST_F(ToolTest, FreeToolFliesInAndFollowsAnyFingerAtOnce) {
  auto tool = Make<ToolNoTargetDragScript>({});
  tool->originPosition = {8, -5};
  tool->movedPosition = {1, -5};
  tool->SetTouchDownAndTouchUpCallback(Hear(tool, "down"), Hear(tool, "up"));
  tool->Init(Hear(tool, "entered"));
  ExpectAt(tool, {8, -5});
  Press(Middle());
  Frames(31);
  ExpectAt(tool, {1, -5});
  Lift();
  EXPECT_EQ(heard, Words{"entered"});  // the finger came too early

  Press(Middle());
  Vec before = OnScreen(tool.Position());
  Move(Middle() + Vec(100, 40));
  EXPECT_LT(Length(OnScreen(tool.Position()) - before - Vec(125, 50)), 0.1f);  // in the very same frame
  Press(Middle(), 1);
  Move({0, 0}, 1);
  EXPECT_LT(Length(OnScreen(tool.Position()) - before - Vec(125, 50)), 0.1f);
  Move(Middle() + Vec(5000, 40));
  EXPECT_NEAR(OnScreen(tool.Position()).x, Screen().width, 0.1f);
  Lift();
  EXPECT_EQ(heard, (Words{"entered", "down", "up"}));
}

TEST_F(ToolTest, LeansTowardsTheEdge) {
  auto tool = Make<ToolNoTargetDragScript>({});
  tool->canRotate = true;
  tool->Init({}, false);
  Frames(1);
  EXPECT_NEAR(tool.LocalAngles().z, 0, 0.1);
  Press(Middle());
  Move(Middle() + Vec(5000, 0));
  Frames(60);  // until it has swung out
  EXPECT_NEAR(tool.LocalAngles().z, 20, 0.2);
}

TEST_F(ToolTest, OfTwoToolsTheFingerTakesTheUpperOne) {
  auto lower = Make<SingleToolNoTargetDragScript>({}), upper = Make<SingleToolNoTargetDragScript>({0.3, 0});
  lower->Init(nullptr, false);
  upper->Init(nullptr, false);
  Frames(1);
  Press(OnScreen({3, 3}));
  EXPECT_FALSE(lower->IsHeld() || upper->IsHeld());
  Lift();
  Press(OnScreen({0.1, 0}));
  EXPECT_TRUE(upper->IsHeld());  // both have the same name
  EXPECT_FALSE(lower->IsHeld());
  upper->Release();
  EXPECT_FALSE(upper->IsHeld());
}

TEST_F(ToolTest, SlidesToPlacesOneAfterAnotherUnderOneFinger) {
  auto tool = Make<ToolDragScript>({});
  tool->toolTargetPositions = {{1, 0}, {1.1, 0}, {3, 0}};
  tool->GetFinishedIndex({tool.operator->(), [this, tool](int index) {
                            heard.push_back(std::to_string(index));
                            tool->Load();
                          }});
  tool->Init(nullptr, nullptr, nullptr, false);
  tool.SetPosition({0, 0});
  Frames(1);
  Vec finger = Middle();
  Press(finger);
  for (int i = 0; i < 200 && heard.size() < 3; i++) Move(finger += Vec(4, 0));
  EXPECT_EQ(heard, (Words{"0", "1", "2"}));
}

TEST_F(ToolTest, ThingsFindTheirPlaceWhereTheyAreLetGo) {
  auto toy = Make<SingleToolDragScript>({-2, 0});
  toy->CheckAfterUp = true;
  toy->toolMoveXSpeed = 1;
  toy->toolTargetPosition = {0, 1};
  toy->minDistance = 1;
  toy->Init(nullptr, nullptr, nullptr, false);
  toy->moveToTargetPositionCallback = Hear(toy, "there");
  Frames(1);
  Press(OnScreen({-2, 0}));
  Move(OnScreen({0, 1}));
  Move(OnScreen({2, 3}));
  Frames(40);
  ExpectAt(toy, {2, 3});  // it only passed by
  Lift();
  EXPECT_FALSE(toy->isMoveToTarget);
  Press(OnScreen({2, 3}));
  Move(OnScreen({0.3, 1.3}));
  Lift();
  EXPECT_TRUE(toy->isMoveToTarget);
  Frames(31);
  ExpectAt(toy, {0, 1});
  EXPECT_EQ(heard, Words{"there"});
}

TEST_F(ToolTest, ArrivesOnceAndCanStillBeTouched) {
  auto lamp = Make<SingleToolDragScript>({-2, 0});
  lamp->CheckAfterUp = lamp->canTouchAfterTarget = true;
  lamp->toolTargetPosition = {0, 1};
  lamp->Init(Hear(lamp, "there"), nullptr, nullptr, false);
  lamp->SetTouchDownAndTouchUpCallback(Hear(lamp, "down"), nullptr);
  Frames(1);
  Press(OnScreen({-2, 0}));
  Move(OnScreen({-0.4, 1}));  // a little faster than the finger
  Lift();
  Frames(31);
  for (int i = 0; i < 2; i++) Press(OnScreen({0, 1})), Move(OnScreen({3, 3})), Lift();
  Frames(31);
  ExpectAt(lamp, {0, 1});
  EXPECT_EQ(heard, (Words{"down", "there", "down", "down"}));
}

TEST_F(ToolTest, StaysUnderTheFingerWhereThatTookIt) {
  auto film = Make<DragScript>({0, -4});
  film->targetPosition = {0, 4};
  film->Init(Hear(film, "there"), Hear(film, "nearly"), nullptr, false);
  Frames(1);
  Press(OnScreen({1, -3}));
  Move(OnScreen({2, -2}));
  ExpectAt(film, {1, -3});
  Move(OnScreen({1.1, 4.9}));
  EXPECT_EQ(heard, Words{"nearly"});
  Frames(31);
  ExpectAt(film, {0, 4});
  EXPECT_EQ(heard, (Words{"nearly", "there"}));
}

TEST_F(ToolTest, TowelWipesEachSpotOnce) {
  for (float x : {1.0f, 2.0f, 3.0f}) Make<BoxCollider>({x, 0}).SetName("Spot");
  auto towel = Make<TowelToolDragScript>({0, -3});
  towel->waterDropCount = 3;
  towel->Init(Hear(towel, "dry"), nullptr, false);
  Frames(2);
  for (Vec place : {Vec(1, 0), Vec(2, 0), Vec(1, 0), Vec(3, 0), Vec(2, 0)}) {
    towel.SetPosition(place);
    Frames(3);
  }
  EXPECT_EQ(towel->currentCount, 3);
  EXPECT_EQ(heard, Words{"dry"});
}

TEST_F(ToolTest, PullsDownOnly) {
  auto pull = Make<ToolPullScript>({});
  pull->Init(Hear(pull, "pulled"));
  pull->SetTouchDownAndTouchUpCallback(Hear(pull, "down"), Hear(pull, "up"));
  Frames(1);
  Press({500, 800});
  Move({560, 800});
  Move({500, 851});
  EXPECT_EQ(heard, Words{"down"});
  Move({530, 760});
  Lift();
  EXPECT_EQ(heard, (Words{"down", "pulled"}));
}

TEST_F(ToolTest, PinchesOnceForEachCallback) {
  auto pinch = Make<ToolPinchScript>({});
  pinch->Init();
  pinch->SetTouchPinchMove(Hear(pinch, "pinched"));
  Press({300, 900}, 0);
  Press({700, 900}, 1);
  Move({800, 900}, 1);
  EXPECT_EQ(heard, Words());
  Move({600, 900}, 1);
  Move({500, 900}, 1);
  EXPECT_EQ(heard, Words{"pinched"});
}

}  // namespace
