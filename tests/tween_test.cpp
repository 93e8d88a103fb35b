// Tweens, messages between components, arguments of screens, and geometry.
#include <gtest/gtest.h>

#include "engine/camera.h"
#include "engine/geometry.h"
#include "engine/inside.h"
#include "engine/log.h"
#include "engine/messages.h"
#include "engine/node.h"
#include "engine/run/frames_test.h"
#include "engine/time.h"
#include "engine/tween.h"
#include "engine/ui.h"

using namespace engine;

namespace {

// Records its callbacks. Its coroutines wait for the tweens of a test.
struct Player : Component {
  std::vector<std::string> heard;
  void Hear(std::string what) { heard.push_back(std::move(what)); }
  Callback<> Says(std::string what) {
    // The callback names this component as its owner, and "what" is copied into the lambda because
    // it may be called long after Says has returned.
    return {this, [this, what] { Hear(what); }};
  }
  void TellAfter(Tween tween, std::string what) { Run(Await(tween, what)); }
  // Both parameters are taken by value: a coroutine keeps copies of them while it is suspended,
  // whereas references could dangle once TellAfter has returned.
  Sequence Await(Tween tween, std::string what) {
    co_await tween;
    Hear(what);
  }
};

// Gives each test a small scene and a running clock, and counts logged errors. A test that
// provokes errors must take them out of the count with std::exchange(errors, 0), or TearDown fails
// it.
class TweenTest : public testing::Test {
 protected:
  void SetUp() override {
    SetClockRunning(true);
    ListenToLog([this](LogLevel level, const std::string&) {
      errors += level == LogLevel::Error;
      return false;
    });
    NextFrameOfGame();
  }
  void TearDown() override {
    // The log is still being counted while the world is destroyed and one more frame runs, so
    // errors during the cleanup also fail the test.
    world.Destroy();
    NextFrameOfGame();
    // The listener captures the fixture, so it must be gone before the fixture is.
    ListenToLog(nullptr);
    EXPECT_EQ(errors, 0);
  }

