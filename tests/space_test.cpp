// 3D physics: falling, contacts, ray casts, hit tests and piles.
#include "engine/space.h"

#include <gtest/gtest.h>

#include "empty_level.h"
#include "engine/bodies/bodies.h"
#include "engine/camera.h"
#include "engine/geometry.h"
#include "engine/log.h"
#include "pile.h"

using namespace engine;

namespace {

// Writes contacts as one text, "+Name" when they begin and "-Name" when they end, so a test can
// check their order with a single comparison.
struct ContactRecorder : Component {
  std::string heard;
  int stays = 0;
  std::function<void(Ref<Collider>)> whenMet = [](Ref<Collider>) {};

  // The hook runs last because it may destroy nodes, this recorder's own included. Nothing here
  // touches a member after it.
  void WhenMet(Ref<Collider> other) override { heard += "+" + other.Name(), whenMet(other); }
  void WhileMet(Ref<Collider>) override { stays++; }
  void WhenParted(Ref<Collider> other) override { heard += "-" + other.Name(); }
};

struct Bodies3D : EmptyLevel {
  // Adds a collider but no body, so a block stays where it is unless it, or the parent it is
  // given, gets a Body3D.
  Ref<BoxCollider3D> Block(std::string_view name, Vec place, Vec size = {1, 1, 1}, Node parent = {}) {
    Ref<BoxCollider3D> block = AddNode(name, place, parent).Add<BoxCollider3D>();
    block->SetSize(size);
    return block;
  }
  // The floor is 1 thick and centred at -0.5, so its top is at y = 0 and the height of a resting
  // body is the distance from its centre to its lowest point.
  Ref<BoxCollider3D> Floor() { return Block("Floor", {0, -0.5f, 0}, {60, 1, 60}); }
  Ref<Body3D> Box(Vec place, Vec size = {1, 1, 1}) { return Block("Box", place, size).Add<Body3D>(); }
  Ref<Body3D> Ball(Vec place, float radius = 0.5f) {
    Node node = AddNode("Ball", place);
    node.Add<SphereCollider>()->SetRadius(radius);
    return node.Add<Body3D>();
  }
  // Without gravity and drag the velocity stays constant, so tests can expect plain speed times
  // time. Returns the body it was given, so it can wrap Box() or Ball().
  static Ref<Body3D> Floating(Ref<Body3D> body) {
    body->SetGravityScale(0);
    body->SetDrag(0, 0);
    return body;
  }
};

// Compares by distance, not axis by axis. The expected place is variadic because its coordinates
// contain commas. The argument "is" appears four times, so it must have no side effects.
#define EXPECT_AT(is, by, ...) \
  EXPECT_LT(Length((is) - Vec(__VA_ARGS__)), by) << (is).x << ", " << (is).y << ", " << (is).z

// ---- Bodies

TEST_F(Bodies3D, EveryShapeComesToLieOnTheFloor) {
  Floor();
  Node pin = AddNode("Pin", {6, 1.2f, 0}), table = AddNode("Table", {-6, 3, 0});
  pin.Add<Toy>()->SetKind("pin");
  pin.SetScale(2);
  pin.Add<HullCollider>();
  // The body is added to the table itself, which makes the top and the legs one body. The legs
  // reach down to 2.5 - 0.5 = 2, that is 1 below the table's node, so the node must come to rest
  // at y = 1.
  Block("Top", {-6, 3, 0}, {3, 0.2f, 2}, table);
  for (float x : {-7, -5}) Block("Leg", {x, 2.5f, 0}, {0.2f, 1, 2}, table);
  Node dice = AddNode("Dice", {3, 2, 0});
  dice.Add<Toy>()->SetKind("domino");
  dice.Add<BoxCollider3D>();
  const std::pair<Ref<Body3D>, float> heights[] = {{Box({0, 2, 0}), 0.5f},
                                                   {Ball({0, 2, 3}, 0.3f), 0.3f},
                                                   {pin.Add<Body3D>(), 1},
                                                   {table.Add<Body3D>(), 1},
                                                   {dice.Add<Body3D>(), 0.5f}};
  Wait(5s);
  for (auto [body, height] : heights) {
    EXPECT_NEAR(body.Position().y, height, 0.05f) << body.Name();
    EXPECT_TRUE(body->IsAtRest()) << body.Name();
  }
}

TEST_F(Bodies3D, MassDragForcesAndImpulsesWorkAsIn2D) {
  Ref<Body3D> heavy = Floating(Box({0, 0, 0}, {1, 2, 3})), dragged = Floating(Ball({9, 0, 0}));
  Ref<Body3D> falling = Ball({-9, 0, 0}), held = Ball({-19, 0, 0});
  // A mass of 0 stands for the mass that follows from the size: 1 * 2 * 3 = 6. The impulse of 12
  // then gives a velocity of 12 / 6 = 2 at once, before any step.
  heavy->SetMass(0);
  EXPECT_FLOAT_EQ(heavy->Mass(), 6);
  heavy->AddImpulse({0, 0, 12});
  EXPECT_AT(heavy->Velocity(), 1e-4f, 0, 0, 2);
  // A force acts for one physics step of 0.02 s: 300 * 0.02 / 6 = 1. It is applied at the box's
  // centre, so it doesn't turn the box.
  heavy->AddForce({300, 0, 0}, {});
  dragged->SetDrag(2, 0);
  dragged->SetVelocity({.z = 10});
  falling->SetGravityScale(2);
  // The force has an upward part and acts off the centre, but the frozen height and angles must
  // take neither, nor gravity. Only the x part remains, which moves the ball from -19 to -18.
  held->Freeze({.y = true, .turn = true});
  held->AddForce({50, 50, 0}, {-19, 0, 1});
  Wait(1s);
  EXPECT_AT(heavy->Velocity(), 1e-3f, 1, 0, 2);
  EXPECT_AT(dragged->Velocity(), 0.05f, 0, 0, 10 * std::exp(-2));
  EXPECT_AT(falling->Velocity(), 0.01f, 0, -19.62f, 0);
  EXPECT_AT(held.Position(), 0.01f, -18, 0, 0);
  EXPECT_LT(AngleBetween(held.Angles(), {}), 0.01f);
}

TEST_F(Bodies3D, SpinsUseTheSameAxesAsAngles) {
  // Each spin is about a single axis, so after one second the angles must equal the spin in
  // degrees.
  for (Vec spin : {Vec(40, 0, 0), Vec(0, 40, 0), Vec(0, 0, 40)}) {
    Begin();
    Ref<Body3D> box = Floating(Box({}));
    box->SetSpin(spin);
    Wait(1s);
    EXPECT_LT(AngleBetween(box.Angles(), spin), 0.5f);
  }
  Ref<Body3D> pushed = Floating(Box({5, 0, 0})), turned = Floating(Box({9, 0, 0}));
  // The point is above the box's centre, so the push towards +z also turns it about the x axis,
  // and its own up direction must lean towards +z.
  pushed->AddForce({0, 0, 5}, {5, 1, 0});
  // After the turn by 90 degrees the box's own z axis lies along the world's x axis. The impulse
  // would spin it faster than the limit, so 0.1 s must turn it by 400 * 0.1 = 40 degrees.
  turned.SetAngles({0, 90, 0});
  turned->AddOwnSpinImpulse({0, 0, 100});
  Wait(0.1s);
  EXPECT_LT(AngleBetween(turned.Angles(), TurnedAbout({0, 90, 0}, {1, 0, 0}, 40)), 1)
      << "the spin is limited to 400 degrees per second";
  Wait(0.4s);
  EXPECT_GT(pushed.DirectionToWorld({0, 1, 0}).z, 0.2f) << "a push at its top must tilt the box";
}

TEST_F(Bodies3D, HigherBounceCountsAndFrictionlessFloorsAreSlippery) {
  // Only the floor gets a friction of 0. The box keeps its default, and must still slide on at a
  // speed of 3.
  Floor()->SetFriction(0);
  Ref<Body3D> ball = Ball({0, 5.5f, 0}), box = Box({5, 0.5f, 0});
  ball.Get<Collider>()->SetBounce(0.8f);
  box->SetVelocity({.z = 3});
  // The ball falls 5 m in about 1.01 s and rises again for 0.8 times as long, so it is near its
  // highest point now. With 0.8 of the speed it reaches 0.64 of the height.
  Wait(1.8s);
  EXPECT_NEAR(ball.Position().y, 0.5f + 5 * 0.64f, 0.3f);
  EXPECT_NEAR(box->Velocity().z, 3, 0.01f);
}

TEST_F(Bodies3D, FastBodiesDoNotTunnelThroughThinWalls) {
  Block("Wall", {0, 0, 5}, {9, 9, 0.1f});
  // The speed grows by a quarter each time, from 10 to 891. Even the slowest ball moves 0.2 in a
  // step of 0.02 s, which is twice the wall's thickness, and the fastest almost 18.
  for (int speed = 10; speed < 900; speed += speed / 4) {
    Ref<Body3D> ball = Floating(Ball({}, 0.2f));
    ball->SetVelocity({.z = speed});
    Wait(1s);
    EXPECT_LT(ball.Position().z, 5) << speed;
    // The next ball starts at the same place, so this one has to go first.
    ball.Destroy();
  }
}

TEST_F(Bodies3D, KinematicBodiesIgnoreGravityAndImpulses) {
  Ref<Body3D> box = Box({0, 0, 0});
  box->SetVelocity({.x = 5});
  // Becoming kinematic must drop the velocity set before, and the impulse must not count either,
  // so the box stays exactly at its place.
  box->SetType(BodyType::Kinematic);
  box->AddImpulse({0, 9, 0});
  Wait(1s);
  EXPECT_EQ(box.Position(), Vec());
  box->SetVelocity({.z = 2});
  Wait(1s);
  EXPECT_AT(box.Position(), 0.01f, 0, 0, 2);
  box.Get<Collider>()->SetEnabled(false);  // a body moves without a collider, too
  // Becoming dynamic drops the kinematic velocity as well: z stays at 2. The fall of 4.9 gets a
  // wide tolerance, because adding it up in steps of 0.02 s gives about 5.0.
  box->SetType(BodyType::Dynamic);
  box->AddImpulse({1, 0, 0});
  Wait(1s);
  EXPECT_AT(box.Position(), 0.15f, 1, -4.9f, 2);
}

// ---- Moved by the game

TEST_F(Bodies3D, KinematicBodiesPushWhenTweenedButNotWhenTeleported) {
  Floor();
  Ref<Body3D> broom = Box({-3, 0.6f, 0}, {1, 1, 4}), box = Box({0, 0.5f, 0});
  broom->SetType(BodyType::Kinematic);
  Wait(1s);
  ASSERT_TRUE(box->IsAtRest());
  // The jump from -3 to 6 passes over the box at 0. The box must be asleep before, so that any
  // push would show.
  broom.SetPosition({.x = 6});
  Wait(1s);
  EXPECT_AT(box.Position(), 0.02f, 0, 0.5f, 0);
  // The broom moves 9 m in 3 s, a constant 3 m/s. It stops with its left side at -3.5, where the
  // box's centre is at -4, and the box slides about 1.15 further. The extra second leaves time for
  // that slide.
  broom.MoveTo({.x = -3}, 3s, Ease::Linear);
  Wait(4s);
  EXPECT_EQ(broom.Position().x, -3);
  const float slide = 3 * 3 / (2 * 0.4f * 9.81f);  // how far a box slides on at the broom's speed
  EXPECT_NEAR(box.Position().x, -4 - slide, 0.25f);
}

TEST_F(Bodies3D, SleepingBodiesFallWhenTheirSupportIsRemoved) {
  // Each entry takes the support away by another path through the engine, and each of them must
  // wake the sleeping boxes.
  const std::function<void(Ref<Collider>)> ways[] = {[](Ref<Collider> shelf) { shelf.Destroy(); },
                                                     [](Ref<Collider> shelf) { shelf.Hide(); },
                                                     [](Ref<Collider> shelf) { shelf.Remove(); },
                                                     [](Ref<Collider> shelf) { shelf->SetTrigger(true); },
                                                     [](Ref<Collider> shelf) { shelf.SetPosition({.x = 9}); },
                                                     [](Ref<Collider> shelf) { shelf.SetScale(0); },
                                                     [](Ref<Collider> shelf) { shelf.SetObjectLayer("Ghosts"); }};
  // Matters only for the last way, in which the shelf joins the ignored layer while the boxes
  // already rest on it.
  IgnoreCollisions("Ghosts", "Sleepers");
  for (bool isPiled : {false, true})
    for (const auto& takeAway : ways) {
      Begin();
      Floor();
      Node shelf = Block("Shelf", {0, 2, 0});
      Ref<Body3D> lower = Box({0, 3, 0}), upper = Box({0, 4, 0});
      for (Ref<Body3D> box : {lower, upper}) {
        box.SetObjectLayer("Sleepers");
        box->SetPiled(isPiled);
      }
      Wait(2s);
      ASSERT_TRUE(upper->IsAtRest());
      takeAway(shelf.Get<Collider>());
      Wait(3s);
      // On the floor the boxes lie at 0.5 and 1.5, so the upper one gets below 1.6 only if both
      // have fallen. The pointer difference in the message is the index of the way that failed.
      EXPECT_LT(upper.Position().y, 1.6f) << &takeAway - ways << ", piled: " << isPiled;
    }
}

TEST_F(Bodies3D, BodiesFollowScaleAndParentAndCanBeCopied) {
  Floor();
  Node tray = AddNode("Tray", {2, 1, 0});
  tray.SetAngles({0, 90, 0});
  tray.SetScale(2);
  Ref<Body3D> ball = Ball({});
  // The ball keeps its local position, so it moves to the tray's centre. The tray's scale doubles
  // its radius to 1, which makes it just touch the floor at y = 1.
  ball.SetParentLocally(tray);
  ball->SetMass(3);
  Wait(1s);
  EXPECT_AT(ball.Position(), 0.02f, 2, 1, 0);
  // Growing to twice the size gives a radius of 0.5 * 2 * 2 = 2, so the floor must push the ball
  // up to y = 2. The copy below must rest at the same height, which shows that it kept the scale.
  ball.ScaleTo(2, 1s);
  Wait(2s);
  EXPECT_NEAR(ball.Position().y, 2, 0.05f);
  Node copy = tray.CreateCopy(ball);
  copy.SetPosition({-9, 5, 0});
  Wait(2s);
  EXPECT_AT(copy.Position(), 0.05f, -9, 2, 0);
  EXPECT_EQ(copy.Get<Body3D>()->Mass(), 3);
}

TEST_F(Bodies3D, DrawnPositionsAreInterpolatedBetweenSteps) {
  Ref<Body3D> ball = Floating(Ball({}));
  ball->SetVelocity({.z = 6});
  ball->SetSpin({120, 0, 0});
  Frames(2);
  // The drawn position is only in effect while the DrawnBetweenSteps object lives. After the
  // lambda has returned, Position() must again give the place known to physics.
  auto drawn = [&] {
    inside::DrawnBetweenSteps now;
    return std::pair(ball.Position(), ball.Angles());
  };
  for (int i = 0; i < 12; i++) {
    auto [place, angles] = drawn();
    Frames(1);
    Vec known = ball.Position();
    // At 60 frames a second each frame must show 6 / 60 = 0.1 m and 120 / 60 = 2 degrees more.
    // Physics runs 50 steps a second, so without interpolation the movement would be uneven.
    EXPECT_NEAR(drawn().first.z - place.z, 0.1f, 1e-3f);
    EXPECT_NEAR(AngleBetween(drawn().second, angles), 2, 0.1f);
    EXPECT_EQ(ball.Position(), known);
  }
}

// ---- Contacts

TEST_F(Bodies3D, ContactsWithSolidsAndTriggersAreReported) {
  Floor();
  Ref<BoxCollider3D> hoop = Block("Hoop", {0, 3, 0});
  hoop->SetTrigger(true);
  Ref<Body3D> ball = Ball({0, 5.5f, 0});
  // The hoop has no body, yet a component beside its collider must hear of the contact as well.
  Ref<ContactRecorder> recorder = ball.Add<ContactRecorder>(), hoopEar = hoop.Add<ContactRecorder>();
  Wait(4s);
  EXPECT_EQ(recorder->heard, "+Hoop-Hoop+Floor");
  EXPECT_EQ(hoopEar->heard, "+Ball-Ball");
  int stays = recorder->stays;
  Wait(1s);
  // One call for each of the 50 physics steps in a second.
  EXPECT_EQ(recorder->stays, stays + 50) << "WhileMet must also be called while the ball sleeps";
  // Hiding must report the parting at once: no step runs before the check.
  level.Child("Floor").Hide();
  EXPECT_EQ(recorder->heard, "+Hoop-Hoop+Floor-Floor");
}

TEST_F(Bodies3D, TriggersReportCollidersWithoutBodiesToTheirBody) {
  Ref<Body3D> mower = AddNode("Mower", {}).Add<Body3D>();
  mower->SetType(BodyType::Kinematic);
  // The trigger belongs to a child, but the recorder sits on the mower, which has the body and
  // must hear of it.
  Ref<SphereCollider> cutter = AddNode("Cutter", {0, 0, 1}, mower).Add<SphereCollider>();
  cutter->SetRadius(0.5f);
  cutter->SetTrigger(true);
  // Near already overlaps the cutter. It must not be reported before the collider is enabled, and
  // then without any movement.
  cutter->SetEnabled(false);
  Block("Near", {0, 0, 1});
  // Its nearest edge is 0.4 away on both axes, a distance of about 0.57, which is more than the
  // radius of 0.5.
  Block("Beside", {0.9f, 0.9f, 3});  // only the bounding boxes touch
  Block("Passed", {0, 0, 4}).SetObjectLayer("Daisies");
  Block("Far", {0, 0, 6});
  cutter.SetObjectLayer("Cutters");
  IgnoreCollisions("Daisies", "Cutters");
  Ref<ContactRecorder> recorder = mower.Add<ContactRecorder>();
  Wait(0.1s);
  EXPECT_EQ(recorder->heard, "");
  cutter->SetEnabled(true);
  // The cutter moves from z = 1 to 6, leaves Near behind and ends inside Far, so no parting from
  // Far is expected.
  mower.MoveTo({.z = 5}, 1s);
  Wait(1.1s);
  EXPECT_EQ(recorder->heard, "+Near-Near+Far");
}

TEST_F(Bodies3D, CompoundBodiesReportTheColliderThatWasHit) {
  Node bin = AddNode("Bin", {});
  for (float x : {-2, 0, 2}) Block(x > 0 ? "Right" : "Other", {x, 0, 0}, {1, 1, 1}, bin);
  bin.Add<Body3D>()->SetType(BodyType::Kinematic);
  // The ball falls on the block at x = 2. The recorder must be given that block's collider and not
  // the one of another block.
  Ref<ContactRecorder> recorder = Ball({2, 2, 0}).Add<ContactRecorder>();
  Wait(1s);
  EXPECT_EQ(recorder->heard, "+Right");
}

TEST_F(Bodies3D, NodesMayBeDestroyedInWhenMet) {
  for (const char* name : {"Ball", "Floor", "Level"}) {
    Begin();
    Floor().Add<ContactRecorder>();
    // This box falls as far as the ball and lands at about the same time, so other contacts may be
    // under way while nodes are destroyed.
    Box({3, 0.6f, 0}).Add<ContactRecorder>();
    Ref<Body3D> next;
    Ball({0, 0.6f, 0}).Add<ContactRecorder>()->whenMet = [&](Ref<Collider>) {
      // The new level takes its place before the old one is destroyed, so there is a level for the
      // ball that is created next.
      if (name == std::string("Level")) std::exchange(level, Scene().Create("Level")).Destroy();
      else level.Child(name).Destroy();
      // At x = 40 there is no floor, which ends at 30. The ball falls below -2 only if physics
      // goes on after the destruction.
      next = Ball({40, 0, 0});
    };
    Wait(1s);
    EXPECT_LT(next.Position().y, -2) << name;
  }
}

// ---- Ray casts and hit tests

TEST_F(Bodies3D, RayAndSphereCastsReturnTheNearestHitFirst) {
  Floor().SetObjectLayer("Ground");
  Block("Wall", {0, 1, 8}, {9, 2, 1}).SetAngles({0, 45, 0});
  Ball({0, 1, 3});
  // The cast starts inside this ball, which must not be reported: only the other ball and the wall
  // count as hits.
  Ball({0, 1, 0}).SetName("Own");
  std::vector<Hit> hits = HitsIn3D({0, 1, 0}, {0, 0, 100});
  ASSERT_EQ(hits.size(), 2u);
  EXPECT_AT(hits[0].point, 2e-3f, 0, 1, 2.5f);
  EXPECT_AT(hits[1].normal, 2e-3f, -std::sqrt(0.5f), 0, -std::sqrt(0.5f));
  // The wall's surface is 0.5 in front of its centre. At 45 degrees that is 0.5 * sqrt(2), or
  // sqrt(0.5), along the ray.
  EXPECT_NEAR(hits[1].distance, 8 - std::sqrt(0.5f), 2e-3f);
  // The second vector also sets the reach: 2.4 ends just before the ball's surface at 2.5. Then a
  // ray at x = 0.7 misses the radius of 0.5, but a sphere of 0.25 hits, because 0.75 is more than
  // 0.7.
  EXPECT_TRUE(HitsIn3D({0, 1, 0}, {0, 0, 2.4f}).empty());
  EXPECT_TRUE(HitsIn3D({0.7f, 1, 1}, {0, 0, 4}).empty());
  EXPECT_EQ(HitsIn3D({0.7f, 1, 1}, {0, 0, 4}, 0.25f).size(), 1u);

  for (int i = 0; i < 200; i++) {
    Vec on(Random::Float(-25, 25), 0, Random::Float(-25, 25)), from(0, 13, -4);
    // The ray is 50 times longer than the way to the floor, and the hit must still be exact. The
    // layer keeps the wall and the balls out.
    hits = HitsIn3D(from, (on - from) * 50, 0, {.objectLayer = "Ground"});
    ASSERT_EQ(hits.size(), 1u);
    EXPECT_AT(hits[0].point, 5e-3f, on);
    EXPECT_AT(hits[0].normal, 5e-3f, 0, 1, 0);
  }
}

TEST_F(Bodies3D, HitTestsWorkThroughATiltedCamera) {
  Ref<Camera> camera = MainCamera();
  camera.SetPosition({0, 7, -10});
  camera.SetAngles({40, 0, 0});
  Floor();
  Node duck = AddNode("Duck", {1, 0.5f, 2});
  duck.Add<Toy>()->SetKind("duck");
  duck.Add<HullCollider>();
  for (float fieldOfView : {60, 0}) {
    camera->SetFieldOfView(fieldOfView);
    duck.SetPosition({.x = -duck.Position().x});  // takes effect without a physics step
    std::vector<Ref<Collider>> picked = CollidersAt(camera->ToScreen(duck.Position()));
    ASSERT_EQ(picked.size(), 2u);
    // The nearest collider comes first. One unit to the side, the same test must find the floor
    // alone.
    EXPECT_EQ(picked[0].Name() + picked[1].Name(), "DuckFloor");
    EXPECT_EQ(CollidersAt(camera->ToScreen(duck.Position() + Vec(1, 0))).size(), 1u);
  }
  camera.SetPosition({0, 0, -10});
  camera.SetAngles({0, 0, 0});
}

TEST_F(Bodies3D, NearestPointIsOnTheSurfaceOrInside) {
  Ref<BoxCollider3D> block = Block("Domino", {0, 0, 5}, {2, 4, 1});
  // The turn lays the side of length 2 along z, so the block reaches from 4 to 6. A point inside
  // is returned unchanged.
  block.SetAngles({0, 90, 0});
  EXPECT_AT(block->NearestPoint({0, 1, 0}), 1e-3f, 0, 1, 4);
  EXPECT_AT(block->NearestPoint({0.2f, 1, 5}), 1e-6f, 0.2f, 1, 5);
}

TEST_F(Bodies3D, CollidersWithoutASizeLogOneError) {
  AddNode("Nothing", {}).Add<HullCollider>();
  // About ten physics steps pass, and the error must not be repeated in each.
  Wait(0.2s);
  EXPECT_EQ(std::exchange(errors, {}).size(), 1u);
}

// ---- Piles

TEST_F(Bodies3D, PilesSettleQuicklyAndTheSameWayInEachLevel) {
  std::vector<Vec> places[2];
  for (auto& end : places) {
    Begin();
    Pile pile(level, 150);
    Wait(1s);
    // Waking part of the pile must give the same result each time, too, not just the first fall.
    pile.toys[7]->AddImpulse({0, 3, 0});
    Wait(3s);
    EXPECT_EQ(pile.Awake(), 0);
    for (Node toy : pile.toys) end.insert(end.end(), {toy.Position(), toy.Angles()});
    Begin();
    Floor();
    Ball({0, 1, 0});
    Frames(40);  // ends between two physics steps, which must not affect the next pile
  }
  // Compares every position and angle exactly, without any tolerance.
  EXPECT_TRUE(places[0] == places[1]);
}

TEST_F(Bodies3D, PilesHitByStrongImpulsesStayInTheirTray) {
  Pile pile(level, 150);
  // The lid's underside is at y = 8, which is the upper limit checked below.
  Block("Lid", {0, 9, 0}, {20, 2, 20});
  for (int gust = 0; gust < 3; gust++) {
    for (Ref<Body3D> toy : pile.toys) toy->AddImpulse(Random::InUnitCircle() * 60 + Vec(0, 0, Random::Float(-60, 60)));
    Wait(0.5s);
  }
  for (Node toy : pile.toys) {
    Vec at = toy.Position();
    EXPECT_TRUE(std::abs(at.x) < 3.1f && std::abs(at.z) < 4.2f && at.y > 0 && at.y < 8);
  }
}

TEST_F(Bodies3D, PickingAToyWakesFewOthersAndLeavesNoneFloating) {
  Pile pile(level, 150);
  Wait(4s);
  int woken = 0;
  const int picks = 40;
  for (int pick = 0; pick < picks; pick++) {
    pile.Take(Random::Int(0, int(pile.toys.size())));
    int most = 0;
    // Counts the most toys that were awake at once in the 60 frames after a pick. The average over
    // all picks must stay below 15.
    for (int frame = 0; frame < 60; frame++) Frames(1), most = std::max(most, pile.Awake());
    woken += most;
  }
  EXPECT_LT(woken / picks, 15);
  Wait(3s);
  std::vector<float> heights;
  // Even an impulse of 0 wakes the toy
  for (Ref<Body3D> toy : pile.toys) heights.push_back(toy.Position().y), toy->AddImpulse({});
  // A toy that hung in the air would fall 0.5 * 9.81 * 0.25 * 0.25, about 0.31 m, in this time,
  // just more than the 0.3 allowed below.
  Wait(0.25s);
  for (size_t i = 0; i < heights.size(); i++) EXPECT_GT(pile.toys[i].Position().y, heights[i] - 0.3f);
}

}  // namespace
