// 2D physics bodies: falling, piles, dragging by a finger, contacts and hinges.
#include <gtest/gtest.h>

#include <cmath>

#include "empty_level.h"
#include "engine/bodies/bodies.h"
#include "engine/bodies/convex.h"
#include "engine/body.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/time.h"

using namespace engine;

namespace {

// Builds the pieces of each scene. A wall has a collider but no body, so it stays where it is;
// boxes and balls have a body and fall.
struct Bodies : EmptyLevel {
  Node Wall(Vec middle, Vec size) {
    Node wall = AddNode("Wall", middle);
    wall.Add<BoxCollider>()->SetSize(size);
    return wall;
  }
  Ref<Body> Box(Vec place, Vec size = {1, 1}) {
    Node node = AddNode("Box", place);
    node.Add<BoxCollider>()->SetSize(size);
    return node.Add<Body>();
  }
  Ref<Body> Ball(Vec place, float radius = 0.5f) {
    Node node = AddNode("Ball", place);
    node.Add<CircleCollider>()->SetRadius(radius);
    return node.Add<Body>();
  }
};

void ExpectNear(Vec is, Vec should, float by = 0.02f) {
  EXPECT_NEAR(is.x, should.x, by);
  EXPECT_NEAR(is.y, should.y, by);
}

// ---- Piles

std::vector<Vec> Stone() {
  int corners = Random::Int(3, 12);
  std::vector<Vec> around;
  for (int i = 0; i < corners; i++) {
    // The random part is at most 0.6 of a corner's share of the circle, so the corners keep their
    // order and never coincide. As they lie on an ellipse, the stone is convex.
    float angle = 6.2832f * (float(i) + Random::Float(0, 0.6f)) / float(corners);
    around.push_back({std::cos(angle) * 0.9f, std::sin(angle) * 0.6f});
  }
  return around;
}

TEST_F(Bodies, PilesComeToRestTheSameWayEachTime) {
  std::vector<Vec> places[2];
  for (auto& end : places) {
    Begin();
    // Both runs must draw the same angles and corners, so the seed is set again for each.
    Random::Seed(7);
    Wall({0, -8.5f}, {12, 1});
    Wall({-5.5f, 0}, {1, 60});
    Wall({5.5f, 0}, {1, 60});
    std::vector<Ref<Body>> stones;
    for (int i = 0; i < 40; i++) {
      // Four stones per row, 2.4 apart, with rows 1.8 apart. No stone reaches further than 0.9
      // from its middle, so none overlap at the start at any angle.
      Node stone = AddNode("Stone", {float(i % 4) * 2.4f - 3.6f, float(i / 4) * 1.8f - 6});
      stone.SetAngles({.z = Random::Float(0, 360)});
      stone.Add<PolygonCollider>()->SetCorners(Stone());
      stones.push_back(stone.Add<Body>());
    }
    Wait(12s);
    for (Ref<Body> stone : stones) {
      EXPECT_TRUE(stone->IsAtRest());
      EXPECT_LT(std::abs(stone.Position().x), 5);
      EXPECT_GT(stone.Position().y, -8);
      end.push_back(stone.Position());
    }
  }
  // Compared without a tolerance: the same start must give exactly the same end.
  EXPECT_EQ(places[0], places[1]);
}

TEST_F(Bodies, DiscsStayInATurningMaze) {
  SetPhysicsStep(0.005s);
  Node maze = AddNode("Maze", {0, 0});
  maze.Add<Body>()->SetType(BodyType::Kinematic);
  std::vector<Vec> ring;  // a round wall as a single outline, with a tiny gap
  for (float radius : {4.f, 4.3f})
    for (int i = 0; i <= 40; i++) {
      // The inner circle runs forwards and the outer one backwards, so the outline doesn't cross
      // itself. 6.283 is slightly less than a full turn, which leaves the gap.
      float angle = 6.283f * float(radius == 4 ? i : 40 - i) / 40;
      ring.push_back({std::cos(angle) * radius, std::sin(angle) * radius});
    }
  maze.Add<PolygonCollider>()->SetCorners(ring);
  for (int i = 0; i < 6; i++) {
    Node wall = AddNode("Wall", {}, maze);
    // Six spokes, 60 degrees apart. Each reaches from 1.6 to 3.2 from the centre, so the discs can
    // pass at both ends.
    wall.SetAngles({.z = float(i) * 60});
    wall.Add<BoxCollider>()->SetSize({1.6f, 0.15f});
    wall.Get<BoxCollider>()->SetOffset({2.4f, 0});
  }
  std::vector<Ref<Body>> discs;
  for (int i = 0; i < 110; i++)
    discs.push_back(Ball({float(i % 11) * 0.36f - 1.8f, float(i / 11) * 0.36f - 1.6f}, 0.15f));
  for (int frame = 0; frame < 600; frame++) {
    maze.Get<Body>()->DragToAngle(float(frame) * 0.8f);
    Frames(1);
  }
  // The last angle asked for is 599 * 0.8 = 479.2, which is read back without the full turn, as
  // 119.2.
  EXPECT_NEAR(maze.Angles().z, 599 * 0.8f - 360, 0.1f);
  for (Ref<Body> disc : discs) EXPECT_LT(Length(disc.Position()), 3.9f);
  // The step outlives this test, so the usual one is set again for the tests that follow.
  SetPhysicsStep(0.02s);
}

// ---- Falling

TEST_F(Bodies, MoveAccordingToTheirSettings) {
  // Falling freely for a second covers 9.81 / 2, about 5, whatever the mass. An impulse of 6 on a
  // mass of 2 gives a speed of 3. A force acts for a single step of 0.02 s, so 100 on a mass of 2
  // gives 100 / 2 * 0.02 = 1.
  struct {
    const char* what;
    void (*set)(Ref<Body>);
    Vec place;  // position after a second
  } cases[] = {
      {"by itself", [](Ref<Body>) {}, {0, -5}},
      {"heavy", [](Ref<Body> body) { body->SetMass(50); }, {0, -5}},
      {"floating", [](Ref<Body> body) { body->SetGravityScale(0); }, {0, 0}},
      {"rising", [](Ref<Body> body) { body->SetGravityScale(-1); }, {0, 5}},
      {"kinematic", [](Ref<Body> body) { body->SetType(BodyType::Kinematic), body->SetVelocity({2, 1}); }, {2, 1}},
      {"off", [](Ref<Body> body) { body->SetEnabled(false); }, {0, 0}},
      {"hidden", [](Ref<Body> body) { body.Hide(); }, {0, 0}},
      {"thrown", [](Ref<Body> body) { body->SetMass(2), body->AddImpulse({6, 0}); }, {3, -5}},
      {"pushed in one step", [](Ref<Body> body) { body->SetMass(2), body->AddForce({100, 0}); }, {1, -5}},
      {"on a line", [](Ref<Body> body) { body->Freeze({.x = true}), body->AddImpulse({6, 0}); }, {0, -5}},
      {"on a level line", [](Ref<Body> body) { body->Freeze({.y = true}), body->AddImpulse({1, 0}); }, {1, 0}},
      {"frozen", [](Ref<Body> body) { body->Freeze({true, true, true}), body->AddImpulse({1, 0}); }, {0, 0}},
  };
  for (auto& [what, set, place] : cases) {
    SCOPED_TRACE(what);
    Begin();
    Ref<Body> body = Box({});
    set(body);
    Wait(1s);
    ExpectNear(body.Position(), place, 0.15f);  // the simulation goes slightly further than the exact result
  }
}

TEST_F(Bodies, CopiesFallLikeTheirOriginals) {
  Ref<Body> slow = Ball({}, 0.2f);
  slow->SetGravityScale(0.1f);
  // A mass of 0 asks for the automatic mass, the area of the colliders. The copy must work out its
  // own: 0.2 * 0.2 * pi.
  slow->SetMass(0);
  Node copy = level.CreateCopy(slow);
  EXPECT_NEAR(copy.Get<Body>()->Mass(), 0.04f * 3.1416f, 0.001f);
  Wait(1s);
  ExpectNear(copy.Position(), slow.Position());
  EXPECT_NEAR(copy.Position().y, -0.5f, 0.05f);
}

TEST_F(Bodies, SpinDependsOnShapeAndFrozenRotation) {
  Ref<Body> narrow = Box({-3, 0}), wide = Box({3, 0}, {3, 1}), upright = Box({0, 5});
  upright->Freeze({.turn = true});
  for (Ref<Body> body : {narrow, wide, upright}) {
    body->SetGravityScale(0);
    body->AddSpinImpulse(0.1f);
  }
  // Spin is the impulse divided by the moment of inertia, in degrees. For a box of mass 1 that
  // moment is (width² + height²) / 12: 2 / 12 for the narrow box and 10 / 12 for the wide one. The
  // mass is still 1 for both, although the wide box has three times the area.
  EXPECT_NEAR(narrow->Spin(), 0.1f / (1.f / 6) * 57.3f, 0.1f);
  EXPECT_NEAR(wide->Spin(), 0.1f / (10.f / 12) * 57.3f, 0.1f);
  // The force acts half a unit above the box's centre, so it would turn the box if its rotation
  // weren't frozen.
  upright->AddForce({50, 0}, Vec{0, 5.5f});
  Wait(0.5s);
  EXPECT_EQ(upright.Angles().z, 0);
  EXPECT_GT(narrow.Angles().z, 10);
}

TEST_F(Bodies, AutomaticMassIsTheAreaOfTheColliders) {
  Node table = AddNode("Table", {});
  Ref<Body> body = table.Add<Body>();
  for (float x : {-1.f, 1.f}) AddNode("Leg", {x, 0}, table).Add<BoxCollider>()->SetSize({0.5f, 2});
  AddNode("Room", {}, table).Add<BoxCollider>()->SetTrigger(true);
  table.Child("Room").Get<BoxCollider>()->SetSize({9, 9});
  // The mass stays 1 until SetMass(0) asks for the automatic one. Each leg then counts 0.5 * 2 =
  // 1, and the trigger nothing. Doubling the scale makes the area four times as large, and without
  // one leg half of that is left. No frame runs in between, so each change must show at once.
  EXPECT_EQ(body->Mass(), 1);
  body->SetMass(0);
  EXPECT_NEAR(body->Mass(), 2, 0.01f);
  table.SetScale(2);
  EXPECT_NEAR(body->Mass(), 8, 0.01f);
  table.Child("Leg").Destroy();
  EXPECT_NEAR(body->Mass(), 4, 0.01f);
}

TEST_F(Bodies, BodiesFallWhenTheFloorMovesOrBecomesATrigger) {
  Node floor = Wall({0, -2}, {6, 1});
  Ref<Body> ball = Ball({0, 0});
  Wait(2s);
  // The floor's upper edge is at -1.5, and the ball's radius is 0.5.
  EXPECT_NEAR(ball.Position().y, -1, 0.02f);
  EXPECT_TRUE(ball->IsAtRest());
  // The ball is at rest here, so a change of the floor has to set it moving again; the same holds
  // for the trigger below.
  floor.SetPosition({.y = -3});  // the floor moves down, and the ball follows
  Wait(2s);
  EXPECT_NEAR(ball.Position().y, -2, 0.02f);
  floor.Get<BoxCollider>()->SetTrigger(true);
  Wait(0.5s);
  EXPECT_LT(ball.Position().y, -3);
}

// At a speed of 90, the ball moves 1.8 in a step of 0.02 s, many times the wall's thickness.
// Comparing positions only at the ends of steps would miss the wall. This is tried for a fixed
// wall and for one with a body of its own.
TEST_F(Bodies, FastBodiesDoNotTunnelThroughWalls) {
  for (bool isLoose : {false, true}) {
    SCOPED_TRACE(isLoose);
    Begin();
    Node wall = Wall({5, 0}, {0.1f, 3});
    if (isLoose) wall.Add<Body>()->SetGravityScale(0), wall.Get<Body>()->SetMass(1000);
    Ref<Body> ball = Ball({}, 0.1f);
    ball->SetGravityScale(0);
    ball->SetVelocity({90, 0});
    Wait(0.5s);
    // Compared with the wall's present place, as the loose wall may have been pushed.
    EXPECT_LT(ball.Position().x, wall.Position().x);
  }
}

// ---- Dragged by a finger

TEST_F(Bodies, DraggedBodiesPushOthersButStopAtWalls) {
  Wall({4, 0}, {1, 10});
  Ref<Body> held = Ball({-3, 0}), other = Ball({1, 0});
  other->SetGravityScale(0);
  held->DragTo({-2, 1});
  Frames(2);
  ExpectNear(held.Position(), {-2, 1}, 0.005f);
  for (int i = 0; i < 60; i++) {
    // The target lies behind the wall and is set anew in each frame, as a finger would do. The
    // wall's edge is at 3.5, so a ball of radius 0.5 can get to 3.0; the limit of 3.1 leaves some
    // tolerance.
    held->DragTo({8, 0}, 20);
    Frames(1);
  }
  EXPECT_LT(held.Position().x, 3.1f);
  EXPECT_LT(other.Position().x, 3.1f);
  ExpectNear(held->Velocity(), {}, 0.5f);  // doesn't keep the speed of the drag
  Wait(0.5s);
  // Gravity takes over again once the calls of DragTo have ended.
  EXPECT_LT(held.Position().y, -0.5f);
}

TEST_F(Bodies, DraggingAgainstASlopeDoesNotThrowTheBody) {
  Wall({2, 0}, {1, 20}).SetAngles({.z = -45});
  Ref<Body> held = Ball({0, 0});
  for (int i = 0; i < 8; i++) {
    held->DragTo({8, 0}, 30);
    Frames(1);
  }
  float height = held.Position().y;
  EXPECT_GT(height, 0.5f);  // the ball has slid up the slope
  Wait(0.2s);
  // If the ball kept the speed of the drag, it would still be rising after this short time.
  EXPECT_LT(held.Position().y, height);
}

TEST_F(Bodies, KinematicBodiesMoveWithTheirParent) {
  Ref<Body> hand = Box({0, 0}), held = AddNode("Held", {1, 0}, hand).Add<Body>();
  for (Ref<Body> body : {hand, held}) body->SetType(BodyType::Kinematic);
  held->SetVelocity({3, 0});  // an old velocity, which must be ignored
  hand->SetVelocity({0, 2});
  Wait(1s);
  // The child moves up by the parent's 2 and keeps its distance of 1. Its own speed would have
  // taken it to x = 4.
  ExpectNear(held.Position(), {1, 2}, 0.15f);
}

TEST_F(Bodies, KeepWithinHoldsBodiesInsideARectangle) {
  struct {
    Vec from, speed, end;
  } cases[] = {{{0, 0}, {90, 0}, {3, -5}},
               {{0, 0}, {-90, 90}, {-3, -5}},
               {{0, 9}, {0, 0}, {0, -5}},    // falls into the area from above
               {{7, 0}, {90, 0}, {7, -5}}};  // stays outside the area
  for (auto [from, speed, end] : cases) {
    Begin();
    Ref<Body> ball = Ball(from);
    // The area goes from -3 to 3 and from -5 to 5. It limits the ball's centre, not its edge, so a
    // ball that has fallen ends at exactly -5.
    ball->KeepWithin(Rect{-3, -5, 6, 10});
    ball->SetVelocity(speed);
    Wait(3s);
    ExpectNear(ball.Position(), end, 0.01f);
    // Without an enabled collider the area no longer holds the ball. It falls about 4.9 further in
    // a second, to nearly -10.
    ball.Get<Collider>()->SetEnabled(false);
    Wait(1s);
    EXPECT_LT(ball.Position().y, -9);
  }
}

// ---- Contacts

struct ImpactRecorder : Component {
  // "+" and a name for each contact that begins, "-" and a name for each that ends, in the order
  // of the calls.
  std::string heard;
  std::vector<Impact> impacts;
  Vec speed;
  std::function<void()> then = [] {};

