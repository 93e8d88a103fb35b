// Cases that the play scripts of CutVegetables, CutButtons and BreakMirror don't cover.
#include "engine/body.h"
#include "levels/toolkit/level_test.h"
#include "play/script_test.h"

namespace {

struct VegetableLevel : InLevel {
  VegetableLevel() : InLevel("CutVegetables") {}
  Node carrot = level.Child("Carrot"), knife = level.Child("Knife"), peeler = level.Child("Peeler");

  void Wash() {
    Press(level.Child("Tap").Position()), Lift(), Frames(180);
    Press(level.Child("Plug").Position()), Lift();
  }
  void Carry(Node node, Vec to) { Press(node.Position()), Move(to + Vec(0.1, 0)), Move(to), Lift(), Frames(120); }
  float Peel() const { return carrot.Child("Peel").Get<CoverageLayer>()->AlphaRatio(); }
};

TEST_F(VegetableLevel, UnwashedVegetablesCannotBePeeledOrLeaveSink) {
  Vec place = carrot.Position();
  Carry(carrot, {0, 0});
  ExpectNear(carrot.Position(), place);
  Carry(peeler, place);
  EXPECT_EQ(Peel(), 1);
}

TEST_F(VegetableLevel, CarrotMustBePeeledOutsideSinkBeforeItIsChopped) {
  Wash();
  Carry(peeler, carrot.Position());
  EXPECT_EQ(Peel(), 1);
  Carry(carrot, {0, 0});
  Carry(knife, {0, 0});
  EXPECT_FALSE(carrot.Child("Pieces").IsShown());
  Carry(peeler, {0, 0});
  EXPECT_LT(Peel(), 0.9);
}

TEST_F(VegetableLevel, KnifeIsNotLostWhenSecondFingerTouches) {
  Wash();
  Node tomato = level.Child("Tomato");
  Vec rest = knife.Position();
  Press(rest), Move({1, 0}), Press({0, -2}, 1), Lift(1), Lift(), Frames(40);
  ExpectNear(knife.Position(), rest);
  Carry(tomato, {0, 0});
  Carry(knife, {0, 0});
  EXPECT_TRUE(tomato.Child("Pieces").IsShown());
}

TEST_F(VegetableLevel, CheckMarkStaysOnScreenAtBoardEdge) {
  Wash();
  Carry(level.Child("Tomato"), {1.1, 0});
  Carry(knife, {1.1, 0});
  ASSERT_TRUE(level.Child("Right").IsShown());
  const Rect tick = MainCamera()->OnScreen(level.Child("Right"));
  EXPECT_LE(tick.x + tick.width, Screen().width);
}

TEST_F(VegetableLevel, KnifeCutsOnlyTheVegetableTappedOnTheBoard) {
  Wash();
  const Node tomato = level.Child("Tomato"), pepper = level.Child("Pepper");
  for (Node one : {tomato, pepper, tomato}) Press(one.Position()), Lift(), Frames(40);
  Frames(240);
  EXPECT_TRUE(tomato.Child("Pieces").IsShown());
  EXPECT_FALSE(pepper.Child("Pieces").IsShown());
}

TEST_F(VegetableLevel, VegetableTappedWhileKnifeIsBusyIsCutNext) {
  Wash();
  const Node tomato = level.Child("Tomato"), pepper = level.Child("Pepper");
  for (Node one : {tomato, pepper, tomato, pepper}) Press(one.Position()), Lift(), Frames(40);
  const Node peeler = level.Child("Peeler");
  const Vec rest = peeler.Position();
  Press(rest), Move(rest + Vec(1, 0)), Frames(360), Lift(), Frames(60);
  EXPECT_TRUE(pepper.Child("Pieces").IsShown());
  // The player has held the peeler during the chopping. When released, the peeler returns to its place.
  ExpectNear(peeler.Position(), rest);
}

TEST_F(VegetableLevel, KnifeCutsReadyVegetableBeforeANearerUnreadyOne) {
  Wash();
  const Node tomato = level.Child("Tomato");
  Carry(carrot, {0, 0}), Carry(tomato, {0, 0.3});
  Carry(knife, carrot.Position());
  EXPECT_TRUE(tomato.Child("Pieces").IsShown());
}

TEST_F(VegetableLevel, VegetablesLandOnSeparatePlacesOnBoard) {
  Wash();
  const std::vector<Node> all = level.Child("Vegetables").Children();
  for (Node one : all) Press(one.Child("Body").Position()), Lift(), Frames(5);
  Frames(40);
  for (Node one : all)
    for (Node other : all)
      if (one != other) EXPECT_GT(Length(one.Position() - other.Position()), 0.5) << one.Name() << other.Name();
}

struct ButtonLevel : InLevel {
  ButtonLevel() : InLevel("CutButtons") {}
};

TEST_F(ButtonLevel, ScissorsPointInTheirDirectionAndOpenWhenDropped) {
  Node scissors = level.Child("Scissors");
  Vec start = scissors.Position();
  Press(start), Move(start + Vec(0.08, 0)), Frames(30);
  ExpectNear(scissors.DirectionToWorld({0, 1}), {0, 1});
  Move(start + Vec(2, 0)), Frames(90);
  ExpectNear(scissors.DirectionToWorld({0, 1}), {1, 0});
  Lift(), Frames(12);
  EXPECT_NEAR(level.Child("Right").LocalAngles().z, 30, 0.01);
  EXPECT_EQ(SoundMgr::StateOfLoop(), SoundMgr::LoopState::Silent);
}

TEST_F(ButtonLevel, FingerWithoutScissorsCutsNothing) {
  const Node button = level.Child("Buttons").Child(0), scissors = level.Child("Scissors");
  const Vec place = button.Position(), rest = scissors.Position();
  Press(place - Vec(1, 0)), Move(place - Vec(0.5, 0)), Move(place), Lift(), Frames(60);
  Press(place), Lift(), Frames(60);
  EXPECT_EQ(button.Get<Body>()->Type(), BodyType::Static);
  ExpectNear(scissors.Position(), rest);
}

struct MirrorLevel : InLevel {
  MirrorLevel() : InLevel("BreakMirror") {
    PlayAgain();
    for (Node shard : level.Child("Shards").Children()) homes.push_back(shard.Position());
    Frames(180);
  }
  std::vector<Vec> homes;
};

TEST_F(MirrorLevel, ShardSnapsIntoPlaceWhenTheFingerIsThere) {
  Node shard = level.Child("Shard9");  // the topmost shard
  LayByFinger(shard, homes[shard.Index()]);
  ExpectNear(shard.Position(), homes[shard.Index()]);
}

TEST_F(MirrorLevel, HandShowsTheTopmostShard) {
  ASSERT_TRUE(play::ByTouch({"follow hand"}));
  Frames(30);
  ExpectNear(level.Child("Shard9").Position(), homes[8]);
}

TEST_F(MirrorLevel, ShardStaysOnScreenAndFallsIfDroppedElsewhere) {
  Node shard = level.Child("Shard9");  // the topmost shard
  Press(shard.Position()), Frames(12), Move({9, -12});
  ExpectNear(shard.Position(), {3.8, -6.7});
  Move({0, 4}), Lift(), Frames(150);
  EXPECT_LT(shard.Position().y, -4);
  EXPECT_GT(shard.Position().y, -7);
}

}  // namespace
