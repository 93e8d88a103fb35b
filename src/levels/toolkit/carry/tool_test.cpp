// Tests what a level can await of a tool, and how the tool behaves while the player drags it.
#include "levels/toolkit/carry/tool.h"
#include "engine/assets/package.h"
#include "engine/draw/picture.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct Carrying : OnStage {
  Ref<Tool> tool = AddNode("Swab", {0, -4}).Add<Tool>();
  Carrying() { Frames(1); }
};

TEST_F(Carrying, ToolFollowsFingerOnlyDuringItsTurn) {
  Press({0, -4}), Move({1, -3}), Lift();
  ExpectNear(tool.Position(), {0, -4});
  Lasting current = tool->MakeCurrent();
  Press({3, 3}), Move({2, 2}), Lift();  // beside the tool
  Press({0, -4}), Move({1, -3});
  ExpectNear(tool.Position(), {1, -3});
  current.Stop();
  Move({2, 0});
  ExpectNear(tool.Position(), {1, -3});
}

TEST_F(Carrying, ToolFollowsFingerThatStartedInPreviousStep) {
  tool->isTakenAnywhere = true;
  Lasting current = tool->MakeCurrent();
  Press({0, 0}), Move({1, 0});
  current.Stop();
  Move({1, 1}), Move({1, 2});
  ExpectNear(tool.Position(), {1, -4});
  current = tool->MakeCurrent();
  Frames(60);
  ExpectNear(tool.Position(), {1, -2});
  Move({1, 3});
  ExpectNear(tool.Position(), {1, -1});
}

TEST_F(Carrying, StrokeThatBroughtOneToolDoesNotBringTheNext) {
  Ref<Tool> next = AddNode("Comb", {2, -4}).Add<Tool>();
  tool->isTakenAnywhere = next->isTakenAnywhere = true;
  Frames(1);
  Sequence first = tool->BringTo({0, 2});
  Press({0, -4}), Move({0, 2}), Frames(40);
  EXPECT_FALSE(first.IsRunning());
  Sequence second = next->BringTo({2, 2});
  Frames(5), Lift(), Frames(40);
  EXPECT_TRUE(second.IsRunning());
  ExpectNear(next.Position(), {2, -4});
}

TEST_F(Carrying, NearMissPicksUpToolUnlessAnotherIsThere) {
  Ref<Tool> other = AddNode("Comb", {1.2, -4}).Add<Tool>();
  Frames(1);
  Lasting current[] = {tool->MakeCurrent(), other->MakeCurrent()};
  for (auto [place, taken] : {std::pair(Vec(-0.7, -4), tool), {{-1.2, -4}, nullptr}, {{0.72, -4}, other}}) {
    Press(place);
    EXPECT_EQ(tool->IsHeld(), taken == tool) << place.x;
    EXPECT_EQ(other->IsHeld(), taken == other) << place.x;
    Lift();
  }
}

TEST_F(Carrying, OneTouchPicksUpOnlyOneTool) {
  Ref<Tool> below = AddNode("Comb", {0.2, -4}).Add<Tool>(), beside = AddNode("Brush", {-1, -4}).Add<Tool>();
  tool.SetOrder(1);
  tool->touchDownCallback = {owner, [this] { tool.SetPosition({0, 3}); }};
  Frames(1);
  Lasting current[] = {tool->MakeCurrent(), below->MakeCurrent(), beside->MakeCurrent()};
  Press({-0.2, -4});
  EXPECT_TRUE(tool->IsHeld());
  EXPECT_FALSE(below->IsHeld() || beside->IsHeld());
  Press({-1, -4}, 1);
  EXPECT_TRUE(beside->IsHeld());
}

