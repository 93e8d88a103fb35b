/*
 * Runs whole tries of a claw machine in its level, and checks what becomes of the balls, the claw,
 * the album and the win. ClawTest finds the claw and offers helpers that steer and drop it through
 * EventCenter, as the player's controls do. SteerTo, Drop and LeaveOneBall first wait until the
 * claw can grab, so they can follow each other directly. Tests set CatchCount, MustSuccessIndex
 * and isFail beforehand to influence how a try ends.
 */
#include <set>

#include "engine/random.h"
#include "levels/arcade/CatchDoll/claw.h"
#include "levels/toolkit/level_test.h"
#include "play/hand.h"
#include "play/stage.h"

namespace {

using namespace Catch;

TEST(ClawEvents, EventsReachActiveListenersAndWarnIfThereAreNone) {
  int complaints = 0, heard = 0;
  ListenToLog([&](LogLevel level, const std::string&) { return complaints += level == LogLevel::Warning, true; });
  const Callback<int> count = {Scene().Create("Owner").Add<Body>().operator->(), [&](int value) { heard += value; }};
  auto send = [&] { EventCenter::BroadcastEvent(EventType::UpdatePropUI, 1); };
  auto listen = [&] { return EventCenter::AddEventListener<int>(EventType::UpdatePropUI, count); };
  send();
  Lasting first = listen(), second = listen();
  send();
  first.Stop();
  send();
  // The three sends reach no listener, then two, then one: 0 + 2 + 1 = 3. Only the first of them
  // warns.
  EXPECT_EQ(std::pair(heard, complaints), std::pair(3, 1));
  EventCenter::RemoveAll();
  Lasting third = listen();
  // This listener dates from before RemoveAll, so stopping it must not lower the new count.
  // Otherwise the count would fall from 1 to 0, and the next send would warn although third hears
  // it.
  second.Stop();
  send();
  EXPECT_EQ(std::pair(heard, complaints), std::pair(4, 1));
  // The log callback refers to the local complaints, so it must not outlive this test.
  ListenToLog({});
}

struct ClawTest : InLevel {
  Ref<ClawController> claw;
  explicit ClawTest(const std::string& name = "CatchDoll")
      : InLevel(name), claw(level.Child("Claw").Get<ClawController>()) {}

