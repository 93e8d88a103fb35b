// The hand that shows the next move to players who don't find it.
#include "levels/toolkit/guide/reminder.h"

#include "engine/assets/package.h"
#include "engine/objects/object.h"
#include "levels/toolkit/carry/tool.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/stage_test.h"
#include "ui/widgets/guide_hand.h"

namespace {

struct Reminders : OnStage {
  Node key = AddNode("Key", {-2, 0}), stone = AddNode("Stone", {2, 0});
  NextMove move{.node = key, .offset = {0, 3}};
  Lasting reminder = Remind([this] { return move; });

  static std::vector<Ref<GuideHand>> Hands() { return Scene().All<GuideHand>(); }
  void Carry(Node node, Vec way) {
    Press(node.Position());
    node.SetPosition(node.Position() + way);
    Lift();
  }
};

TEST_F(Reminders, HandShowsNextMoveAfterSecondsWithoutProgress) {
  for (int i = 0; i < 4; i++) Frames(60), Carry(stone, {0.1, 0});
  EXPECT_TRUE(Hands().empty());
  Frames(90);
  ASSERT_EQ(Hands().size(), 1u) << "failed attempts must not delay the hand";
  ExpectNear(Hands()[0].Position(), key.Position());

  Carry(key, {0.1, 0}), Frames(15);
  EXPECT_TRUE(Hands().empty());
  Frames(330);
  EXPECT_EQ(Hands().size(), 1u) << "the hand should return";
  reminder.Stop(), Frames(1);
  EXPECT_TRUE(Hands().empty());
}

TEST_F(Reminders, HandStaysInPlaceToShowATap) {
  move.offset = {};
  Frames(330);
  ASSERT_EQ(Hands().size(), 1u);
  EXPECT_EQ(Hands()[0]->Path().size(), 1u);
}

TEST_F(Reminders, HandAppearsWhenALongStepMakesNoProgress) {
  move.done = 0;
  for (int i = 0; i < 6; i++) Frames(60), Carry(key, {0.1, 0});
  EXPECT_EQ(Hands().size(), 1u) << "dragging the object around is no progress";
  move.done = 0.1, Frames(15);
  EXPECT_TRUE(Hands().empty());
}

TEST_F(Reminders, HandShowsOnlyTheUnrubbedPartOfALayer) {
  inside::OpenPackage("resources");
  stone.SetSprite("Capybara/Tangerine"), stone.SetScale(4);
  Ref<CoverageLayer> dirt = stone.Add<CoverageLayer>();
  const Rect all = stone.Bounds();
  Node brush = AddNode("Brush", {all.x, all.Centre().y});
  brush.Add<Brush>()->SetRadius(0.9f * all.width);
  Frames(1), brush.Hide();
  ASSERT_GT(dirt->AlphaRatio(), 0.05);
  move = {.node = key, .over = stone}, Frames(360);
  ASSERT_EQ(Hands().size(), 1u);
  for (Vec point : std::span(Hands()[0]->Path()).subspan(1))
    EXPECT_GT(Hands()[0].ToWorld(point).x, all.Centre().x) << "the hand must skip the left half, which is done";
}

TEST_F(Reminders, HandLeadsBristlesOverWhatIsLeft) {
  inside::OpenPackage("resources");
  stone.SetSprite("Capybara/Tangerine"), stone.SetScale(2);
  stone.Add<CoverageLayer>();
  Node bristles = key.Create("Tip");
  bristles.Add<Brush>()->SetRadius(0.01);
  bristles.SetLocalPosition({-0.4, 0.4});
  move = {.node = key, .over = stone}, Frames(360);
  for (Vec place : {stone.Position(), stone.Position() + Vec(1, 2)}) {  // the hand follows when the image moves
    stone.SetPosition(place), Frames(30);
    ASSERT_EQ(Hands().size(), 1u);
    ExpectNear(Hands()[0].ToWorld(Hands()[0]->Path()[0]), bristles.Position());
    for (Vec point : std::span(Hands()[0]->Path()).subspan(1))
      EXPECT_TRUE(stone.Bounds().Contains(Hands()[0].ToWorld(point)))
          << "the path must lie on the layer, not beside it";
  }
}

TEST_F(Reminders, HandPathAccountsForToolSpeed) {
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

TEST_F(Reminders, HandGrabsObjectWhereNothingCoversIt) {
  Frames(360);
  for (Vec way : {Vec(0.2, 0), Vec(-0.2, 0)}) {  // another object may cover a part of the key while the hand is visible
    stone.SetPosition(key.Position() + way), Frames(30);
    ASSERT_EQ(Hands().size(), 1u);
    const Vec from = Hands()[0].ToWorld(Hands()[0]->Path()[0]);
    EXPECT_TRUE(First<Collider>(CollidersAt(MainCamera()->ToScreen(from))) == key);
  }
}

TEST_F(Reminders, HandStaysOnScreenForToolTakenAnywhere) {
  key.Add<Tool>()->isTakenAnywhere = true;
  key.SetPosition({MainCamera()->View().x - 1, 0}), Frames(360);
  ASSERT_EQ(Hands().size(), 1u);
  for (Vec point : Hands()[0]->Path()) EXPECT_TRUE(MainCamera()->View().Contains(Hands()[0].ToWorld(point)));
}

TEST_F(Reminders, MissedToolShakesAtOnce) {
  Ref<Tool> tool = key.Add<Tool>();
  Lasting current = tool->MakeCurrent();
  auto stirs = [&] { return !Tween::Changing(key).empty(); };
  Frames(2), Press(stone.Position()), Frames(1);
  EXPECT_TRUE(stirs());
  Lift(), Frames(60), Press(key.Position()), Frames(1);
  EXPECT_FALSE(stirs()) << "a held tool must not shake";
  Lift(), tool->isTakenAnywhere = true;
  Press(stone.Position());
  EXPECT_FALSE(stirs()) << "a tool that is taken anywhere can be dragged from there";
  Lift();
  EXPECT_TRUE(stirs()) << "a tap can't drag the tool";
}

TEST_F(Reminders, ReminderHandReplacesLevelHandThatDidNotHelp) {
  Ref<Tool> tool = key.Add<Tool>();
  Lasting current = tool->MakeCurrent(), levels = ShowDragGuide(stage, {2, 0}, {2, 3});
  const Node hand = Hands()[0];
  Frames(400);
  EXPECT_TRUE(hand.IsShown()) << "the player hasn't tried yet";
  for (int i = 0; i < 10; i++) Press({2, 3}), Lift(), Frames(40);  // each touch makes the tool shake
  EXPECT_FALSE(hand.IsShown());
  ASSERT_EQ(Hands().size(), 2u);
  EXPECT_LT(Length(Hands()[1].Position() - key.Position()), 0.1) << "the reminder hand should start at the tool";
}

TEST_F(Reminders, LevelsWipingHandStartsAtTheObjectToMove) {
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
  EXPECT_TRUE(view && Hands().size() == 1) << "one hand is enough, also after failed attempts";
  ViewController::CloseView(view), Frames(1);
}

TEST_F(Reminders, NoReminderHandAppearsBesideTheLevelsHand) {
  Frames(330);
  ASSERT_EQ(Hands().size(), 1u);
  Lasting levels = ShowDragGuide(stage, {2, 0}, {2, 3});
  Frames(15);
  EXPECT_EQ(Hands().size(), 1u);
}

TEST_F(Reminders, HandShowsTheToolThatWasUsedLast) {
  Ref<Tool> tool = key.Add<Tool>(), other = stone.Add<Tool>();
  Lasting current = tool->MakeCurrent(), otherCurrent = other->MakeCurrent();
  Lasting second = Remind([this] { return NextMove{.node = stone, .offset = {0, 3}}; });
  Frames(2), Press(stone.Position()), Frames(2), Lift(), Frames(400);
  ASSERT_EQ(Hands().size(), 1u);
  ExpectNear(Hands()[0].Position(), stone.Position());
  otherCurrent.Stop(), second.Stop(), Frames(400);
  ASSERT_EQ(Hands().size(), 1u);
  ExpectNear(Hands()[0].Position(), key.Position());
}

TEST_F(Reminders, HandIsHiddenDuringAGesture) {
  Frames(330);
  ASSERT_EQ(Hands().size(), 1u);
  const float& alpha = engine::inside::Object::Must(Hands()[0]).alpha;
  Press({0, 3}), Move({2, 3}), Frames(13);
  EXPECT_EQ(alpha, 0);
  Lift(), Frames(30);
  EXPECT_EQ(alpha, 0) << "the hand stays hidden, since another stroke may follow";
  Frames(60);
  EXPECT_EQ(alpha, 1);
}

TEST_F(Reminders, HandIsNotShownForHiddenObjectOrWithoutNextMove) {
  key.Hide(), Frames(400);
  EXPECT_TRUE(Hands().empty());
  key.Show(), move = {}, Frames(400);
  EXPECT_TRUE(Hands().empty());
}

}  // namespace