  // The order of these members matters: the nodes and the player are created in the world, so it
  // must be initialized first.
  Node world = Scene().Create("World"), node = world.Create("Thing"), other = world.Create("Other");
  Ref<Player> player = world.Create("Player").Add<Player>();
  Player* owner = player.operator->();
  int errors = 0;
};

// ---- Timing

TEST_F(TweenTest, LastsWholeFramesAndEndsExactlyAtItsTarget) {
  // Durations are rounded up to whole frames of 1/60 s: 0.11 s is 6.6 frames and takes 7, and even
  // 0 s takes one.
  struct {
    Seconds time;
    int frames;
  } cases[] = {{0s, 1}, {0.005s, 1}, {0.1s, 6}, {0.11s, 7}, {0.3s, 18}, {2s, 120}};
  for (auto [time, frames] : cases) {
    node.SetPosition({0, 0});
    Tween move = node.MoveTo({.x = 0.7}, time);
    // For the shortest times this runs no frame at all, which checks that a new tween counts as
    // running before its first step.
    Frames(frames - 1);
    EXPECT_TRUE(move.IsRunning()) << time.count();
    Frames(1);
    EXPECT_FALSE(move.IsRunning()) << time.count();
    EXPECT_EQ(node.Position(), Vec(0.7f, 0));
  }
}

// The delay takes 6 frames, so the node is moved to x = 2 while the tween still waits. After 9
// frames the tween is 3 of 6 frames into its way from 2 to 4, at x = 3.
TEST_F(TweenTest, StartsFromTheValueAtItsFirstStep) {
  node.MoveTo({.x = 4}, 0.1s, Ease::Linear).Delay(0.1s);
  Frames(5);
  node.SetPosition({2, 7});
  Frames(4);
  EXPECT_FLOAT_EQ(node.Position().x, 3);
  EXPECT_EQ(node.Position().y, 7) << "an axis without a target must stay unchanged";
}

TEST_F(TweenTest, SequentialTweensTakeTheSumOfTheirFrames) {
  struct Walker : Player {
    // Qualified because a class inside a test body also looks up names in the test's class, and
    // testing::Test has a private Run of its own.
    void Begin(Node node) { engine::Run(Walk(node)); }
    Sequence Walk(Node node) {
      for (int i = 1; i <= 3; i++) co_await node.MoveTo({float(i), 0}, 0.11s);
      Hear("there");
    }
  };
  Ref<Walker> walker = world.Create("Walker").Add<Walker>();
  walker->Begin(node);
  Frames(20);
  EXPECT_TRUE(walker->heard.empty());
  Frames(1);
  EXPECT_EQ(walker->heard, std::vector<std::string>{"there"});
}

// One pass takes 6 frames. The number given to ThereAndBack counts single passes, so 3 means
// there, back and there again. At the end of a pass the end value itself is shown, and the delay
// comes only before the first pass.
TEST_F(TweenTest, RepeatRestartsAndThereAndBackReverses) {
  struct {
    Tween (*option)(Tween);
    float after[5];
  } cases[] = {
      // values after 3, 6, 9, 12 and 15 frames
      {[](Tween t) { return t; }, {0.5, 1, 1, 1, 1}},
      {[](Tween t) { return t.Repeat(2); }, {0.5, 1, 0.5, 1, 1}},
      {[](Tween t) { return t.Repeat(Looping); }, {0.5, 1, 0.5, 1, 0.5}},
      {[](Tween t) { return t.ThereAndBack(); }, {0.5, 1, 0.5, 0, 0}},
      {[](Tween t) { return t.ThereAndBack(3); }, {0.5, 1, 0.5, 0, 0.5}},
      {[](Tween t) { return t.ThereAndBack(Looping).Delay(0.05s); }, {0, 0.5, 1, 0.5, 0}},
  };
  for (auto& [option, after] : cases) {
    node.SetScale({1, 1, 0});
    Tween tween = option(node.ScaleTo({.z = 1}, 0.1s, Ease::Linear));
    for (float expected : after) {
      Frames(3);
      EXPECT_NEAR(node.Scale().z, expected, 1e-6) << &expected - after << " of case " << &option - &cases[0].option;
    }
    // The looping cases would otherwise go on changing the scale during the next case.
    tween.Stop();
  }
}

// The paused frames must not count for the ordinary tween: it still needs its full 6 frames after
// the clock is started again.
TEST_F(TweenTest, RealTimeTweensRunWhileTheGameIsPaused) {
  node.MoveTo({.x = 1}, 0.1s);
  other.MoveTo({.x = 1}, 0.1s).InRealTime();
  SetClockRunning(false);
  Frames(20);
  EXPECT_EQ(node.Position().x, 0);
  EXPECT_EQ(other.Position().x, 1);
  SetClockRunning(true);
  Frames(6);
  EXPECT_EQ(node.Position().x, 1);
}

// ---- Changed values

TEST_F(TweenTest, RotatesTheShortestWayByDefault) {
  // From 350 to 10 the short way is 20 degrees up, passing 0 at half time. With FullTurn it is 340
  // degrees down, passing 180. Relative adds 360 to 30, which is 210 at half time and 30 again at
  // the end.
  struct {
    float from, to;
    Tween (*option)(Tween);
    float half, end;
  } cases[] = {
      {350, 10, [](Tween t) { return t; }, 0, 10},          {350, 10, [](Tween t) { return t.FullTurn(); }, 180, 10},
      {0, 720, [](Tween t) { return t.FullTurn(); }, 0, 0}, {30, 360, [](Tween t) { return t.Relative(); }, 210, 30},
      {10, -60, [](Tween t) { return t; }, 335, 300},
  };
  for (auto& [from, to, option, half, end] : cases) {
    for (bool isLocal : {true, false}) {
      node.SetAngles({0, 0, from});
      option((node.*(isLocal ? &Node::LocalRotateTo : &Node::RotateTo))({.z = to}, 0.2s, Ease::Linear));
      Frames(6);
      // The remainder brings the difference into -180 to 180, so that 360 and 0, or -25 and 335,
      // count as the same angle.
      EXPECT_NEAR(std::remainder(node.Angles().z - half, 360), 0, 1e-3) << from << " to " << to;
      Frames(6);
      EXPECT_NEAR(std::remainder(node.Angles().z - end, 360), 0, 1e-3) << from << " to " << to;
    }
  }
}

TEST_F(TweenTest, RotatesPast90DegreesUnderARotatedParent) {
  world.SetAngles({0, 0, 30});
  node.SetAngles({0, 0, 0});
  node.RotateTo({.x = 170}, 0.5s);
  Frames(30);
  // The angles are not compared one by one, because the same rotation can also be written in other
  // ways, such as {10, 180, 180}.
  EXPECT_LT(AngleBetween(node.Angles(), {170, 0, 0}), 0.1);
}

// The path is 3 + 4 = 7 units long and takes 42 frames, or 6 frames a unit. It reaches the corner
// after 18 frames, and 12 more lead 2 units up.
TEST_F(TweenTest, MovesThroughPointsAtConstantSpeed) {
  node.MoveTo({3, 4}, 0.7s, Ease::Linear).StraightThrough({{3, 0}});
  Frames(18);
  EXPECT_NEAR(node.Position().x, 3, 1e-5);
  EXPECT_NEAR(node.Position().y, 0, 1e-5);
  Frames(12);
  EXPECT_NEAR(node.Position().y, 2, 1e-5);
  Frames(12);
  EXPECT_EQ(node.Position(), Vec(3, 4));

  node.SetPosition({-1, 0});
  node.MoveTo({1, 0}, 1s, Ease::Linear).CurvedThrough({{0, 1}});
  Frames(30);
  EXPECT_LT(Length(node.Position() - Vec(0, 1)), 0.01);
  node.StopTweens();
}

// The way is 5 units long, which at 10 units a second takes 0.5 s or 30 frames. The 0 s given to
// the move has no effect.
TEST_F(TweenTest, AtSpeedReplacesTheDuration) {
  Tween move = node.LocalMoveTo({3, 4}, 0s).AtSpeed(10);
  Frames(29);
  EXPECT_TRUE(move.IsRunning());
  Frames(1);
  EXPECT_FALSE(move.IsRunning());
}

TEST_F(TweenTest, ChangesIntegersAndColours) {
  std::vector<int> shown;
  Color color;
  Change(owner, 10, 13, 0.1s, [&](int n) { shown.push_back(n); }).Eased(Ease::Linear);
  Change(owner, Color("#000"), Color("#FFF"), 0.1s, [&](Color c) { color = c; }).Eased(Ease::Linear);
  Frames(3);
  EXPECT_FLOAT_EQ(color.g, 0.5);
  Frames(10);
  EXPECT_EQ(shown.back(), 13);
  // Six frames share four numbers, so a number may be repeated, but the count must never go back.
  EXPECT_TRUE(std::ranges::is_sorted(shown));
}

// After 5 frames both tweens run and the second decides. It ends after 6 frames, the first after
// 12, so the first has the last word and leaves the node at 5.
TEST_F(TweenTest, LaterOfTwoTweensWinsWhileBothRun) {
  Tween first = node.MoveTo({.x = 5}, 0.2s), second = node.MoveTo({.x = -5}, 0.1s);
  Frames(5);
  EXPECT_LT(node.Position().x, 0);
  Frames(10);
  EXPECT_EQ(node.Position().x, 5);
  EXPECT_FALSE(first.IsRunning() || second.IsRunning());
}

TEST_F(TweenTest, OverlappingShakesEndAtTheStartPosition) {
  // These numbers have no exact binary form, so the exact comparison below would notice rounding
  // errors left by adding and subtracting offsets.
  node.SetPosition({0.1, 0.2, 0.3});
  Vec rest = node.Position();
  Tween first = Shake(node, 0.3, 0.5s), endless = Shake(node, {0.1, 0.2, 0.3}, 0.2s).Repeat(Looping);
  Frames(7);
  EXPECT_NE(node.Position(), rest);
  ShakeAngles(node, 15, 0.3s);
  Shake(node, 0.5, 0.1s, {.fades = false});
  Frames(40);
  // By now 47 frames have passed and the other shakes have ended, so stopping the endless one must
  // bring back the rest position immediately.
  endless.Stop();
  EXPECT_EQ(node.Position(), rest);
  EXPECT_EQ(node.Angles(), Vec());

  Shake(node, 0.2, 0.5s);
  Frames(5);
  node.LocalMoveTo({.x = 2}, 0.2s);  // moves the position to which the shake returns
  Frames(40);
  EXPECT_EQ(node.Position(), Vec(2.0f, rest.y, rest.z));
}

// ---- Timelines

TEST_F(TweenTest, ATimelineKeepsItsOrder) {
  // The first move takes frames 1 to 6 and the joined one runs beside it for 3. The second move
  // ends at frame 12, and the wait at frame 18.
  node.SetPosition({1, 0});
  Timeline show(owner);
  show.Call(player->Says("begin"));
  show.Append(node.MoveTo({.x = 1}, 0.1s).Relative().OnEnd(player->Says("moved")));
  show.Join(node.MoveTo({.y = 5}, 0.05s));
  show.Append(node.MoveTo({.x = 1}, 0.1s).Relative());  // starts where the first move ended
  show.Wait(0.1s).Call(player->Says("end"));
  // CallAt goes by time, not by the order of adding: although added last, "middle" is heard at
  // frame 9, between "moved" and "end".
  show.CallAt(0.15s, player->Says("middle"));
  player->TellAfter(show, "after");
  Frames(6);
  EXPECT_EQ(node.Position(), Vec(2, 5));
  Frames(11);
  EXPECT_EQ(node.Position(), Vec(3, 5));
  EXPECT_EQ(player->heard, (std::vector<std::string>{"begin", "moved", "middle"}));
  Frames(1);
  EXPECT_EQ(player->heard, (std::vector<std::string>{"begin", "moved", "middle", "end", "after"}));
}

// A round takes 18 frames: two moves of x in the inner timeline, then one of y. When it repeats,
// all values go back to those at its start, so at frame 21 y is 0 again and x is 0.5.
TEST_F(TweenTest, TimelinesCanRepeatAndReverse) {
  auto begin = [&] {
    node.SetPosition({0, 0});
    Timeline inner(owner), outer(owner);
    inner.Append(node.MoveTo({.x = 1}, 0.1s, Ease::Linear)).Append(node.MoveTo({.x = 3}, 0.1s, Ease::Linear));
    outer.Append(inner).Append(node.MoveTo({.y = 1}, 0.1s, Ease::Linear));
    return outer;
  };
  Tween again = begin().Repeat(Looping);
  Frames(18);
  EXPECT_EQ(node.Position(), Vec(3, 1));
  Frames(3);
  EXPECT_EQ(node.Position(), Vec(0.5, 0));
  Frames(18);
  EXPECT_EQ(node.Position(), Vec(0.5, 0));
  again.Stop();

  Tween back = begin().ThereAndBack();
  // After 18 frames forward, 6 frames back undo the move of y, and 3 more undo half of the move
  // from 1 to 3, which leaves x at 2.
  Frames(18 + 6 + 3);
  EXPECT_EQ(node.Position(), Vec(2, 0));
  Frames(6);
  EXPECT_EQ(node.Position(), Vec(0.5, 0));
  Frames(3);
  EXPECT_EQ(node.Position(), Vec(0, 0));
  EXPECT_FALSE(back.IsRunning());
}

// The destroyed node takes only its own tween with it. The move of the other node and the call
// must be done by frame 12, the planned length of the timeline.
TEST_F(TweenTest, TimelinesContinueWhenOneOfTheirNodesIsDestroyed) {
  Timeline show(owner);
  show.Append(node.MoveTo({.x = 1}, 0.1s)).Append(other.MoveTo({.x = 1}, 0.1s)).Call(player->Says("end"));
  Frames(3);
  node.Destroy();
  Frames(9);
  EXPECT_EQ(other.Position().x, 1);
  EXPECT_EQ(player->heard.size(), 1);
}

// ---- Control

TEST_F(TweenTest, PausesAndRestarts) {
  Tween move = node.MoveTo({.x = 6}, 0.1s, Ease::Linear).Delay(0.05s);
  Frames(5);
  move.Pause();
  Frames(10);
  EXPECT_FLOAT_EQ(node.Position().x, 2);
  // The time includes the delay: 0.1 s is 0.05 s into the move, half of its way, so x is 3.
  move.PauseAt(0.1s);
  Frames(10);
  EXPECT_FLOAT_EQ(node.Position().x, 3);
  // Restart sets the start value back without waiting for a frame and also ends the pause. The
  // delay then runs again, so the move needs 3 + 6 frames.
  move.Restart();
  EXPECT_EQ(node.Position().x, 0);
  Frames(3);
  EXPECT_EQ(node.Position().x, 0);
  Frames(6);
  EXPECT_EQ(node.Position().x, 6);
  EXPECT_FALSE(move.IsRunning());

  int rounds = 0;
  Timeline again(owner);
  // The timeline is restarted from its own end callback in the first two rounds. Three rounds of 6
  // frames end exactly at frame 18, so a restart costs no extra frame.
  again.Append(other.MoveTo({.x = 1}, 0.1s)).OnEnd({owner, [&] {
                                                      if (++rounds < 3) again.Restart();
                                                    }});
  Frames(17);
  EXPECT_LT(other.Position().x, 1);
  Frames(1);
  EXPECT_EQ(other.Position().x, 1);
  EXPECT_EQ(rounds, 3);
}

TEST_F(TweenTest, CompletesAtOnce) {
  Tween breath = node.ScaleTo(2, 0.1s).ThereAndBack(Looping);
  player->TellAfter(breath, "after");
  Frames(9);
  // An endless tween there and back is completed at its target, even though it was on its way back
  // after 9 frames. The waiting coroutine goes on within this call, without another frame.
  breath.Complete();
  EXPECT_EQ(node.Scale(), Vec(2, 2, 2));
  EXPECT_EQ(player->heard.size(), 1);
  // No frame has run since the move was created, so Complete must also work before the first step.
  node.MoveTo({9, 9}, 0s).AtSpeed(0.1).Complete();
  EXPECT_EQ(node.Position(), Vec(9, 9));

  Timeline show(owner);
  show.Append(node.MoveTo({.x = 1}, 1s)).Append(node.MoveTo({.x = 2}, 1s)).Call(player->Says("end"));
  show.Complete();
  EXPECT_EQ(node.Position().x, 2);
  EXPECT_EQ(player->heard.back(), "end");
}

TEST_F(TweenTest, StopTweensStopsTheTweensOfANode) {
  // EndWith ties the tween to the life of the node, but it still belongs to the other node, so it
  // is neither counted for this node nor stopped by StopTweens.
  Tween move = node.MoveTo({.x = 1}, 0.1s), elsewhere = other.FadeTo(0, 0.1s).EndWith(node);
  Tween counted = Change(owner, 0, 1, 0.1s, [](int) {}).OwnedBy(node);
  EXPECT_EQ(Tween::Changing(node).size(), 2);
  // A coroutine that waits for a stopped tween is not resumed, unlike after Complete.
  player->TellAfter(move, "never");
  node.StopTweens();
  EXPECT_TRUE(elsewhere.IsRunning());
  Frames(10);
  EXPECT_EQ(node.Position().x, 0);
  EXPECT_TRUE(player->heard.empty());
  EXPECT_FALSE(counted.IsRunning());
}

// ---- Owners and callbacks

TEST_F(TweenTest, TweensOfNodesCannotChangeTheirOwner) {
  // Each refused change of owner logs one error, and the tween itself goes on as if it had not
  // been asked.
  node.MoveTo({.x = 1}, 0.1s).OwnedBy(other);
  node.ColorTo({1, 0, 0}, 0.1s).OwnedBy(other);
  EXPECT_EQ(std::exchange(errors, 0), 2);
  Frames(10);
  EXPECT_EQ(node.Position().x, 1);
  EXPECT_EQ(other.Position().x, 0);
}

// All three tweens end in the same frame, and the first callback destroys the node that the others
// still animate. Only one "gone" may be heard.
TEST_F(TweenTest, CallbacksMayDestroyTheAnimatedNode) {
  Tween moves[3];
  for (Tween& move : moves) {
    move = node.MoveTo({.x = 1}, 0.1s);
    move.OnEnd({owner, [this] {
                  if (node) node.Destroy();
                  player->Hear("gone");
                }});
  }
  Frames(10);
  EXPECT_EQ(player->heard.size(), 1) << "the other tweens must end with the node";
  for (const Tween& move : moves) EXPECT_FALSE(move.IsRunning());
}

// One tween completes itself in the middle of its step, long before its 60 frames are over. The
// other restarts at frames 6, 12 and 18, so after 21 frames it is halfway again.
TEST_F(TweenTest, CallbacksMayControlTheirOwnTween) {
  Tween skipped = node.MoveTo({.x = 1}, 1s);
  skipped.OnStep({owner, [&] {
                    if (node.Position().x > 0.5) skipped.Complete();
                  }});
  Tween again = other.MoveTo({.x = 1}, 0.1s, Ease::Linear);
  again.OnStep({owner, [&] {
                  if (other.Position().x == 1) again.Restart();
                }});
  Frames(21);
  EXPECT_EQ(node.Position().x, 1);
  EXPECT_FALSE(skipped.IsRunning());
  EXPECT_FLOAT_EQ(other.Position().x, 0.5);
  again.Stop();
}

TEST_F(TweenTest, CallbacksMayRebuildTheLevel) {
  Node level = world.Create("Level");
  Ref<Player> rules = level.Add<Player>();
  Node piece = level.Create("Piece");
  int resets = 0;
  // The owner is a component of the level that the callback destroys, so the timeline loses its
  // owner, its node and its waiting coroutine in the middle of its own step.
  Timeline show(rules.operator->());
  show.Append(piece.MoveTo({.x = 1}, 0.1s).OnStep({owner, [&] {
                                                     if (piece.Position().x < 1) return;
                                                     resets++;
                                                     level.Destroy();
                                                     level = world.Create("Level");
                                                     // Begun during frame 6, this move takes 6 frames
                                                     // after that one: it is still on its way at frame 11
                                                     // and arrives at frame 12.
                                                     level.MoveTo({.x = 3}, 0.1s);
                                                   }}));
  rules->TellAfter(show, "never");
  Frames(6);
  EXPECT_EQ(resets, 1);
  Frames(5);
  EXPECT_LT(level.Position().x, 3);
  Frames(1);
  EXPECT_EQ(level.Position().x, 3) << "a tween that starts during a tween's step counts from this frame";
  EXPECT_FALSE(show.IsRunning());
}

// When the owner is removed, the function is no longer called, not even once with the end value.
TEST_F(TweenTest, EndsSilentlyWithItsOwner) {
  int steps = 0;
  Ref<Player> part = node.Add<Player>();
  Tween change = Change(part.operator->(), 0.0f, 1.0f, 1s, [&](float) { steps++; });
  Frames(2);
  part.Remove();
  int before = steps;
  Frames(2);
  EXPECT_EQ(steps, before);
  EXPECT_FALSE(change.IsRunning());
}

TEST_F(TweenTest, ACameraZooms) {
  Ref<Camera> camera = world.Create("Camera").Add<Camera>();
  camera->SetSize(9);
  camera->SizeTo(5, 0.1s, Ease::Linear);
  Frames(3);
  EXPECT_FLOAT_EQ(camera->Size(), 7);
  Frames(3);
  EXPECT_EQ(camera->Size(), 5);
}

TEST_F(TweenTest, EveryEaseLeadsFromTheStartToTheEnd) {
  // The loop relies on OutBounce being the last ease; one declared after it would not be tested.
  for (int ease = 0; ease <= int(Ease::OutBounce); ease++) {
    node.SetPosition({0, 0});
    node.MoveTo({.x = 1}, 10s, Ease(ease));
    Frames(1);
    EXPECT_NEAR(node.Position().x, 0, 0.06) << ease;
    float last = node.Position().x, farthest = 0;
    // The loop ends after frame 599, just before the tween does. Frame 600 follows the checks, so
    // that no tween runs on into the next ease.
    for (int i = 2; i < 600; i++) {
      Frames(1);
      farthest = std::max(farthest, std::abs(node.Position().x - last));
      last = node.Position().x;
    }
    EXPECT_NEAR(last, 1, 0.06) << ease;
    EXPECT_LT(farthest, 0.06) << ease << " jumps";
    Frames(1);
  }
  node.SetPosition({0, 0});
  // The points give the progress over time. The curve may go beyond the target: halfway through,
  // the node is at 1.5 times its way.
  node.MoveTo({.x = 1}, 1s).Eased({{0, 0}, {0.5, 1.5}, {1, 1}});
  Frames(30);
  EXPECT_FLOAT_EQ(node.Position().x, 1.5);
  node.StopTweens();
}

// ---- Messages

using MessageTest = TweenTest;
enum class Claw { Open, Closed };

// A value of an enum can name a message as well as a text can, and each value is a message of its
// own. NewestFirst calls the later listener first. A message without listeners is no error.
TEST_F(MessageTest, ListenersAreCalledInOrder) {
  Lasting first = Listen<std::string, int>(
      "Coins", {owner, [=, this](std::string s, int n) { owner->Hear(s + std::to_string(n)); }});
  Lasting second = Listen<std::string, int>("Coins", {owner, [=, this](std::string, int) { owner->Hear("second"); }});
  Lasting claw = Listen(Claw::Closed, owner->Says("closed"));
  Send("Coins", "plus ", 3);
  Send("Coins", NewestFirst, "plus ", 4);
  Send(Claw::Open);
  Send(Claw::Closed);
  Send("Nobody listens", Vec(1, 2));
  EXPECT_EQ(owner->heard, (std::vector<std::string>{"plus 3", "second", "second", "plus 4", "closed"}));
}

// The first callback replaces its own listener, stops the next and adds another. Stopped listeners
// are skipped at once, but new ones are called only from the next message on.
TEST_F(MessageTest, ListenersMayBeAddedAndRemovedDuringAMessage) {
  Lasting kept[3];
  kept[0] = Listen("Go", {owner, [&] {
                            owner->Hear("0");
                            kept[0] = Listen("Go", owner->Says("anew"));
                            kept[1].Stop();
                            kept[2] = Listen("Go", owner->Says("late"));
                          }});
  kept[1] = Listen("Go", owner->Says("1"));
  Send("Go");
  EXPECT_EQ(owner->heard, (std::vector<std::string>{"0"}));
  Send("Go");
  EXPECT_EQ(owner->heard, (std::vector<std::string>{"0", "anew", "late"}));
  // The listeners end with their owner, although their handles are still kept.
  player.Destroy();
  Send("Go");
  EXPECT_EQ(owner->heard.size(), 3);
}

// The types must match exactly: an int is not converted to the bool that the listener takes, and
// the mismatch is logged once.
TEST_F(MessageTest, WrongArgumentTypesAreAnError) {
  Lasting kept = Listen<bool>("Banner", {owner, [](bool) {}});
  Send("Banner", 1);
  EXPECT_EQ(std::exchange(errors, 0), 1);
}

// ---- Arguments of screens

using ValuesTest = TweenTest;

TEST_F(ValuesTest, ArgumentsAreReadByIndexAndType) {
  // Some values are read as a related type: the text literal as a std::string and the double as a
  // float.
  ViewArguments values{12, "Alpaca", 0.5, true, node, std::vector<Vec>{{1, 2}}, nullptr};
  EXPECT_EQ(values.Get<int>(0), 12);
  EXPECT_EQ(values.Get<std::string>(1), "Alpaca");
  EXPECT_EQ(values.Get<float>(2), 0.5f);
  EXPECT_TRUE(values.Get<bool>(3));
  EXPECT_EQ(values.Get<Node>(4), node);
  EXPECT_EQ(values.Get<std::vector<Vec>>(5).size(), 1);
  EXPECT_EQ(values.Get<int>(1), 0) << "a value of another type";
  EXPECT_EQ(std::exchange(errors, 0), 1);
  // A null or an index past the end quietly gives the fallback, whereas a value of a wrong type
  // also logs an error.
  EXPECT_EQ(values.Get<int>(6, -1), -1);
  EXPECT_EQ(values.Get<int>(99, -1), -1);
}

TEST_F(ValuesTest, CallbacksAreReadOnlyWithTheirOwnSignature) {
  // Static, so that the lambdas below reach them without a capture.
  static int calls, answers;
  struct Screen : Player {
    void Next() { Hear("next"); }
    void Decide(bool yes) { Hear(yes ? "yes" : "no"); }
    ViewArguments Give() {
      return {{this, &Screen::Next}, {this, &Screen::Decide}, {this, [this] { Hear("lambda"); }}};
    }
  };
  ViewArguments values[] = {{[] { calls++; }, [](bool) { answers++; }}, world.Add<Screen>()->Give()};
  for (const ViewArguments& given : values) {
    for (size_t i = 0; i < 3; i++) {
      given.Get<Callback<>>(i)();
      given.Get<Callback<bool>>(i)(true);
    }
  }
  // Each of the five callbacks is read once with the wrong signature, which logs an error and
  // gives a callback that does nothing when called. The first list has no third value, and reading
  // past its end logs nothing.
  EXPECT_EQ(std::exchange(errors, 0), 5);
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(answers, 1);
  EXPECT_EQ(world.Get<Screen>()->heard, (std::vector<std::string>{"next", "yes", "lambda"}));
}

// ---- Geometry

TEST(Geometry, MeasuresAndBlendsAngles) {
  // The lengths of the vectors do not matter, and counterclockwise is positive.
  EXPECT_FLOAT_EQ(SignedAngle({1, 0}, {0, 2}), 90);
  EXPECT_FLOAT_EQ(SignedAngle({0, 1}, {1, 0}), -90);
  EXPECT_NEAR(AngleBetween({0, 0, 350}, {0, 0, 10}), 20, 1e-2);
  // A difference of 0.01 degrees counts as none.
  EXPECT_EQ(AngleBetween({10, 20, 30}, {10, 20, 30.01}), 0);
  EXPECT_LT(AngleBetween(BlendAngles({0, 0, 350}, {0, 0, 30}, 0.5), {0, 0, 10}), 0.1);
  EXPECT_LT(AngleBetween(BlendAngles({40, 0, 0}, {0, 70, 20}, 1), {0, 70, 20}), 0.1);
}

TEST(Geometry, ComputesDirectionsAndRotations) {
  // An object without rotation looks along +z. Looking along +x takes 90 degrees about y, and
  // looking down takes +90 about x.
  EXPECT_EQ(AnglesToward({0, 0, 1}), Vec());
  EXPECT_LT(AngleBetween(AnglesToward({1, 0, 0}), {0, 90, 0}), 0.1);
  EXPECT_LT(AngleBetween(AnglesToward({0, -1, 0}), {90, 0, 0}), 0.1);
  // Seen from the centre {1, 1} the point lies at {1, 0}. A quarter turn takes it to {0, 1}, which
  // is {1, 2} in the scene.
  EXPECT_LT(Length(TurnedAbout({2, 1, 0}, {1, 1, 0}, {0, 0, 1}, 90) - Vec(1, 2)), 1e-5);
  EXPECT_LT(AngleBetween(TurnedAbout({90, 0, 0}, {0, 1, 0}, 90), {90, 90, 0}), 0.1);
}

// The speed is carried from one call to the next. It must stay within the limit of 6 units a
// second, and no step may increase the distance, which begins at 5.
TEST(Geometry, FollowDoesNotOvershoot) {
  Vec point, speed, target{3, 4};
  float last = 5, fastest = 0;
  for (int i = 0; i < 120; i++) {
    Vec next = SmoothFollow(point, target, speed, 0.2s, Seconds(1 / 60.0f), 6);
    fastest = std::max(fastest, Length(next - point) * 60);
    point = next;
    float left = Length(target - point);
    EXPECT_LE(left, last + 1e-5);
    last = left;
  }
  EXPECT_LT(last, 0.01);
  EXPECT_LE(fastest, 6.01);
}

TEST(Geometry, EvaluatesBezierCurves) {
  // With three points the weights at 0.5 are 1/4, 1/2 and 1/4. With four they are 1/8, 3/8, 3/8
  // and 1/8, so y is 3/8 of 4 twice, or 3.
  EXPECT_EQ(BezierCurve({0, 0}, {1, 2}, {2, 0}, 0.5), Vec(1, 1));
  EXPECT_EQ(BezierCurve({0, 0}, {0, 4}, {4, 4}, {4, 0}, 0.5), Vec(2, 3));
}

}  // namespace