TEST_F(Carrying, ToolCanBePickedUpBehindAReturningTool) {
  Ref<Tool> other = AddNode("Comb", {0, -4}).Add<Tool>();
  other.SetOrder(1);
  Frames(1);
  Lasting current = tool->MakeCurrent();
  Press({0, -4});
  EXPECT_FALSE(tool->IsHeld());
  other.MoveTo({0, -3}, 1s), Lift(), Press({0, -4});
  EXPECT_TRUE(tool->IsHeld());
}

TEST_F(Carrying, ToolCanBePickedUpWhileAnotherFingerRests) {
  Lasting current = tool->MakeCurrent();
  for (auto pauses : {Tool::Pause::WithSecondFinger, Tool::Pause::OverButtons}) {
    tool.SetPosition({0, -4});
    tool->pauses = pauses;
    Press({3, 3}), Press({0, -4}, 1), Move({1, -4}, 1), Lift(1), Lift();
    ExpectNear(tool.Position(), {1, -4});
  }
}

TEST_F(Carrying, PausedToolContinuesWithSecondFingerIfItMoves) {
  tool->keepsGrip = true, tool->pauses = Tool::Pause::WithSecondFinger;
  tool->SetTouchDownAndTouchUpCallback(Tell("d"), Tell("u"));
  Lasting current = tool->MakeCurrent();
  for (bool moves : {false, true}) {
    tool.SetPosition({0, -4});
    Press({0, -4}), Press({3, 3}, 1), Move({3, moves ? 5 : 3}, 1), Lift(), Move({4, 5}, 1);
    recorded += "|";
    Lift(1);
    ExpectNear(tool.Position(), {moves ? 1 : 0, -4});
    EXPECT_EQ(std::exchange(recorded, ""), moves ? "d|u" : "du|");
  }
}

TEST_F(Carrying, ToolTakenAnywhereFollowsTheFingerThatMoves) {
  tool.SetSprite(draw::Picture(100, 100));
  tool->isTakenAnywhere = true;
  tool->speed = {1.5, 1};
  Lasting current = tool->MakeCurrent();
  Press({3, 3}), Frames(20);  // a resting thumb
  Press({-3, 3}, 1), Move({-1, 4}, 1);
  ExpectNear(tool.Position(), {3, -3});
  Frames(20), Press({3, 0}, 2), Frames(20);  // another thumb goes down while the first finger pauses
  Move({-3, 3}, 1);
  ExpectNear(tool.Position(), {0, -4});
}

TEST_F(Carrying, ToolDraggedOffScreenReturnsEvenIfItsJetIsVisible) {
  Node shower = AddNode("Shower", {0, -4}), jet = shower.Create("Bristles");
  shower.SetSprite(draw::Picture(100, 100)), jet.SetSprite(draw::Picture(100, 600));
  jet.SetLocalPosition({0, 3.5});
  Ref<Tool> led = shower.Add<Tool>();
  led->isTakenAnywhere = true, led->keptPoint = {0, 1};
  Frames(1);
  Lasting current = led->MakeCurrent();
  Press({0, 4}), Move({0, -4}), Lift();
  EXPECT_LT(shower.Position().y, -9);
  Frames(30);
  EXPECT_GE(shower.Position().y, -9);
}

TEST_F(Carrying, ToolTakenAnywhereFollowsAnEarlierFingerOnceItMoves) {
  tool->isTakenAnywhere = true;
  Press({0, 3}), Move({1, 3}), Frames(20);
  Lasting current = tool->MakeCurrent();
  Frames(20);
  EXPECT_FALSE(tool->IsHeld());
  Move({1, 4}), Move({1, 5}), Move({1, 6});
  EXPECT_TRUE(tool->IsHeld());
  ExpectNear(tool.Position(), {0, -1});
}

TEST_F(Carrying, FingerThatStartedWithOneToolIsIgnoredByTheNext) {
  Ref<Tool> next = AddNode("Towel", {3, 3}).Add<Tool>();
  tool->isTakenAnywhere = next->isTakenAnywhere = true;
  Frames(1);
  Lasting current = tool->MakeCurrent();
  Press({0, 0}), Move({0, 3});
  current = next->MakeCurrent();
  for (float x : {1, 2, 3}) Move({x, 3});
  EXPECT_FALSE(next->IsHeld());
  Lift(), Press({0, 0});
  EXPECT_TRUE(next->IsHeld());
}

