// Shards and flowers at the edges of their rules, where no play script goes.
#include "engine/body.h"
#include "levels/toolkit/carry/picker.h"
#include "levels/toolkit/level_test.h"

namespace {

struct FallingVase : InLevel {
  std::string vase;
  explicit FallingVase(const std::string& name) : InLevel(name), vase(name.substr(0, 6)) {}

  Node Shard(int number) const { return level.Child(vase + "_Debris0" + std::to_string(number)); }
  Vec Home(int number) const { return drawn.Child(Shard(number).Name()).Position(); }
  bool IsPlaced(int number) const { return Shard(number).ObjectLayer() == "Water"; }

  // Out of the heap first: who lies on whom there is a matter of chance.
  void Carry(Node thing, Vec to) {
    thing.SetPosition(Vec(0, 9));
    Press(PointOn(thing)), Frames(12);
    Move({0, 4}), Move(to - Vec(0, Picker::UsualHeight()));
  }
  void Place(int number) { Carry(Shard(number), Home(number)), Lift(), Frames(1); }

  static Vec PointOn(Node thing) {
    Ref<Collider> outline = thing.Get<Collider>();
    const Rect box = outline->Bounds();
    Vec point = {box.x, box.Centre().y};
    while (point.x < box.x + box.width && !outline->Contains(point - Vec(0.05, 0))) point.x += 0.02;
    return point;
  }

 private:
  Node drawn = Drawing();
  Node Drawing() const {
    Node picture = Scene().CreateFrom(GameController::CurrentLevelId());
    picture.Hide();
    return picture;
  }
};

struct DroppedVase : FallingVase {
  DroppedVase() : FallingVase("Vase09_drop") {}
};

TEST_F(DroppedVase, AShardWaitsForThoseThatCarryIt) {
  Place(5);
  EXPECT_FALSE(IsPlaced(5));
  Place(7), Place(5);
  EXPECT_TRUE(IsPlaced(5));
}

TEST_F(DroppedVase, ThoseThatComeFirstHopWhenAShardIsPlacedTooEarly) {
  Frames(200);
  const float before = Shard(7).Position().y;
  Place(5), Frames(10);
  EXPECT_GT(Shard(7).Position().y, before + 0.3);
}

TEST_F(DroppedVase, AShardLeavesTheFingerAsSoonAsItIsNear) {
  Carry(Shard(7), Home(7) + Vec(0, 0.6));
  EXPECT_FALSE(IsPlaced(7));
  Move(Home(7) + Vec(0, 0.4 - Picker::UsualHeight())), Move({3, 5}), Frames(40);
  ExpectNear(Shard(7).Position(), Home(7));
}

TEST_F(DroppedVase, AShardFloatsOutOfTheBottomAndPushesNothing) {
  Carry(Shard(5), {0, -9});
  EXPECT_NEAR(Shard(5).Position().y, -7, 0.01);
  Lift();
  float fastest = 0, highest = -7;
  for (int i = 0; i < 90; i++) {
    const float before = Shard(5).Position().y;
    Frames(1);
    highest = std::max(highest, Shard(5).Position().y);
    fastest = std::max(fastest, Shard(5).Position().y - before);
  }
  EXPECT_GT(highest, -6);
  EXPECT_LT(fastest, 0.3);
  EXPECT_FALSE(Shard(5).Get<Collider>()->IsTrigger());
}

TEST_F(DroppedVase, AShardInTheWallComesOutOfItsSide) {
  Carry(Shard(5), {-9, 5});
  Lift(), Frames(20);
  EXPECT_LT(Shard(5).Position().y, 5);
  EXPECT_GT(Shard(5).Get<Collider>()->Bounds().x, level.Child("LeftBox").Position().x - 0.1);
}

TEST_F(DroppedVase, AShardThatIsLetGoNearItsPlaceGoesThere) {
  Carry(Shard(7), Home(7) + Vec(0.7, 0.7));
  EXPECT_FALSE(IsPlaced(7));
  Lift(), Frames(40);
  ExpectNear(Shard(7).Position(), Home(7));
}

TEST_F(DroppedVase, TheRestFallsWhenTheFourthHasSettled) {
  Place(7), Place(6), Place(5), Frames(40);
  EXPECT_FALSE(Shard(8).IsShown());
  Place(4), Frames(40);
  for (int number : {3, 2, 8}) EXPECT_TRUE(Shard(number).IsShown());
}

TEST_F(DroppedVase, TheLastShardPutsItIntoTheAlbum) {
  for (int number : {7, 6, 5, 4, 3, 2, 8}) {
    EXPECT_FALSE(UserData::GetVaseUnlock("Vase09_drop"));
    Place(number), Frames(40);
  }
  EXPECT_TRUE(UserData::GetVaseUnlock("Vase09_drop"));
}

struct FlowerVase : FallingVase {
  FlowerVase() : FallingVase("Vase05_Flower") {}
};

TEST_F(FlowerVase, NoShardHoldsTheFlowersUpHoweverQuicklyItWasPlaced) {
  for (int number : {2, 3, 6, 5, 4, 7, 8}) Place(number);
  Frames(300);
  for (Node flower : level.Child("Bouquet").Children()) EXPECT_LT(flower.Position().y, -3);
}

TEST_F(FlowerVase, AFingerSlidesOntoAFlowerAndLiftsItAnywhereAboveTheVase) {
  Node flower = level.Child("Flower1");
  const Vec origin = flower.Position();
  for (int number : {2, 3, 6, 5, 4, 7, 8}) Place(number);
  Frames(90);
  flower.SetPosition(Vec(0, 3)), flower.SetAngles({.z = 0});
  for (Node other : flower.Parent().Children()) other.Show(other == flower);
  flower.Get<Body>()->SetGravityScale(0), flower.Get<Body>()->SetVelocity(Vec()), flower.Get<Body>()->SetSpin(0);
  Press({-4, 3}), Move(PointOn(flower)), Move({4, 4.5});
  ExpectNear(flower.Position(), {4, 4.5f + Picker::UsualHeight()});
  Move({4, 5.5}), Move({-3, 0}), Frames(70);
  ExpectNear(flower.Position(), origin);
}

}  // namespace