  // A failed assertion leaves only this helper, not the test that called it.
  void WaitForClaw() {
    for (int frames = 0; !claw->CanGrab(); frames++) {
      ASSERT_LT(frames, 900) << "the claw doesn't come back";
      Frames(1);
    }
  }
  std::vector<Node> Balls() const {
    std::vector<Node> balls;
    for (Node ball : level.All<PropBubble>())
      if (ball.IsShown()) balls.push_back(ball);
    return balls;
  }
  // Needs at least one ball, because std::ranges::max has no result for an empty range.
  Node TopBall() const {
    return std::ranges::max(Balls(), {}, [](Node ball) { return ball.Position().y; });
  }
  float ClawX() const { return level.Child("Rope").Position().x; }
  void SteerTo(float x) {
    WaitForClaw();
    const bool isLeft = x < ClawX();
    EventCenter::BroadcastEvent(isLeft ? EventType::MoveLeftBegin : EventType::MoveRightBegin);
    // Ends once the claw has crossed x, or after 300 frames if x lies beyond its reach.
    for (int frames = 0; frames < 300 && (x < ClawX()) == isLeft; frames++) Frames(1);
    EventCenter::BroadcastEvent(isLeft ? EventType::MoveLeftEnd : EventType::MoveRightEnd);
    Frames(20);
  }
  void Drop() {
    WaitForClaw();
    EventCenter::BroadcastEvent(EventType::TryGrab);
    // Works only if the claw is busy as soon as TryGrab is sent; otherwise this returns before the
    // try has begun.
    WaitForClaw();
  }
  void LeaveOneBall() {
    WaitForClaw();
    while (Balls().size() > 1) TopBall().Destroy(), Frames(1);
    TopBall().SetPosition({1, -3.8f});
    // Without speed or spin, the ball stays in place while the claw moves above it.
    TopBall().Get<Body>()->SetVelocity({0, 0});
    TopBall().Get<Body>()->SetSpin(0);
    SteerTo(1);
  }
};

TEST(ClawDolls, DollsInBallsAreUniqueAndBareDollsIncludeAllTypes) {
  // Bare dolls have six kinds, so ten of them are the six in random order and four random repeats.
  const std::vector<int> inBalls = CalculateSpawnType(34, true), bare = CalculateSpawnType(10, false);
  EXPECT_EQ(std::set(inBalls.begin(), inBalls.end()).size(), 34u);
  EXPECT_EQ(std::ranges::min(inBalls), 1);
  EXPECT_EQ(std::ranges::max(inBalls), 34);
  EXPECT_EQ(bare.size(), 10u);
  EXPECT_EQ(std::set(bare.begin(), bare.end()), std::set({51, 52, 53, 54, 55, 56}));
  EXPECT_TRUE(CalculateSpawnType(-1, true).empty());
}

TEST_F(ClawTest, GuaranteedTryAddsDollToAlbum) {
  EXPECT_EQ(Balls().size(), 10u);
  LeaveOneBall();
  // Read before the drop, because the ball is gone once it is caught.
  const std::string doll = TopBall().Name();
  claw->MustSuccessIndex = 1;
  // The guarantee has to outweigh this: CheckIsRelease looks at isSuccess first, and no number
  // from 1 to 100 is below 0.
  claw->isFail = true;
  Drop();
  EXPECT_TRUE(Balls().empty());
  EXPECT_TRUE(UserData::GetDollUnlock(doll));
  EXPECT_EQ(UserData::GetLatestDollName(), doll);
  EXPECT_TRUE(ViewController::FindView("InGameView").Child("Try1/Won").IsShown());
}

TEST_F(ClawTest, FailingClawLiftsBallAndDropsIt) {
  LeaveOneBall();
  claw->MustSuccessIndex = 2;
  claw->isFail = true;
  const float floor = TopBall().Position().y;
  EventCenter::BroadcastEvent(EventType::TryGrab);
  float highest = floor;
  // Drop would hide the way up, so the height is sampled in each frame of the try.
  for (int frames = 0; frames < 900 && !claw->CanGrab(); frames++) {
    Frames(1);
    ASSERT_EQ(Balls().size(), 1u);
    highest = std::max(highest, TopBall().Position().y);
  }
  EXPECT_GT(highest, floor + 0.3f);  // the exact height depends on the size of the ball
  EXPECT_TRUE(ViewController::FindView("InGameView").Child("Try1/Lost").IsShown());
}

TEST_F(ClawTest, DroppedBallsStayInMachineEvenBesideWalls) {
  claw->CatchCount = 99;
  claw->isFail = true;
  for (float x : {-3.f, 3.f, -2.8f, 2.8f, -2.5f, 2.5f, 0.f}) {
    SteerTo(x);
    Drop();
  }
  EXPECT_EQ(Balls().size(), 10u);
}

TEST_F(ClawTest, ClawStopsAtItsLimitAndIgnoresInputWhileBusy) {
  SteerTo(9);
  EXPECT_NEAR(ClawX(), 3, 0.06);
  EventCenter::BroadcastEvent(EventType::TryGrab);
  EventCenter::BroadcastEvent(EventType::TryGrab);
  // No MoveLeftEnd follows, so a claw that obeyed this would end up clearly left of 3.
  EventCenter::BroadcastEvent(EventType::MoveLeftBegin);
  WaitForClaw();
  EXPECT_NEAR(ClawX(), 3, 0.06);
  EXPECT_EQ(claw->CatchCount, 2);
}

TEST_F(ClawTest, ClawReceivesLeverAndButtonEvents) {
  using enum EventType;
  std::string heard;
  // Declared after heard, so the listeners that append to it are gone before it is.
  std::vector<Lasting> listeners;
  for (auto [event, word] : {std::pair(TryGrab, "grab "),
                             {MoveLeftBegin, "left "},
                             {MoveLeftEnd, "-left "},
                             {MoveRightBegin, "right "},
                             {MoveRightEnd, "-right "}})
    listeners.push_back(EventCenter::AddEventListener<>(event, {claw.operator->(), [&, word] { heard += word; }}));
  play::Hand hand([] { Frames(1); });
  auto press = [&](const char* node) {
    hand.Press(play::ScreenRectOf(ViewController::FindView("InGameView").Child(node)).Centre());
    hand.Wait(0.1s);
  };
  press("Left");
  EXPECT_EQ(std::exchange(heard, ""), "left ");
  hand.Lift();
  EXPECT_EQ(std::exchange(heard, ""), "-left ");
  press("Grab");
  hand.Lift();
  EXPECT_EQ(std::exchange(heard, ""), "grab ");
  press("Stick");
  hand.Nudge({60, 0});
  hand.Nudge({-160, 0});
  hand.Lift();
  // Each change of side ends the old direction before it begins the new one, and letting go ends
  // both. The second nudge leads from 60 to -100, across the middle.
  EXPECT_EQ(heard, "-left right -right left -left -right ");
}

TEST_F(ClawTest, ClawFingersCanBeFrozenUntilTryIsOver) {
  WaitForClaw();
  const Ref<Body> finger = level.Child("LeftFinger").Get<Body>();
  for (auto [event, type] :
       {std::pair(EventType::ClawHold, BodyType::Kinematic), {EventType::BackToInitState, BodyType::Dynamic}}) {
    EventCenter::BroadcastEvent(event), Frames(1);
    EXPECT_EQ(finger->Type(), type);
  }
}

TEST_F(ClawTest, BallWedgedBesideClawFallsWhenTryIsOver) {
  LeaveOneBall();
  SteerTo(-2.2f);
  const Node ball = TopBall();
  ball.SetPosition(level.Child("Head").Position() + Vec(-1.6f, 0.3f));
  ball.Get<Body>()->SetVelocity({0, 0});
  Frames(90);
  // A ball that had already fallen by itself would pass the last check without proving anything.
  ASSERT_GT(ball.Position().y, 3) << "the ball should be wedged beside the claw";
  ball.Get<Body>()->SetVelocity({0, 2.4f});  // as if the claw had just brought it up
  // Rest answers by disabling the claw's colliders for 1.2 seconds, which frees the ball.
  EventCenter::BroadcastEvent(EventType::BackToInitState);
  Frames(120);
  EXPECT_LT(ball.Position().y, 0);
}

TEST_F(ClawTest, ThreeEmptyTriesWinOnceTheAlbumIsClosed) {
  for (Node ball : Balls()) ball.Destroy();
  level.Child("Floor").Destroy();  // the claw must also come back if it touches nothing
  Node album = ViewController::ShowView("CatchDollAlbumView");
  for (int i = 0; i < 3; i++) Drop();
  Frames(120);
  // The tries are used up, but the win has to wait while the album is open.
  EXPECT_FALSE(IsWonNow());
  ViewController::CloseView(album);
  Frames(5);
  EXPECT_TRUE(IsWonNow());
}

TEST_F(ClawTest, NoBallIsPressedOutOfTheMachine) {
  size_t caught = 0;
  Lasting counts = EventCenter::AddEventListener(EventType::EffectDestroy, {claw.operator->(), [&] { caught++; }});
  claw->CatchCount = 9;
  for (float x : {-2.9f, 2.9f, -2.f, 0.f, 2.f}) {
    SteerTo(x);
    Drop();
  }
  Frames(60);
  // A ball is either still in the machine or was counted when its stars disappeared, so a lower
  // sum means that one got lost.
  EXPECT_EQ(Balls().size() + caught, 10u);
}

TEST_F(ClawTest, TwoDollsCaughtInOneTryBothReachAlbum) {
  WaitForClaw();
  int arrived = 0;
  claw->isSuccessCallback = {claw.operator->(), [&](bool isCaught) { arrived += isCaught; }};
  const Bubbles two = {Balls()[0].Get<PropBubble>(), Balls()[1].Get<PropBubble>()};
  const std::string first = two[0].Name(), second = two[1].Name();
  // Must come before ClaimGrabProp, which carries no balls itself.
  EventCenter::BroadcastEvent(EventType::GetGrabProp, two);
  EventCenter::BroadcastEvent(EventType::ClaimGrabProp);
  WaitForClaw();
  EXPECT_EQ(arrived, 2);
  EXPECT_TRUE(UserData::GetDollUnlock(first));
  EXPECT_EQ(UserData::GetLatestDollName(), second);
}

struct Beginner : ClawTest, testing::WithParamInterface<const char*> {
  // GetParam is static, so it can already be used while the base class is being constructed.
  Beginner() : ClawTest(GetParam()) {}
};

// The claw takes the top ball of the heap, and misses its centre by up to half a ball.
TEST_P(Beginner, MostlyCatchesBallOnGuaranteedTry) {
  constexpr int tries = 6;
  for (int i = 0; i < tries; i++) {
    // Set anew for each round, so that six drops neither run out of tries nor lose the guarantee.
    claw->CatchCount = 3;
    claw->MustSuccessIndex = 1;
    WaitForClaw();
    SteerTo(std::clamp(TopBall().Position().x + Random::Float(-0.5f, 0.5f), -2.9f, 2.9f));
    Drop();
  }
  // At most 10 - 6 / 2 = 7 balls may be left, so at least three tries must succeed.
  EXPECT_LE(Balls().size(), 10u - tries / 2);
}
INSTANTIATE_TEST_SUITE_P(Claw, Beginner, testing::Values("CatchDoll", "CatchDoll_NoBall"));

}  // namespace