TEST_F(Carrying, ToolJumpsToFingerThatPressedItBeforeItsTurn) {
  Press({0, -4}), Move({1, -3}), Move({2, -2});
  Lasting current = tool->MakeCurrent();
  Frames(2);
  ExpectNear(tool.Position(), {2, -2});
}

TEST_F(Carrying, ToolGoesToWhereFingerLedItBeforeItsTurn) {
  Ref<Tool> other = AddNode("Comb", {4, 4}).Add<Tool>();
  Frames(1);
  for (bool leadsAnotherSince : {false, true}) {
    tool.SetPosition({0, -4});
    Press({0.4, -4}), Move({0.4, 1}), Lift();
    Lasting current = leadsAnotherSince ? other->MakeCurrent() : Lasting();
    if (leadsAnotherSince) Press(other.Position()), Move({4, 5}), Lift();
    Sequence bringing = tool->BringTo({0, 1});
    Frames(40);
    EXPECT_EQ(bringing.IsRunning(), leadsAnotherSince);
    bringing.Stop();
  }
}

TEST_F(Carrying, ToolArrivesIfItsTurnStartsUnderAMovingFinger) {
  tool->isTakenAnywhere = true;
  Press({3, -4}), Move({3, -1});
  Sequence bringing = tool->BringTo({0, 1});
  Move({3, 1}), Lift(), Frames(40);
  EXPECT_FALSE(bringing.IsRunning());
}

TEST_F(Carrying, ToolCatchesUpWithFingerAfterTouchWasDisabled) {
  Lasting current = tool->MakeCurrent();
  Press({0, -4});
  tool->DisableTouch();
  Move({1, -3}), Move({2, -2});
  ExpectNear(tool.Position(), {0, -4});
  tool->EnableTouch(), Frames(60);
  ExpectNear(tool.Position(), {2, -2});
}

TEST_F(Carrying, ToolCanBePickedUpWhileSlidingBackFromEdge) {
  tool->staysOnScreen = false;
  Lasting current = tool->MakeCurrent();
  Press({0, -4}), Move({0, -9}), Lift(), Frames(5);
  const Vec place = tool.Position();
  ASSERT_GT(place.y, -9);
  Press(place), Move(place + Vec(0, 3)), Frames(20);
  ExpectNear(tool.Position(), place + Vec(0, 3));
}

TEST_F(Carrying, DisablingTouchReleasesToolUnderTwoFingers) {
  tool->pauses = Tool::Pause::WithSecondFinger;
  Lasting current = tool->MakeCurrent();
  Press({0, -4}), Press({3, 3}, 1);
  EXPECT_TRUE(tool->IsHeld());
  Lasting off = DisableTouches();
  EXPECT_FALSE(tool->IsHeld());
}

TEST_F(Carrying, ToolStaysOnItsTrack) {
  tool->track = {0, -5, 0, 3};
  Lasting current = tool->MakeCurrent();
  Press({0, -4}), Move({2, 4});
  ExpectNear(tool.Position(), {0, -2});
}

TEST_F(Carrying, ToolReachesPlaceInPassingOrOnRelease) {
  for (bool whenLetGo : {false, true}) {
    tool.SetPosition({0, -4});
    Sequence bringing = tool->BringTo({0, 0}, {.whenLetGo = whenLetGo});
    Press({0, -4}), Move({0, 0.2}), Move({0, 3}), Lift(), Frames(31);
    ASSERT_EQ(bringing.IsRunning(), whenLetGo);
    if (whenLetGo) Press({0, 3}), Flick({0.2, 0}), Frames(31);
    EXPECT_FALSE(bringing.IsRunning());
    ExpectNear(tool.Position(), {0, 0});
  }
}