  void WhenMet(Ref<Collider> other) override {
    heard += "+" + other.Name();
    Ref<Body> body = object.Get<Body>();
    impacts = body->ImpactsWith(other);
    speed = body->Velocity();
    // Comes last because the callback may destroy this node; no member is used afterwards.
    then();
  }
  void WhenParted(Ref<Collider> other) override { heard += "-" + other.Name(); }
};

TEST_F(Bodies, ContactsShorterThanAPhysicsStepAreReported) {
  Wall({0, -3}, {9, 1}).SetName("Floor");
  Ref<Body> ball = Ball({});
  ball.Get<CircleCollider>()->SetBounce(1);
  Ref<ImpactRecorder> recorders = ball.Add<ImpactRecorder>();
  ASSERT_TRUE(Soon([&] { return !recorders->heard.empty(); }));
  ASSERT_EQ(recorders->impacts.size(), 1);
  // The normal points from the floor to the ball. The ball falls 2 units before it touches, hence
  // the speed of sqrt(2 * 9.81 * 2), about 6.3. It is positive, so it is the floor's speed as seen
  // from the ball. The floor has no body, and its mass is given as 0.
  ExpectNear(recorders->impacts[0].normal, {0, 1});
  ExpectNear(recorders->impacts[0].velocity, {0, std::sqrt(2 * 9.81f * 2)}, 0.2f);
  EXPECT_EQ(recorders->impacts[0].mass, 0);
  EXPECT_GT(recorders->speed.y, 5);  // velocity after the bounce
  Wait(10s);
  EXPECT_TRUE(recorders->heard.starts_with("+Floor-Floor+Floor-Floor"));
  float highest = -9;
  // Two seconds are longer than one bounce, which takes about 1.3 s, so the highest point is among
  // these frames. A ball with a bounce of 1 should still come back to nearly its first height.
  for (int i = 0; i < 120; i++) Frames(1), highest = std::max(highest, ball.Position().y);
  EXPECT_NEAR(highest, 0, 0.3f);
}

TEST_F(Bodies, BodiesMayBeCreatedAndDestroyedInWhenMet) {
  Wall({0, -3}, {9, 1});
  Ref<Body> ball = Ball({});
  Ref<ImpactRecorder> recorders = ball.Add<ImpactRecorder>();
  Ref<Body> made;
  // `ball` is captured as a copy and `made` by reference, so that the test can look at the new
  // ball afterwards.
  recorders->then = [&, ball] {
    made = Ball({2, 0});
    ball.Destroy();
  };
  Wait(3s);
  EXPECT_FALSE(ball);
  EXPECT_TRUE(made->IsAtRest());
}

TEST_F(Bodies, DestroyedBodiesReportNoImpacts) {
  Ref<Collider> floor = Wall({0, -3}, {30, 1}).Get<Collider>();
  // This ball starts so high that it is still in the air after 60 frames. It has no impacts of its
  // own, so any that it reports would belong to one of the destroyed balls.
  Ref<Body> asked = Ball({0, 9});
  std::vector<Ref<ImpactRecorder>> recorders;
  for (int i = 0; i < 12; i++) {
    // Each ball starts a little higher than the one before, so they land and are destroyed at
    // different times.
    Ref<Body> ball = Ball({float(i) - 13, 0.1f * float(i)});
    recorders.push_back(ball.Add<ImpactRecorder>());
    recorders.back()->then = [ball] { ball.Destroy(); };
  }
  for (int i = 0; i < 60; i++) {
    Frames(1);
    EXPECT_TRUE(asked->ImpactsWith(floor).empty());
  }
  // All balls land within the second, and each recorder is gone together with its ball.
  EXPECT_TRUE(std::ranges::none_of(recorders, [](const Ref<ImpactRecorder>& recorder) { return bool(recorder); }));
}

TEST_F(Bodies, IgnoredLayersDoNotCollide) {
  Wall({0, -3}, {9, 1}).SetObjectLayer("1");
  Ref<Body> same = Ball({-2, 0}), other = Ball({2, 0});
  same.SetObjectLayer("1");
  other.SetObjectLayer("2");
  IgnoreCollisions("1", "2");
  Wait(2s);
  EXPECT_NEAR(same.Position().y, -2, 0.02f);
  EXPECT_LT(other.Position().y, -4);
  // The contact with the floor already exists, so the new layer must end it and not just prevent
  // new ones.
  same.SetObjectLayer("2");  // changes its layer while it lies on the floor
  Wait(1s);
  EXPECT_LT(same.Position().y, -4);
  // The rule isn't part of the level, so it is taken back for the tests that follow.
  IgnoreCollisions("1", "2", false);
}

// ---- Hinges

TEST_F(Bodies, AClawClosesOnABallAndLiftsIt) {
  Wall({0, -4}, {12, 1});
  Ref<Body> ball = Ball({0, -2.95f}, 0.55f);
  Ref<Body> head = Box({0, 0.3f}, {1, 0.4f});
  head->SetType(BodyType::Kinematic);
  std::vector<Ref<Hinge>> hinges;
  for (float side : {-1.f, 1.f}) {
    Node finger = AddNode("Finger", {side * 0.5f, 0});
    // `side` mirrors the outline for the other finger. The finger bulges outwards and its tip
    // bends back below the ball, so the closed claw carries the ball from underneath.
    finger.Add<PolygonCollider>()->SetCorners({{0, 0.1f},
                                               {side * 0.9f, -1},
                                               {side * 0.8f, -1.8f},
                                               {-side * 0.1f, -2.4f},
                                               {side * 0.5f, -1.7f},
                                               {side * 0.6f, -1.1f},
                                               {-side * 0.2f, 0}});
    finger.Get<PolygonCollider>()->SetFriction(1);
    finger.Add<Body>();
    // The pin sits at the finger's origin, near its upper end, so the finger swings from there
    // below the head.
    hinges.push_back(finger.Create("Pin").Add<Hinge>());
    hinges.back()->Connect(head);
    // Each finger may turn 35 degrees outwards and 20 inwards. Outwards is a negative angle for
    // the left finger and a positive one for the right, so both limits and motors change sign with
    // the side.
    hinges.back()->SetLimits(side < 0 ? -35 : -20, side < 0 ? 20 : 35);
    hinges.back()->SetMotor(side * 100, 60);  // opens the claw
  }
  Wait(0.5s);
  EXPECT_NEAR(hinges[1].Angles().z, 35, 2);
  head->SetVelocity({0, -2});
  Wait(0.75s);
  head->SetVelocity({0, 0});
  // The motors now turn inwards and keep running during the lift, which holds the ball. The head
  // rises by 2 * 2 = 4, enough to bring the ball from -2.95 to above 0.
  for (int i : {0, 1}) hinges[i]->SetMotor(i ? -100 : 100, 60);
  Wait(1s);
  head->SetVelocity({0, 2});
  Wait(2s);
  head->SetVelocity({0, 0});
  Wait(1s);
  EXPECT_GT(ball.Position().y, 0);
  EXPECT_NEAR(ball.Position().x, 0, 0.3f);
  for (int i : {0, 1}) hinges[i]->SetMotor(i ? 100 : -100, 60);
  Wait(2s);
  EXPECT_LT(ball.Position().y, -2.5f);  // the claw has released the ball
}

TEST_F(Bodies, HingesHoldUntilTheyAreTakenAway) {
  Node screws = AddNode("Screws", {});
  Ref<Body> bar = Box({2, 0}, {4, 0.5f});
  // The screws have no body, so the hinges pin the bar to fixed points of the level.
  Ref<Hinge> left = AddNode("Left", {0.5f, 0}, screws).Add<Hinge>();
  Ref<Hinge> right = AddNode("Right", {3.5f, 0}, screws).Add<Hinge>();
  left->Connect(bar);
  right->Connect(bar);
  Wait(1s);
  ExpectNear(bar.Position(), {2, 0});
  EXPECT_EQ(right->ConnectedBody(), bar);
  // The anchor is given in the bar's own coordinates: the screw at 3.5 minus the bar's centre at
  // 2.
  ExpectNear(right->ConnectedAnchor(), {1.5f, 0});
  right.Remove();
  Wait(1s);
  EXPECT_LT(bar.Position().y, -0.5f);
  EXPECT_NEAR(Length(bar.Position() - left.Position()), 1.5f, 0.02f);  // the bar swings on the remaining hinge
  bar.Destroy();
  // The hinge outlives the bar, and must then report that it holds no body.
  EXPECT_FALSE(left->ConnectedBody());
}

TEST_F(Bodies, HingesKeepTheirAngleAfterFullTurnsAndSetAngles) {
  Ref<Body> ring = Ball({0, 0}, 0.3f), charm = Ball({0, 0}, 0.6f);
  Ref<Hinge> hinge = charm.Add<Hinge>();
  hinge->Connect(ring);
  hinge->SetLimits(-45, 45);
  // Both turn by more than a full turn in a second, but together. The limits apply to the angle
  // between them, so they mustn't slow the pair down.
  for (Ref<Body> body : {ring, charm}) body->SetGravityScale(0), body->SetSpin(400);
  Wait(1s);
  for (Ref<Body> body : {ring, charm}) body->SetSpin(0);
  // Turns the ring by 10 degrees and brings the angle into the range from -180 to 180, which may
  // also take off a full turn. The hinge must still see a difference of 10, within its limits, and
  // not turn the charm to make up for 360 degrees.
  ring.SetAngles({.z = std::remainder(ring.Angles().z + 10, 360.f)});
  Wait(0.5s);
  // The remainder makes angles on both sides of 180 comparable: 175 and -175 are 10 apart, not
  // 350.
  EXPECT_NEAR(std::abs(std::remainder(ring.Angles().z - charm.Angles().z, 360)), 10, 1);
}

// ---- Shapes

TEST(Convex, PiecesCoverTheOutline) {
  std::vector<Vec> star, disc;
  for (int i = 0; i < 30; i++) {
    Vec way(std::cos(float(i) * 0.2094f), std::sin(float(i) * 0.2094f));
    // Every second corner is pulled in to a third of the radius, which gives 15 points with
    // hollows between them.
    star.push_back(way * (i % 2 ? 1.f : 3.f));
    disc.push_back(way);
  }
  std::vector<Vec> cup{{-2, 3}, {-2, -3}, {2, -3}, {2, 3}, {1.8f, 3}, {1.8f, -2.8f}, {-1.8f, -2.8f}, {-1.8f, 3}};
  std::vector<Vec> clockwise{{0, 0}, {0, 1}, {1, 1}, {1, 0}}, line{{0, 0}, {1, 0}, {2, 0}};
  for (const auto& outline : {star, disc, cup, clockwise, line}) {
    float area = 0;
    auto pieces = inside::ConvexPieces(outline, 8);
    for (const auto& piece : pieces) {
      EXPECT_LE(piece.size(), 8);
      // Pieces that overlap would make the sum too large, and missing ones too small. AreaOf is
      // negative for one direction of the corners, so the outline's area is compared without its
      // sign. The line has no area at all.
      area += inside::AreaOf(piece);
    }
    EXPECT_NEAR(area, std::abs(inside::AreaOf(outline)), 0.001f);
    // Keeps the outline from being cut into needlessly many pieces: at most 17 for the 30 corners
    // of the star.
    EXPECT_LE(pieces.size(), outline.size() / 2 + 2);
  }
}

// ---- Rendering

TEST_F(Bodies, DrawnPositionsAreInterpolatedBetweenSteps) {
  Ref<Body> body = Box({});
  body->SetGravityScale(0);
  body->SetVelocity({6, 0});
  Frames(10);
  std::vector<float> seen;
  for (int i = 0; i < 12; i++) {
    Frames(1);
    Vec place = body.Position();
    {
      // Positions are read as they are drawn only while `shown` exists. The block ends it, and the
      // check below makes sure that the body is back at its simulated place.
      inside::DrawnBetweenSteps shown;
      seen.push_back(body.Position().x);
    }
    EXPECT_EQ(body.Position(), place);
  }
  // A speed of 6 is 0.1 per frame at 60 frames a second. Steps of 0.02 s move the body by 0.12 at
  // a time, so positions that weren't interpolated would advance unevenly.
  for (size_t i = 1; i < seen.size(); i++) EXPECT_NEAR(seen[i] - seen[i - 1], 0.1f, 0.001f);
}

}  // namespace
