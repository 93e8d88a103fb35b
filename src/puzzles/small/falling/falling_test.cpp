// Shards and flowers, in cases that the play scripts don't cover.
#include "engine/body.h"
#include "foundation/res_manager.h"
#include "levels/toolkit/carry/picker.h"
#include "levels/toolkit/level_test.h"

namespace {

// Drives a level by touch. `level` holds the shards in play; `drawn` is a hidden second copy of
// the picture, needed because the level moves its own shards onto the table as soon as it starts.
struct FallingVase : InLevel {
  std::string vase;
  // The first six characters begin the shards' names: "Vase09_drop" gives "Vase09", so shard 5 is
  // "Vase09_Debris05". `Shard` puts a fixed 0 before the number, so it only works for single
  // digits.
  explicit FallingVase(const std::string& name) : InLevel(name), vase(name.substr(0, 6)) {}

  Node Shard(int number) const { return level.Child(vase + "_Debris0" + std::to_string(number)); }
  Vec Home(int number) const { return drawn.Child(Shard(number).Name()).Position(); }
  // The layer changes when a shard is accepted, before it glides home. A test that compares
  // positions has to wait for the glide as well.
  bool IsPlaced(int number) const { return Shard(number).ObjectLayer() == "Water"; }

  // Drags an object to `to`. First moves it out of the heap, where other objects might cover it.
  void Carry(Node node, Vec to) {
    node.SetPosition(Vec(0, 9));
    // The wait gives the shard time to grow and turn upright, which takes 0.15s.
    Press(PointOn(node)), Frames(12);
    // A held object hangs above the finger by `UsualHeight`, so the finger goes that much lower
    // than `to`.
    Move({0, 4}), Move(to - Vec(0, Picker::UsualHeight()));
  }
  void Place(int number) { Carry(Shard(number), Home(number)), Lift(), Frames(1); }