TEST_F(Carrying, ToolReachesPlaceIfOnlyFingerIsThere) {
  tool.Get<BoxCollider>()->SetSize({3, 3});
  Sequence bringing = tool->BringTo({0, 0}, {.whenLetGo = true});
  Press({1, -3}), Move({0, 0}), Lift(), Frames(31);
  EXPECT_FALSE(bringing.IsRunning());
}

TEST_F(Carrying, TapOnTargetBringsToolTakenAnywhere) {
  tool->isTakenAnywhere = true, tool->tip = {0, 1};
  Sequence bringing = tool->BringTo({0, 3});
  Press({3, 3}), Lift(), Frames(31);
  EXPECT_TRUE(bringing.IsRunning());
  Press({0, 3}), Lift(), Frames(31);
  EXPECT_FALSE(bringing.IsRunning());
}

TEST_F(Carrying, ToolStaysWhereDroppedWithinArea) {
  Sequence bringing = tool->BringTo({0, 3}, {.within = Rect{-4, 0, 8, 5}, .whenLetGo = true, .slide = {}});
  Press({0, -4}), Move({0, 2}), Move({0, -1}), Lift(), Frames(31);
  EXPECT_TRUE(bringing.IsRunning());
  Press(tool.Position()), Move({-2, 1}), Lift(), Frames(31);
  EXPECT_FALSE(bringing.IsRunning());
  ExpectNear(tool.Position(), {-2, 1});
}

struct Dabbing : BaseController {
  std::string done;
  Sequence Dab(Ref<Tool> swab, std::vector<Vec> spots) {
    for (size_t i = 0; i < spots.size(); i++) done += std::to_string(co_await swab->BringToOneOf(spots, {}));
  }
};

TEST_F(Carrying, ToolVisitsEachPlaceOnceInOneStroke) {
  Ref<Dabbing> level = stage.Create("Level").Add<Dabbing>();
  engine::Run(level->Dab(tool, {{0, 0}, {0, -2}, {0, -1.9}}));
  Press({0, -4});
  for (int i = 1; i < 250; i++) Move({0, -4 + 0.04 * i});
  EXPECT_EQ(level->done, "120");
}

TEST_F(Carrying, ToolCanStartAgainWithOtherPlaces) {
  Answer<int> first = tool->BringToOneOf({{0, 0}, {0, 9}}, {});
  Press({0, -4}), Move({0, 0}), Frames(31);
  Answer<int> second = tool->BringToOneOf({{0, 2}}, {});
  Move({0, 2}), Frames(31);
  EXPECT_FALSE(first.IsRunning() || second.IsRunning());
}

TEST_F(Carrying, ToolEntersFromBeyondEdgeAndLeavesAtItsHeight) {
  tool->flight = Tool::Flight::FromEdge, tool->away = {-1, 2};
  Sequence coming = tool->ComeIn();
  float beyond = -MainCamera()->View().width;
  ExpectNear(tool.Position(), {beyond, 2});
  Frames(int(Length(tool.Position() - tool->rest) / 4.5f * 0.3f * 60) - 1);
  EXPECT_TRUE(coming.IsRunning());
  Frames(3);
  ExpectNear(tool.Position(), {0, -4});
  engine::Run(tool->GoOut()), Frames(60);
  ExpectNear(tool.Position(), {beyond, -4});
}

TEST_F(Carrying, ToolSoundPlaysOnlyWhileToolIsHeld) {
  inside::OpenPackage("resources");
  tool->sound = "shave";
  auto isHeard = [] { return SoundMgr::StateOfLoop() == SoundMgr::LoopState::Held; };
  Lasting current = tool->MakeCurrent();
  Press({0, -4});
  tool->Unload();
  EXPECT_FALSE(isHeard());
  tool->Load();
  EXPECT_TRUE(isHeard());
  engine::Run(tool->PutBack());
  EXPECT_FALSE(isHeard());
}

