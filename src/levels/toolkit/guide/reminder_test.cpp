// The hand that shows the next move to players who don't find it.
#include "levels/toolkit/guide/reminder.h"

#include "engine/assets/package.h"
#include "engine/objects/object.h"
#include "levels/toolkit/carry/tool.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/stage_test.h"
#include "ui/widgets/guide_hand.h"

namespace {

struct Reminds : OnStage {
  Node key = Thing("Key", {-2, 0}), stone = Thing("Stone", {2, 0});
  NextMove move{.thing = key, .offset = {0, 3}};
  Lasting reminder = Remind([this] { return move; });

  static std::vector<Ref<GuideHand>> Hands() { return Scene().All<GuideHand>(); }
  void Carry(Node thing, Vec way) {
    Press(thing.Position());
    thing.SetPosition(thing.Position() + way);
    Lift();
  }
};

TEST_F(Reminds, OfTheNextMoveAfterSomeSecondsInWhichNothingHelped) {
  for (int i = 0; i < 4; i++) Frames(60), Carry(stone, {0.1, 0});
  EXPECT_TRUE(Hands().empty());
  Frames(90);
  ASSERT_EQ(Hands().size(), 1u) << "failed tries are no reason to wait longer";
  ExpectNear(Hands()[0].Position(), key.Position());

  Carry(key, {0.1, 0}), Frames(15);
  EXPECT_TRUE(Hands().empty());
  Frames(330);
  EXPECT_EQ(Hands().size(), 1u) << "and again";
  reminder.Stop(), Frames(1);
  EXPECT_TRUE(Hands().empty());
}

TEST_F(Reminds, OfATapWithAHandThatStaysThere) {
  move.offset = {};
  Frames(330);
  ASSERT_EQ(Hands().size(), 1u);
  EXPECT_EQ(Hands()[0]->Path().size(), 1u);
}

TEST_F(Reminds, WhereALongStepGetsNoFurther) {
  move.done = 0;
  for (int i = 0; i < 6; i++) Frames(60), Carry(key, {0.1, 0});
  EXPECT_EQ(Hands().size(), 1u) << "carrying it about doesn't help";
  move.done = 0.1, Frames(15);
  EXPECT_TRUE(Hands().empty());
}

TEST_F(Reminds, WhereAPictureStillHasToBeRubbed) {
  inside::OpenPackage("resources");
  stone.SetSprite("Capybara/Tangerine"), stone.SetScale(4);
  Ref<CoverageLayer> dirt = stone.Add<CoverageLayer>();
  const Rect all = stone.Bounds();
  Node brush = Thing("Brush", {all.x, all.Centre().y});
  brush.Add<Brush>()->SetRadius(0.9f * all.width);
  Frames(1), brush.Hide();
  ASSERT_GT(dirt->AlphaRatio(), 0.05);
  move = {.thing = key, .over = stone}, Frames(360);
  ASSERT_EQ(Hands().size(), 1u);
  for (Vec point : std::span(Hands()[0]->Path()).subspan(1))
    EXPECT_GT(Hands()[0].ToWorld(point).x, all.Centre().x) << "the left half is done";
}

TEST_F(Reminds, WithAHandThatLeadsTheBristlesOverWhatIsLeft) {
  inside::OpenPackage("resources");
  stone.SetSprite("Capybara/Tangerine"), stone.SetScale(2);
  stone.Add<CoverageLayer>();
  Node bristles = key.Create("Tip");
  bristles.Add<Brush>()->SetRadius(0.01);
  bristles.SetLocalPosition({-0.4, 0.4});
  move = {.thing = key, .over = stone}, Frames(360);
  for (Vec place : {stone.Position(), stone.Position() + Vec(1, 2)}) {  // the hand follows when the image moves
    stone.SetPosition(place), Frames(30);
    ASSERT_EQ(Hands().size(), 1u);
    ExpectNear(Hands()[0].ToWorld(Hands()[0]->Path()[0]), bristles.Position());
    for (Vec point : std::span(Hands()[0]->Path()).subspan(1))
      EXPECT_TRUE(stone.Bounds().Contains(Hands()[0].ToWorld(point))) << "not beside it, where the handle is then";
  }
}

TEST_F(Reminds, WithAWayThatBringsTheToolThereThoughItGoesFurtherThanItsFinger) {
  Ref<Tool> tool = key.Add<Tool>();
  tool->speed = {1.25, 1}, tool->tip = {-0.3, 0.4};
  for (bool isTakenAnywhere : {false, true}) {
    tool->isTakenAnywhere = isTakenAnywhere;
    key.SetPosition({-2, 0});
    move = {}, Frames(30);
    const Vec goal(2, 3);
    Sequence bringing = tool->BringTo(goal, {.maxDistance = 0.05, .slide = {}});
    Frames(360);
    ASSERT_EQ(Hands().size(), 1u);
    const Vec from = Hands()[0].ToWorld(Hands()[0]->Path()[0]), to = Hands()[0].ToWorld(Hands()[0]->Path()[1]);
    if (isTakenAnywhere) ExpectNear(to, goal);
    Press(from), Move(to), Frames(2);
    EXPECT_FALSE(bringing.IsRunning());
    Lift(), Frames(30);
  }
}

TEST_F(Reminds, WithAHandThatTakesTheThingWhereNothingLiesAboveIt) {
  Frames(360);
  for (Vec way : {Vec(0.2, 0), Vec(-0.2, 0)}) {  // another object may cover a part of the key while the hand is visible
    stone.SetPosition(key.Position() + way), Frames(30);
    ASSERT_EQ(Hands().size(), 1u);
    const Vec from = Hands()[0].ToWorld(Hands()[0]->Path()[0]);
    EXPECT_TRUE(First<Collider>(CollidersAt(MainCamera()->ToScreen(from))) == key);
  }
}

TEST_F(Reminds, WithAHandThatStaysOnTheGlassWhereAnyFingerLeadsTheTool) {
  key.Add<Tool>()->isTakenAnywhere = true;
  key.SetPosition({MainCamera()->View().x - 1, 0}), Frames(360);
  ASSERT_EQ(Hands().size(), 1u);
  for (Vec point : Hands()[0]->Path()) EXPECT_TRUE(MainCamera()->View().Contains(Hands()[0].ToWorld(point)));
}

TEST_F(Reminds, AtOnceOfTheToolThatAFingerMissed) {
  Ref<Tool> tool = key.Add<Tool>();
  Lasting turn = tool->BeginTurn();
  auto stirs = [&] { return !Tween::Changing(key).empty(); };
  Frames(2), Press(stone.Position()), Frames(1);
  EXPECT_TRUE(stirs());
  Lift(), Frames(60), Press(key.Position()), Frames(1);
  EXPECT_FALSE(stirs()) << "it is in the hand";
  Lift(), tool->isTakenAnywhere = true;
  Press(stone.Position());
  EXPECT_FALSE(stirs()) << "it may be led from there";
  Lift();
  EXPECT_TRUE(stirs()) << "but a tap is no way to lead it";
}

TEST_F(Reminds, WithItsOwnHandWhereThatOfTheLevelIsFollowedInVain) {
  Ref<Tool> tool = key.Add<Tool>();
  Lasting turn = tool->BeginTurn(), levels = ShowDragGuide(stage, {2, 0}, {2, 3});
  const Node hand = Hands()[0];
  Frames(400);
  EXPECT_TRUE(hand.IsShown()) << "nobody has tried yet";
  for (int i = 0; i < 10; i++) Press({2, 3}), Lift(), Frames(40);  // each touch makes the tool shake
  EXPECT_FALSE(hand.IsShown());
  ASSERT_EQ(Hands().size(), 2u);
  EXPECT_LT(Length(Hands()[1].Position() - key.Position()), 0.1) << "where that is needed";
}

TEST_F(Reminds, WithTheLevelsOwnHandWhileThatShowsHowToWipe) {
  inside::OpenPackage("resources");
  const Node view =
      ViewController::ShowView("FixFingerGuide", false, {std::optional(GuideStep::WhiteSwipeFingerGuide)});
  Frames(30);
  ASSERT_EQ(Hands().size(), 1u);
  auto begin = [&] { return CameraOf(view)->ToScreen(Hands()[0].ToWorld(Hands()[0]->Path()[0])); };
  for (Vec place : {key.Position(), Vec(1, -2)}) {
    key.SetPosition(place), Frames(30);
    ExpectNear(begin(), MainCamera()->ToScreen(place));
  }
  for (int i = 0; i < 10; i++) Press({2, 3}), Frames(15), Lift(), Frames(25);
  EXPECT_TRUE(view && Hands().size() == 1) << "it already shows whoever has tried in vain";
  ViewController::CloseView(view), Frames(1);
}

TEST_F(Reminds, WithNoSecondHandBesideThatOfTheLevel) {
  Frames(330);
  ASSERT_EQ(Hands().size(), 1u);
  Lasting levels = ShowDragGuide(stage, {2, 0}, {2, 3});
  Frames(15);
  EXPECT_EQ(Hands().size(), 1u);
}

TEST_F(Reminds, OnlyOfTheToolThatWasTakenLast) {
  Ref<Tool> tool = key.Add<Tool>(), other = stone.Add<Tool>();
  Lasting turn = tool->BeginTurn(), turnOfOther = other->BeginTurn();
  Lasting second = Remind([this] { return NextMove{.thing = stone, .offset = {0, 3}}; });
  Frames(2), Press(stone.Position()), Frames(2), Lift(), Frames(400);
  ASSERT_EQ(Hands().size(), 1u);
  ExpectNear(Hands()[0].Position(), stone.Position());
  turnOfOther.Stop(), second.Stop(), Frames(400);
  ASSERT_EQ(Hands().size(), 1u);
  ExpectNear(Hands()[0].Position(), key.Position());
}

TEST_F(Reminds, WithAHandThatIsOutOfTheWayDuringAGesture) {
  Frames(330);
  ASSERT_EQ(Hands().size(), 1u);
  const float& alpha = engine::inside::Object::Must(Hands()[0]).alpha;
  Press({0, 3}), Move({2, 3}), Frames(13);
  EXPECT_EQ(alpha, 0);
  Lift(), Frames(30);
  EXPECT_EQ(alpha, 0) << "the next stroke may follow";
  Frames(60);
  EXPECT_EQ(alpha, 1);
}

TEST_F(Reminds, OnlyOfWhatIsSeenAndWanted) {
  key.Hide(), Frames(400);
  EXPECT_TRUE(Hands().empty());
  key.Show(), move = {}, Frames(400);
  EXPECT_TRUE(Hands().empty());
}

}  // namespace