  // Finds a point that is surely on the object, as the centre of the box of a jagged shard can lie
  // outside its outline. It goes right from the left edge at half height until the spot 0.05 to
  // its left is inside too.
  static Vec PointOn(Node node) {
    Ref<Collider> outline = node.Get<Collider>();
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

TEST_F(DroppedVase, ShardWithoutSupportFallsAgain) {
  Place(5), Frames(60);
  EXPECT_FALSE(IsPlaced(5));
  EXPECT_LT(Shard(5).Position().y, Home(5).y - 2);
  Place(7), Place(5), Frames(60);
  EXPECT_TRUE(IsPlaced(5));
}

TEST_F(DroppedVase, FlickedShardEndsUprightAtFullSizeInItsPlace) {
  for (int number : {7, 5}) {
    Shard(number).SetPosition(Vec(0, 9)), Shard(number).SetAngles({.z = 70});
    // Moves and lets go after a single frame, while the shard is still growing and turning, so
    // those animations have to end correctly during the glide.
    Press(PointOn(Shard(number))), Frames(1), Move(Home(number) - Vec(0, Picker::UsualHeight())), Lift();
  }
  Frames(90);
  for (int number : {5, 7}) {
    EXPECT_TRUE(IsPlaced(number));
    ExpectNear(Shard(number).Position(), Home(number));
    EXPECT_NEAR(Shard(number).Angles().z, 0, 0.1);
    EXPECT_NEAR(Shard(number).Scale().x, 1, 0.001);
  }
}

TEST_F(DroppedVase, ShardSnapsOutOfTheFingerNearItsPlace) {
  // A held shard snaps within 0.5 of its place: 0.6 is too far, 0.4 is enough. The later move to
  // (3, 5) must not take it along, because accepting a shard releases it from the finger.
  Carry(Shard(7), Home(7) + Vec(0, 0.6));
  EXPECT_FALSE(IsPlaced(7));
  Move(Home(7) + Vec(0, 0.4 - Picker::UsualHeight())), Move({3, 5}), Frames(40);
  ExpectNear(Shard(7).Position(), Home(7));
}

TEST_F(DroppedVase, DraggedShardStaysAboveTheTable) {
  // The finger asks for a height of -9, but the drag area ends at -7.
  Carry(Shard(5), {0, -9});
  EXPECT_NEAR(Shard(5).Position().y, -7, 0.01);
}

TEST_F(DroppedVase, OverlappingShardMovesOutWithoutPushingOthers) {
  const Vec heap = {4, -3};
  Shard(6).SetPosition(heap);
  // Without gravity and speed, shard 6 hangs still, so any movement of it comes from a push by
  // shard 5.
  Shard(6).Get<Body>()->SetGravityScale(0), Shard(6).Get<Body>()->SetVelocity(Vec()), Shard(6).Get<Body>()->SetSpin(0);
  Carry(Shard(5), heap), Lift();
  float fastest = 0, highest = heap.y;
  for (int i = 0; i < 20; i++) {
    const float before = Shard(5).Position().y;
    Frames(1);
    highest = std::max(highest, Shard(5).Position().y);
    fastest = std::max(fastest, Shard(5).Position().y - before);
    ExpectNear(Shard(6).Position(), heap);
  }
  EXPECT_GT(highest, heap.y + 1);
  // The shard has to float up in small steps. A physics engine that resolves the overlap by itself
  // could throw it out in one jump.
  EXPECT_LT(fastest, 0.3);
  EXPECT_FALSE(Shard(5).Get<Collider>()->IsTrigger());
}

TEST_F(DroppedVase, MisplacedShardFallsPastTheVaseOntoTheTable) {
  Place(7), Frames(40);
  // Shard 7 is already placed here and has the layer "Water", which loose shards don't collide
  // with, so shard 4 isn't caught by it.
  Carry(Shard(4), Home(7)), Lift(), Frames(90);
  EXPECT_LT(Shard(4).Position().y, -6);  // on the table, or on shards that lie there
}

TEST_F(DroppedVase, ShardCanBePickedUpFromJustBesideIt) {
  Frames(120);
  const Rect shard = Shard(6).Get<Collider>()->Bounds();
  // The finger lands 0.3 above the shard's box. That is outside the outline but within the 0.6 at
  // which the nearest shard is still picked up.
  Press({shard.x + shard.width / 2, shard.y + shard.height + 0.3f}), Move({0, 3});
  EXPECT_GT(Shard(6).Position().y, 0);
}

TEST_F(DroppedVase, ShardDroppedInTheWallMovesOutWhileFalling) {
  Carry(Shard(5), {-9, 5});
  Lift(), Frames(20);
  // The way out of a wall is sideways and keeps the downward speed, so the shard has to drop more
  // than 3 units meanwhile.
  EXPECT_LT(Shard(5).Position().y, 2);
  EXPECT_GT(Shard(5).Get<Collider>()->Bounds().x, level.Child("LeftBox").Position().x - 0.1);
}

TEST_F(DroppedVase, ShardDroppedNearItsPlaceSnaps) {
  // The distance is about 0.99: too far to snap while held (0.5), but near enough when let go
  // (1.8).
  Carry(Shard(7), Home(7) + Vec(0.7, 0.7));
  EXPECT_FALSE(IsPlaced(7));
  Lift(), Frames(40);
  ExpectNear(Shard(7).Position(), Home(7));
}

TEST_F(DroppedVase, RemainingShardsFallAfterTheFourthIsPlaced) {
  Place(7), Place(6), Place(5), Frames(40);
  EXPECT_FALSE(Shard(8).IsShown());
  // The second wave appears when the fourth shard has arrived, not when it is accepted, so the
  // wait has to outlast the glide of 0.5s.
  Place(4), Frames(40);
  for (int number : {3, 2, 8}) EXPECT_TRUE(Shard(number).IsShown());
}

TEST_F(DroppedVase, LastShardAddsVaseToTheAlbum) {
  for (int number : {7, 6, 5, 4, 3, 2, 8}) {
    EXPECT_FALSE(UserData::GetVaseUnlock("Vase09_drop"));
    Place(number), Frames(40);
  }
  EXPECT_TRUE(UserData::GetVaseUnlock("Vase09_drop"));
}

// Each shard must visibly rest on the shards that have to be placed before it, directly or through another of them.
// Otherwise the player couldn't see why a shard is refused.
TEST_F(DroppedVase, ShardRestsOnAllShardsThatMustBePlacedBeforeIt) {
  constexpr float step = 0.1, leastWidth = 0.6;
  // Measures how much of the lower edge of `upper` lies on `lower`. A grid point counts if it is
  // inside `upper`, the point 0.1 below it is not, and the point 0.2 below it is inside `lower`.
  // Each hit adds 0.1, so about seven are needed to pass.
  auto widthOn = [](Ref<Collider> upper, Ref<Collider> lower) {
    const Rect box = upper->Bounds();
    float width = 0;
    for (float x = box.x; x < box.x + box.width; x += step)
      for (float y = box.y; y < box.y + box.height; y += step)
        if (upper->Contains({x, y}) && !upper->Contains({x, y - step}) && lower->Contains({x, y - 2 * step}))
          width += step;
    return width;
  };
  for (const std::string name : {"Vase05_Flower", "Vase06_Flower", "Vase07_Flower", "Vase08_Flower", "Vase09_drop",
                                 "Vase10_drop", "Vase11_drop", "Vase12_drop"}) {
    Node picture = stage.CreateFrom(name);
    for (Node shard : picture.Child("Shards").Children()) shard.Add<PolygonCollider>();
    auto shard = [&](const std::string& number) {
      return picture.Child(name.substr(0, 6) + "_Debris" + number).Get<Collider>();
    };
    std::map<std::string, std::vector<std::string>> carriers;
    const Json scene = ResManager::Load<Json>(name + ".json");
    const std::string rules = name.ends_with("drop") ? "VaseDropController" : "VaseArrangeFlowerController";
    // In a row such as "07 on 05 06", the carriers start at characters 6 and 9, hence the steps of
    // 3.
    for (const Json& row : scene.Find(rules)->Find("vaseDic")->Items())
      for (size_t at = 6; at < row.Text()->size(); at += 3)
        carriers[row.Text()->substr(0, 2)].push_back(row.Text()->substr(at, 2));
    for (const auto& [upper, all] : carriers)
      for (const std::string& lower : all) {
        // Skips a carrier that also carries another carrier of the same shard. If 07 needs 05 and
        // 06, and 06 needs 05, only 07 on 06 and 06 on 05 are measured. `carriers[other]` may add
        // an empty entry during the loop; a std::map keeps its iterators and references valid
        // then.
        auto carriesIt = [&](const std::string& other) { return std::ranges::count(carriers[other], lower) > 0; };
        if (std::ranges::any_of(all, carriesIt)) continue;
        EXPECT_GT(widthOn(shard(upper), shard(lower)), leastWidth) << name << ": " << upper << " on " << lower;
      }
    picture.Destroy();
  }
}

struct FlowerVase : FallingVase {
  FlowerVase() : FallingVase("Vase05_Flower") {}
};

TEST_F(FlowerVase, PlacedShardsNeverHoldUpTheFlowers) {
  for (int number : {2, 3, 6, 5, 4, 7, 8}) Place(number);
  // Covers the last glide and the fall of the flowers, which appear only once all shards have
  // arrived and their colliders are off.
  Frames(300);
  for (Node flower : level.Child("Bouquet").Children()) EXPECT_LT(flower.Position().y, -3);
}

TEST_F(FlowerVase, FingerSlidingOntoAFlowerLiftsItAboveTheVase) {
  Node flower = level.Child("Flower1");
  const Vec origin = flower.Position();
  for (int number : {2, 3, 6, 5, 4, 7, 8}) Place(number);
  // The flowers can be dragged only after the last shard's glide and a pause, 0.5s each.
  Frames(90);
  flower.SetPosition(Vec(0, 3)), flower.SetAngles({.z = 0});
  for (Node other : flower.Parent().Children()) other.Show(other == flower);
  flower.Get<Body>()->SetGravityScale(0), flower.Get<Body>()->SetVelocity(Vec()), flower.Get<Body>()->SetSpin(0);
  // Presses beside the flower and slides onto it. The position is checked without a frame in
  // between, since flowers jump to the finger.
  Press({-4, 3}), Move(PointOn(flower)), Move({4, 4.5});
  ExpectNear(flower.Position(), {4, 4.5f + Picker::UsualHeight()});
  // Raising the flower above 6 sends it into the vase and frees it from the finger, so the move to
  // (-3, 0) has no effect. It then rises and sinks for 0.5s each.
  Move({4, 5.5}), Move({-3, 0}), Frames(70);
  ExpectNear(flower.Position(), origin);
}

TEST_F(FlowerVase, ShardsSoonLieStill) {
  Press({0, 9}), Lift();
  for (int number : {2, 3, 4, 5, 6, 7, 8}) {
    // Shows one shard at a time, so that it comes to rest by friction and spin drag alone, not
    // against others.
    for (int other : {2, 3, 4, 5, 6, 7, 8}) Shard(other).Show(other == number);
    Shard(number).SetPosition(Vec(-2, -8)), Shard(number).Get<Body>()->SetVelocity({.x = 2});
    Frames(120);
    EXPECT_LT(Length(Shard(number).Get<Body>()->Velocity()), 0.3) << number;
  }
}

TEST_F(FlowerVase, FlowerDroppedOverTheVaseGoesIntoIt) {
  Node flower = level.Child("Flower1");
  const Vec origin = flower.Position();
  for (int number : {2, 3, 6, 5, 4, 7, 8}) Place(number);
  Frames(90);
  for (Node other : flower.Parent().Children()) other.Show(other == flower);
  // A dropped flower is accepted within 4.5 of its place. With the 3 units downwards, 5 aside is
  // about 5.8 away and 2 aside about 3.6. The miss comes first, because an accepted flower can't
  // be dragged again.
  for (auto [aside, isIn] : {std::pair(5.f, false), {-2.f, true}}) {
    flower.SetPosition(Vec(0, 0)), flower.SetAngles({.z = 0});
    Press(PointOn(flower)), Move(origin + Vec(aside, -3 - Picker::UsualHeight())), Lift(), Frames(90);
    EXPECT_EQ(Length(flower.Position() - origin) < 0.01f, isIn) << aside;
  }
}

}  // namespace