TEST_F(Carrying, ToolPutBackDuringItsTurnCanBePickedUpAgain) {
  Lasting current = tool->MakeCurrent();
  Press({0, -4}), Move({2, 0});
  engine::Run(tool->PutBack()), Frames(31), Lift();
  Press({0, -4});
  EXPECT_TRUE(tool->IsHeld());
  engine::Run(tool->GoOut()), Frames(31), Lift();
  engine::Run(tool->ComeIn()), Frames(31);
  Press({0, -4});
  EXPECT_TRUE(tool->IsHeld());
}

TEST_F(Carrying, ToolTouchesObjectsUnderItsMiddleAndItsTip) {
  Node group = stage.Create("Group");
  group.Create("Low").SetPosition({0, 0});
  group.Create("High").SetPosition({3, 3});
  tool->tip = {0, 1.4};
  Sequence touching = tool->TouchAll(group, {owner, [this](Node node) { recorded += node.Name(); }}, 1.2);
  Press({0, -4}), Move({0, 0}), Move({3, 1.6});
  EXPECT_EQ(recorded, "LowHigh");
}

TEST_F(Carrying, RejectedTrayToolMakesTheRightToolShake) {
  Node level = stage.Create("Level"), marks = level.Create("Marks");
  level.Add<BaseController>(), marks.Create("Right"), marks.Create("Wrong");
  Ref<Tool> right = AddNode("RightTool", {}).Add<Tool>();
  right.SetParent(level);
  Lasting current = right->MakeCurrent();
  tool.SetParent(level);
  tool->isOnTray = true;
  tool->EnableTouchInput();
  Press({0, -4}), Move({1, 0}), Lift(), Frames(4);
  EXPECT_NE(right.Position().x, 0);
  Frames(60);
  EXPECT_EQ(right.Position().x, 0);
}

TEST_F(Carrying, TrayToolIsMarkedWrongOnlyWhenAnotherToolIsDue) {
  Node level = stage.Create("Level"), marks = level.Create("Marks"), cross;
  marks.Create("Right"), cross = marks.Create("Wrong");
  level.Add<BaseController>(), cross.Hide();
  tool.SetParent(level), tool->isOnTray = true, tool->EnableTouchInput();
  Ref<Tool> other = AddNode("Other", {3, 3}).Add<Tool>();
  Lasting current = tool->MakeCurrent(), next;
  Press({0, -4}), Move({0, -1});
  current.Stop(), engine::Run(tool->PutBack()), Frames(31);
  Move({0, 0}), Lift(), Frames(4);
  EXPECT_FALSE(cross.IsShown());
  for (bool isAnotherDue : {false, true}) {
    if (isAnotherDue) other.SetParent(level), next = other->MakeCurrent();
    Press({0, -4}), Move({0, -1}), Lift(), Frames(4);
    EXPECT_EQ(cross.IsShown(), isAnotherDue);
    Frames(60);
  }
  cross.Hide();
  Press({0, -4}), Frames(20), Press({0, 8}, 1), Frames(4);
  EXPECT_FALSE(cross.IsShown()) << "no cross when another finger takes over from a resting thumb";
}

TEST_F(Carrying, TrayToolSentOutDoesNotFlyBack) {
  Node level = stage.Create("Level"), marks = level.Create("Marks");
  level.Add<BaseController>(), marks.Create("Right"), marks.Create("Wrong");
  tool.SetParent(level);
  tool->isOnTray = true, tool->away = {9, -4};
  tool->EnableTouchInput();
  Press({0, -4}), Move({1, 0}), Lift();
  engine::Run(tool->GoOut()), Frames(60);
  ExpectNear(tool.Position(), {9, -4});
  engine::Run(tool->ComeIn()), Frames(31);
  Press({0, -4});
  EXPECT_TRUE(tool->IsHeld());
}

}  // namespace
