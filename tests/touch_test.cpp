// Touch input, collider shapes, hit tests and contacts.
#include <gtest/gtest.h>

#include <cmath>

#include "engine/camera.h"
#include "engine/collider.h"
#include "engine/log.h"
#include "engine/objects/object.h"
#include "engine/run/frames_test.h"
#include "engine/touch/fingers.h"

using namespace engine;

namespace {

// Plays scripted finger input and node changes into the engine, and checks what components,
// coroutines, widgets, hit tests and contacts make of them. Presses, moves and lifts are made
// first, and the frames run afterwards deliver them. Small recording components turn the events
// they get into strings, so one comparison covers both their order and their number. The fixture
// holds the level node above the test's nodes, and gathers logged errors, which its destructor
// compares with the expected ones.
Vec OnScreen(Vec world) { return MainCamera()->ToScreen(world); }

// Press and lift both come before the one frame that runs here, so a caller can check the result
// of the tap right after the call.
void TapAt(Vec world) {
  PressFinger(0, OnScreen(world));
  LiftFinger(0);
  NextFrameOfGame();
}

// Records its touch events, and calls `then` for each.
struct Hand : Component {
  // One letter per event in `heard`: d for down, - for an update, u for up. In `gestures`, an
  // update adds S (first swipe), s (still swiping) or -, and a lift adds t for a tap or u for
  // another end.
  std::string heard, gestures;
  // The sum of the movement in all updates. A distance that the component never hears of is
  // missing here, so tests compare it with the full way of the finger.
  Vec way;
  // Does nothing by default, so Hear can call it without a check; calling an empty std::function
  // would throw.
  std::function<void(char)> then = [](char) {};

  void HandleFingerDown(const Finger&) override { Hear('d'); }
  void HandleFingerUpdate(const Finger& finger) override {
    way += finger.delta;
    gestures += finger.isFirstSwipe ? 'S' : finger.isSwiping ? 's' : '-';
    Hear('-');
  }
  void HandleFingerUp(const Finger& finger) override {
    gestures += finger.isTap ? 't' : 'u';
    Hear('u');
  }
  // The letter is stored before the call, and no member is used after it, so `then` may remove the
  // component or its node.
  void Hear(char what) {
    heard += what;
    auto act = then;  // a copy, as the call may destroy this component
    act(what);
  }
};

// Records its contacts, and calls `then` for each new or ended one.
struct Host : Component {
  std::string heard;
  std::function<void(Node)> then = [](Node) {};

  // Adds a sign, the other node's name and a space, such as "+Apple ". As in Hand, the call is
  // made last and through a copy, because it may destroy this component.
  void Hear(std::string what, Node other) {
    heard += what + other.Name() + " ";
    auto act = then;
    act(other);
  }

 private:
  void WhenMet(Ref<Collider> other) override { Hear("+", other); }
  // Adds one dot per report and doesn't call `then`, so the deeds in the tests run only when a
  // contact begins or ends.
  void WhileMet(Ref<Collider>) override { heard += ". "; }
  void WhenParted(Ref<Collider> other) override { Hear("-", other); }
};

// Awaits taps and pinches, and records the results.
struct Waiter : Component {
  std::vector<std::string> got;
  // Starts a coroutine and returns at once. Several can wait side by side, and all of them append
  // to the same `got`.
  void WaitForTaps(Node within) { Run(Taps(within)); }
  void WaitForAPinch() { Run(Pinch()); }

 private:
  // Waits anew after each tap, so one call to WaitForTaps records any number of taps. A tap that
  // hits nothing is stored as an empty name.
  Sequence Taps(Node within) {
    for (;;) {
      Node tapped = co_await Tapped(within);
      got.push_back(tapped.Name());
    }
  }
  // Ends after the first pinch, unlike Taps.
  Sequence Pinch() {
    co_await Pinched();
    got.push_back("pinched");
  }
};

// The members are initialised before the constructor's body runs, so `level` and `errors` exist
// when the listener is set and the waiter is created.
struct Touches : testing::Test {
  Touches() {
    // The listener writes to a member through `this`, so the destructor has to take it off before
    // the fixture is gone.
    ListenToLog([this](LogLevel level, const std::string& text) {
      if (level == LogLevel::Error) errors.push_back(text);
      return false;
    });
    waiter = level.Create("Waiter").Add<Waiter>();
  }
  // The order matters: fingers are lifted and the level destroyed first, then two frames run while
  // the listener still collects, so errors during the clean-up count too.
  ~Touches() override {
    LiftAllFingers();
    level.Destroy();
    Frames(2);
    ListenToLog(nullptr);
    // Makes each test fail on an error it didn't announce in `expectedErrors`, even if its own
    // checks pass.
    EXPECT_EQ(errors, expectedErrors);
  }

  // A node with an image of this size in world units, centred on its position
  Node AddNode(const char* name, Vec size = {2, 2}, Vec position = {}, Node parent = {}) {
    // Without a parent the node goes below the level, so it disappears with it at the end of the
    // test.
    Node node = (parent ? parent : level).Create(name);
    // 100 pixels make one world unit: a size of {2, 2} becomes 200 by 200 pixels with the pivot at
    // {100, 100}, which puts the node's position at the centre of the picture.
    Vec pixels = size * 100;
    std::vector<Vec> outline{{0, 0}, {pixels.x, 0}, {pixels.x / 2, pixels.y}};  // a triangle, for polygon colliders
    inside::Sprite sprite{name, nullptr, {0, 0, pixels.x, pixels.y}, pixels * 0.5f, 100, outline};
    // Sets the picture directly on the engine's inner object, so that no image file is needed.
    inside::Object::Of(node)->sprite = std::make_shared<inside::Sprite>(sprite);
    node.SetPosition(position);
    return node;
  }
  // The collider is given no size and takes it from the picture, which is why AddNode must come
  // first.
  Node Box(const char* name, Vec size = {2, 2}, Vec position = {}, Node parent = {}) {
    Node node = AddNode(name, size, position, parent);
    node.Add<BoxCollider>();
    return node;
  }

  Node level = Scene().Create("Level");
  Ref<Waiter> waiter;
  std::vector<std::string> errors, expectedErrors;
};

// Keeps the order of the hits, so comparing the result also checks which collider is in front or
// nearest.
std::vector<std::string> Names(const std::vector<Ref<Collider>>& nodes) {
  std::vector<std::string> names;
  for (Node node : nodes) names.push_back(node.Name());
  return names;
}
using List = std::vector<std::string>;

// ---- Components with touch input

TEST_F(Touches, AComponentFollowsOneFinger) {
  Ref<Hand> hand = level.Add<Hand>();
  hand->EnableTouchInput();
  Frames(1);
  PressFinger(3, {100, 100});
  Frames(2);
  // The second finger is pressed and moved far while the first is still down; `way` stays at the
  // 30 pixels of finger 3, from 100 to 130.
  PressFinger(4, {500, 100});
  MoveFinger(3, {130, 100});
  MoveFinger(4, {900, 900});
  Frames(2);
  EXPECT_EQ(Fingers().size(), 2u);
  // Two fingers are down, and asking for 1 gives an empty list, not the first of the two.
  EXPECT_TRUE(Fingers(1).empty());
  LiftFinger(3);
  Frames(1);
  EXPECT_EQ(hand->heard, "d---u");
  EXPECT_EQ(hand->way, Vec(30, 0));
  LiftFinger(4);
  Frames(1);
  EXPECT_EQ(hand->heard, "d---u");  // the component never followed the second finger
}

TEST_F(Touches, SecondFingerTakesOverWhenTheFirstIsLifted) {
  Ref<Hand> hand = level.Add<Hand>();
  hand->EnableTouchInput();
  Frames(1);
  PressFinger(0, {100, 100}), Frames(1);
  MoveFinger(0, {200, 100}), PressFinger(1, {900, 100}), Frames(2);
  // The lift of finger 0 and the down of finger 1 both arrive in this frame, which gives the "ud"
  // in the middle of the expected string. The way adds 100 across from finger 0 and 100 along y
  // from finger 1.
  LiftFinger(0), Frames(1);
  EXPECT_TRUE(Fingers()[1].isAlone);
  MoveFinger(1, {900, 200}), Frames(1);
  EXPECT_EQ(hand->heard, "d--ud-");
  EXPECT_EQ(hand->way, Vec(100, 100));
}

// In the first round finger 0 only rests, so both hands let go of it for the new finger. In the
// second it has moved 100 pixels before resting, and then Grip, whose KeepsFinger returns true,
// stays with it and hears just an update.
TEST_F(Touches, NewFingerTakesOverFromARestingOneUnlessThatHoldsAnObject) {
  struct Grip : Hand {
    bool KeepsFinger() const override { return true; }
  };
  // Get<Hand> turns the reference to a Grip into one to its base, so both hands fit into one list.
  Ref<Hand> hand = level.Add<Hand>(), grip = level.Create("Grip").Add<Grip>().Get<Hand>();
  for (Ref<Hand> each : {hand, grip}) each->EnableTouchInput();
  Frames(1);
  for (bool hasCarried : {false, true}) {
    LiftAllFingers(), Frames(1);
    PressFinger(0, {100, 800}), Frames(1);
    if (hasCarried) MoveFinger(0, {100, 900});
    Frames(20);
    // Drops what was heard while finger 0 came to rest, so the checks below see only the frame in
    // which finger 1 is pressed.
    for (Ref<Hand> each : {hand, grip}) each->heard.clear();
    PressFinger(1, {500, 500}), Frames(1);
    EXPECT_EQ(hand->heard, "ud");
    EXPECT_EQ(grip->heard, hasCarried ? "-" : "ud");
  }
  MoveFinger(1, {500, 600}), Frames(2);
  EXPECT_EQ(ActingFinger()->index, 1);
  EXPECT_TRUE(Fingers()[1].isAlone);
  EXPECT_FALSE(Fingers()[0].isAlone);
}

// Neither finger has been down for long here, so it is the movement that decides which one acts,
// within one frame.
TEST_F(Touches, MovingFingerActsAtOnceBesideARestingThumb) {
  PressFinger(0, {20, 900}), PressFinger(1, {500, 500}), Frames(2);
  MoveFinger(1, {500, 560}), Frames(1);
  EXPECT_EQ(ActingFinger()->index, 1);
}

TEST_F(Touches, EarlierPressStartsAtTheFingerOrAtThePressedNode) {
  // Also keeps the position at which the down was reported, which can differ from where the finger
  // is now.
  struct Taker : Hand {
    Vec pressed;
    void HandleFingerDown(const Finger& finger) override { Hand::HandleFingerDown(finger), pressed = finger.position; }
  };
  Node cup = Box("Cup");
  Frames(1);
  const Vec start = OnScreen({});
  PressFinger(0, start), Frames(1);
  MoveFinger(0, start + Vec(300, 0)), Frames(1);
  // The finger is 300 pixels to the right of its press by now, and the cup goes up. With default
  // settings the touch begins at the finger; with restingOnColliders it begins at the cup's new
  // place.
  cup.SetPosition({0, 3});  // the point on the cup that the finger touched moves along
  for (auto [early, from] :
       {std::pair(EarlyFingers{}, start + Vec(300, 0)), {{.restingOnColliders = true}, OnScreen({0, 3})}}) {
    Ref<Taker> hand = level.Create("Hand").Add<Taker>();
    hand->EnableTouchInput(early), Frames(3);
    EXPECT_EQ(hand->heard.substr(0, 1), "d");
    EXPECT_LT(Length(hand->pressed - from), 1) << early.restingOnColliders;
    // Start plus reported movement must end at the finger in both cases. For the cup, the updates
    // therefore have to cover the distance from the pressed point to the finger.
    EXPECT_LT(Length(hand->pressed + hand->way - start - Vec(300, 0)), 1) << early.restingOnColliders;
  }

  cup.Hide();
  Ref<Taker> late = level.Create("Hand").Add<Taker>(), others = level.Create("Hand").Add<Taker>();
  // FingersSoFar is read after the press, so that touch is too old for `others`, while `late`
  // would accept it if the cup were still shown. The move below must not wake either of them.
  late->EnableTouchInput({.restingOnColliders = true}), others->EnableTouchInput({.afterCount = FingersSoFar()});
  MoveFinger(0, start), Frames(3);
  EXPECT_EQ(late->heard + others->heard, "") << "the pressed node is gone, or the touch is too old for this component";
}

// A worker marks the touch as used on its down. A component that is enabled later ignores it even
// when the finger moves, unless it asks for used touches with takeUsed.
TEST_F(Touches, UsedTouchesAreNotPassedToNewComponents) {
  struct Worker : Hand {
    void HandleFingerDown(const Finger&) override { UseFinger(); }
  };
  level.Add<Worker>()->EnableTouchInput(), Frames(1);
  PressFinger(0, {500, 500}), Frames(1);
  Ref<Hand> next = level.Create("Next").Add<Hand>(), other = level.Create("Other").Add<Hand>();
  next->EnableTouchInput(), other->EnableTouchInput({.takeUsed = true}), Frames(1);
  MoveFinger(0, {600, 500}), Frames(1);
  EXPECT_EQ(next->heard, "");
  EXPECT_EQ(other->heard, "d-");
  // The same finger index comes down again, but this is a new touch, so the earlier use no longer
  // counts and `next` hears it.
  LiftFinger(0), PressFinger(0, {500, 500}), Frames(1);
  EXPECT_EQ(next->heard, "d");
}

// Finger 1 lies on the ground while the worker uses finger 0. When finger 0 is lifted, the resting
// thumb must not start the next step, although that step accepts fingers resting on colliders;
// only its move of 100 pixels does.
TEST_F(Touches, ThumbThatRestedDuringTheLastStepMustMoveFirst) {
  struct Worker : Hand {
    void HandleFingerUpdate(const Finger&) override { UseFinger(); }
  };
  Box("Ground");
  level.Add<Worker>()->EnableTouchInput(), Frames(1);
  PressFinger(0, {100, 100}), Frames(1);
  MoveFinger(0, {200, 100}), PressFinger(1, OnScreen({})), Frames(20);
  LiftFinger(0), Frames(1);
  Ref<Hand> next = level.Create("Next").Add<Hand>();
  next->EnableTouchInput({.restingOnColliders = true}), Frames(3);
  EXPECT_EQ(next->heard, "");
  MoveFinger(1, OnScreen({}) + Vec(100, 0)), Frames(1);
  EXPECT_EQ(next->heard, "d-");
}

// The whole tap happens while the component is hidden. Showing it later must not replay a touch
// that is already over.
TEST_F(Touches, ShownComponentsGetNoFinishedTouches) {
  Ref<Hand> hand = level.Create("Hand").Add<Hand>();
  hand.Hide();
  hand->EnableTouchInput(), Frames(1);
  TapAt({}), Frames(1);
  hand.Show(), Frames(2);
  EXPECT_EQ(hand->heard, "");
}

// The down is held back until the finger moves, and then arrives in the same frame as the update.
// It starts at the old position, so the full 100 pixels are counted.
TEST_F(Touches, RestingFingerReachesNewComponentsWhenItMoves) {
  PressFinger(0, {500, 500}), Frames(20);
  Ref<Hand> hand = level.Add<Hand>();
  hand->EnableTouchInput(), Frames(20);
  EXPECT_EQ(hand->heard, "");
  MoveFinger(0, {600, 500}), Frames(1);
  EXPECT_EQ(hand->heard, "d-");
  EXPECT_EQ(hand->way, Vec(100, 0));
}

// What counts is the distance from the press: 20 pixels are still a tap, 25 start a swipe. In the
// second case the sums are 20, 25, 25 and 0, so the touch stays a swipe even back at its start,
// and its lift is no tap.
TEST_F(Touches, LongMovesAreSwipesAndShortOnesTaps) {
  Ref<Hand> hand = level.Create("Hand").Add<Hand>();
  hand->EnableTouchInput();
  Frames(1);
  auto touch = [&](std::vector<float> ways) {
    hand->gestures.clear();
    Vec at(500, 500);
    PressFinger(0, at);
    Frames(1);
    for (float way : ways) {
      MoveFinger(0, at += Vec(way, 0));
      Frames(1);
    }
    LiftAllFingers();
    Frames(1);
    return hand->gestures;
  };
  EXPECT_EQ(touch({0, 20}), "--t");
  EXPECT_EQ(touch({20, 5, 0, -25}), "-Sssu");
}

// The first touch arrives whole in one frame, followed by the down of the second; the second one's
// move waits for the next frame. The way is {0, 50} plus {10, 0}.
TEST_F(Touches, TouchEventsWithinOneFrameAreNotLost) {
  Ref<Hand> hand = level.Add<Hand>();
  hand->EnableTouchInput();
  Frames(1);
  PressFinger(0, {100, 100});
  MoveFinger(0, {100, 150});
  LiftFinger(0);
  PressFinger(0, {300, 300});
  MoveFinger(0, {310, 300});
  Frames(1);
  EXPECT_EQ(hand->heard, "d-ud");
  Frames(1);
  EXPECT_EQ(hand->heard, "d-ud-");
  EXPECT_EQ(hand->way, Vec(10, 50));
}

// Each way of ending a touch has to produce the up that belongs to the down, whether the
// component, its node or its parent goes away, or the input itself stops.
TEST_F(Touches, EveryFingerDownIsFollowedByAFingerUp) {
  Lasting off;
  std::function<void(Ref<Hand>)> ends[] = {
      [](Ref<Hand> hand) { hand->DismissTouchInput(); },
      [](Ref<Hand> hand) { hand.Hide(); },
      [](Ref<Hand> hand) { hand.Parent().Hide(); },
      [](Ref<Hand> hand) { hand->SetEnabled(false); },
      [](Ref<Hand> hand) { hand.Remove(); },
      [](Ref<Hand> hand) { hand.Parent().Destroy(); },
      [&](Ref<Hand>) { off = DisableTouches(); },
      [](Ref<Hand>) { LiftAllFingers(); },
      [](Ref<Hand>) { PressFinger(0, {200, 200}); },  // the window has missed that the finger was lifted
  };
  for (auto& end : ends) {
    Ref<Hand> hand = level.Create("Above").Create("Hand").Add<Hand>();
    // Kept outside the component, because some of the endings destroy it before its record could
    // be read.
    std::string heard;
    hand->then = [&](char what) { heard += what; };
    hand->EnableTouchInput();
    Frames(1);
    PressFinger(0, {100, 100});
    Frames(1);
    end(hand);
    Frames(1);
    // Only the first two letters are fixed: when the finger is pressed again, a further down may
    // follow the up.
    EXPECT_EQ(heard.substr(0, 2), "du") << &end - ends;
    off.Stop();
    // A hand that survived is cut off from input here, because its `then` refers to `heard`, which
    // ends with this round of the loop.
    if (Ref<Hand> still = hand.Get<Hand>()) still->DismissTouchInput();
    LiftFinger(0);
    Frames(1);
    EXPECT_EQ(std::ranges::count(heard, 'd'), std::ranges::count(heard, 'u')) << &end - ends;
  }
}

// Tries each deed at each of the three kinds of event. There is no check in the body: the test
// passes if nothing crashes and the fixture finds no logged error.
TEST_F(Touches, TouchHandlersMayDestroyOrDisableAnything) {
  using Do = std::function<void(Ref<Hand>)>;
  Do deeds[] = {[](Ref<Hand> hand) { hand.Destroy(); },
                [](Ref<Hand> hand) { hand.Remove(); },
                [](Ref<Hand> hand) { hand.Hide(); },
                [](Ref<Hand> hand) { hand->DismissTouchInput(); },
                [this](Ref<Hand>) { level.Create("Another").Add<Hand>()->EnableTouchInput(); },
                [](Ref<Hand> hand) { hand.Parent().Destroy(); },
                [](Ref<Hand>) { (void)DisableTouches(); }};
  for (auto& deed : deeds)
    for (char when : {'d', '-', 'u'}) {
      Node above = level.Create("Above");
      // Three hands share the finger, so a deed done by one of them can remove or disable others
      // that are still due to get the same event.
      for (int i = 0; i < 3; i++) {
        Ref<Hand> hand = above.Create("Hand").Add<Hand>();
        hand->EnableTouchInput();
        hand->then = [=, &deed](char what) {
          if (what == when) deed(hand);
        };
      }
      Frames(1);
      PressFinger(0, {100, 100});
      Frames(2);
      LiftFinger(0);
      Frames(2);
      above.Destroy();
    }
}

// ---- Awaiting taps and pinches

TEST_F(Touches, TappedReturnsThePartThatWasHit) {
  Node board = level.Create("Board"), tube = Box("Tube", {2, 2}, {0, 0}, board);
  // Water lies inside Tube, so a tap on it at {0, 2} is reported as Tube, the part directly below
  // the awaited board.
  Box("Water", {1, 1}, {0, 2}, tube);
  AddNode("Switch", {2, 2}, {-3, 0}, board);  // gets no collider, as other children of the board have one
  // Nothing at the lamp has a collider of its own, yet awaiting it makes both the lamp and its
  // shade tappable.
  AddNode("Lamp", {2, 2}, {3, 0});
  AddNode("Shade", {2, 2}, {3, 2}, level.Child("Lamp"));
  Frames(1);
  waiter->WaitForTaps(board);
  waiter->WaitForTaps(level.Child("Lamp"));
  for (Vec point : {Vec(0, 0), Vec(0, 2), Vec(-3, 0), Vec(3, 0), Vec(3, 2.5), Vec(0, 6)}) TapAt(point);
  EXPECT_EQ(waiter->got, (List{"Tube", "Tube", "Lamp", "Shade"}));
}

TEST_F(Touches, TapGoesToTheFrontmostNodeThatAwaitsOne) {
  Node low = Box("Low"), middle = Box("Middle");
  Box("Top");
  Frames(1);
  // Top is in front but nobody waits for it, so the tap passes through to Middle, the frontmost of
  // the two awaited boxes.
  waiter->WaitForTaps(low);
  waiter->WaitForTaps(middle);
  TapAt({});
  EXPECT_EQ(waiter->got, List{"Middle"});
  middle.Destroy();
  TapAt({});
  // Waits for a tap anywhere. The next tap then answers two coroutines, with Low and Top, and the
  // one on empty ground gives an empty name.
  waiter->WaitForTaps({});
  TapAt({});
  TapAt({5, 5});
  EXPECT_EQ(waiter->got, (List{"Middle", "Low", "Low", "Top", ""}));
}

TEST_F(Touches, TouchesThatMoveAwayAreNotTaps) {
  Node node = Box("Thing");
  Frames(1);
  TapAt({});  // no coroutine waits yet
  waiter->WaitForTaps(node);
  Vec point = OnScreen({});

  PressFinger(0, point);
  Frames(1);
  MoveFinger(0, point + Vec(25, 0));
  Frames(1);
  // The finger returns to its start before it is lifted; having been 25 pixels away is enough to
  // make it no tap.
  MoveFinger(0, point);
  LiftFinger(0);
  Frames(1);
  EXPECT_TRUE(waiter->got.empty());

  for (int i = 0; i < 3; i++) {  // quick taps, all in one frame
    PressFinger(0, point);
    LiftFinger(0);
  }
  Frames(1);
  EXPECT_EQ(waiter->got.size(), 3u);

  // The two touches overlap in time, and each still counts as a tap of its own: 3 + 2 = 5.
  for (int thumb : {0, 1}) PressFinger(thumb, point), Frames(1);
  for (int thumb : {0, 1}) LiftFinger(thumb), Frames(1);
  EXPECT_EQ(waiter->got.size(), 5u);
}

TEST_F(Touches, PinchIsDetectedBesideARestingThumb) {
  waiter->WaitForAPinch();
  Vec centre = Screen().Centre();
  PressFinger(2, {20, 900});  // a resting thumb
  Frames(20);
  PressFinger(0, centre + Vec(100, 0));
  PressFinger(1, centre - Vec(100, 0));
  // The fingers are 200, 250 and 250 pixels apart in these frames. Spreading or holding still is
  // no pinch.
  for (float way : {100, 150, 150}) {
    MoveFinger(0, centre + Vec(way, 0));
    Frames(1);
  }
  EXPECT_TRUE(waiter->got.empty());
  // The distance shrinks from 250 to 240, which is enough, although the fingers are still further
  // apart than at the start.
  MoveFinger(0, centre + Vec(140, 0));
  Frames(1);
  EXPECT_EQ(waiter->got, List{"pinched"});
}

// Installs itself as the engine's widgets for as long as it lives, so two of them must not overlap
// in time.
struct ButtonAtTheLeft : inside::Widgets {
  Node button;
  std::string heard;
  explicit ButtonAtTheLeft(Node level) : button(level.Create("Button")) { inside::widgets = this; }
  ~ButtonAtTheLeft() override { inside::widgets = nullptr; }
  // After the button has been destroyed this returns its dead handle, which counts as no node.
  Node At(Vec point) const override { return point.x < 200 ? button : Node(); }
  void Handle(Node, const Finger& finger) override { heard += finger.isNew ? 'd' : finger.isLifted ? 'u' : '-'; }
};

TEST_F(Touches, TouchesOnWidgetsDoNotReachTheLevel) {
  ButtonAtTheLeft screens(level);
  Ref<Hand> hand = level.Add<Hand>();
  hand->EnableTouchInput();
  waiter->WaitForTaps({});
  Frames(1);
  // A touch belongs to whatever it began on. This one starts on the button and slides off it, and
  // is still kept from the level, though it is no longer over the UI.
  PressFinger(0, {100, 100});
  MoveFinger(0, {300, 100});
  Frames(2);
  EXPECT_TRUE(Fingers().empty());
  EXPECT_FALSE(AllFingers()[0].isOverUI);
  LiftFinger(0);
  PressFinger(0, {300, 100});
  // The reverse case: the touch began in the level, so the hand goes on following it when it is
  // over the button.
  MoveFinger(0, {100, 100});
  Frames(2);
  EXPECT_TRUE(Fingers(1)[0].isOverUI);
  EXPECT_EQ(std::exchange(screens.heard, ""), "d-u");
  PressFinger(1, {100, 100});
  MoveFinger(1, {150, 100});
  LiftFinger(1);
  Frames(1);
  EXPECT_EQ(screens.heard, "d-u") << "a press within one frame must also arrive only once";
  EXPECT_EQ(hand->heard, "d--");
  EXPECT_TRUE(waiter->got.empty());
}

TEST_F(Touches, DragsContinueInTheLevelWhenAScreenCloses) {
  Ref<Hand> hand = level.Add<Hand>();
  hand->EnableTouchInput();
  waiter->WaitForTaps({});
  for (auto [way, heard] : {std::pair(10.f, ""), {150.f, "d-u"}}) {
    ButtonAtTheLeft screen(level);
    PressFinger(0, {100, 100});
    Frames(1);
    // Only the button goes; the widgets object stays installed. A finger that then moves 10 pixels
    // is dropped, while one that moves 150 is passed on to the level as a full touch from its
    // first position.
    screen.button.Destroy();
    MoveFinger(0, {100 + way, 100});
    Frames(1);
    LiftFinger(0);
    Frames(1);
    EXPECT_EQ(hand->heard, heard) << way;
  }
  EXPECT_EQ(hand->way.x, 150) << "the handler must get the whole distance";
  EXPECT_TRUE(waiter->got.empty()) << "a tap on a closing button must not reach what is behind it";
}

// ---- Collider shapes

TEST_F(Touches, CollidersFollowTheTransformOfTheirNode) {
  Node node = AddNode("Thing", {4, 2});
  auto box = node.Add<BoxCollider>();
  // The picture is 4 by 2, so the box reaches 2 across and 1 up. Turned by 45 degrees, {1.4, 1.4}
  // lies 1.98 along the long side and is inside, {1.4, -1.4} is 1.98 along the short one and
  // outside. Turned by 60 degrees about y, the half width shrinks to 2 * cos(60) = 1.
  struct Case {
    Vec angles, scale, inside, outside;
  } cases[] = {
      {{}, {1, 1, 1}, {1.9, 0.9}, {0.9, 1.9}},          {{0, 0, 90}, {1, 1, 1}, {0.9, 1.9}, {1.9, 0.9}},
      {{0, 0, 45}, {1, 1, 1}, {1.4, 1.4}, {1.4, -1.4}}, {{0, 60, 0}, {1, 1, 1}, {0.9, 0.9}, {1.1, 0}},
      {{}, {-2, 0.5, 1}, {-3.9, 0.4}, {0, 0.6}},        {{}, {0, 0, 1}, {50, 50}, {0, 0}},
  };
  for (const Case& c : cases) {
    node.SetAngles(c.angles);
    node.SetScale(c.scale);
    // With a scale of 0 the box contains nothing, not even its own centre.
    EXPECT_EQ(box->Contains(c.inside), c.scale.x != 0) << &c - cases;
    EXPECT_FALSE(box->Contains(c.outside)) << &c - cases;
  }
  node.SetScale({-1, 1, 1});
  box->SetOffset({3, 0});
  box->SetSize({1, 1});
  // The mirrored node turns the offset of 3 into -3, so a box 1 wide starts at -3.5; its width
  // must stay positive.
  EXPECT_EQ(box->Bounds(), Rect(-3.5, -0.5, 1, 1));
}

TEST_F(Touches, ColliderShapesComeFromTheImageOrFromSettings) {
  Node node = AddNode("Thing", {4, 4}), group = level.Create("Group"), empty = level.Create("Empty");
  AddNode("Left", {2, 2}, {-3, 0}, group);
  AddNode("Right", {2, 2}, {3, 1}, group);
  auto triangle = node.Add<PolygonCollider>();
  // The picture's triangle has its corners at {-2, -2}, {2, -2} and {0, 2}, so near the top only
  // the middle is inside.
  EXPECT_TRUE(triangle->Contains({0, 1.5}));
  EXPECT_FALSE(triangle->Contains({1.5, 1.5}));
  triangle->SetCorners({{-2, -2}, {2, -2}, {2, 2}, {0, -1}, {-2, 2}});  // concave, with a notch at the top
  EXPECT_TRUE(triangle->Contains({1.8, 1}));
  EXPECT_FALSE(triangle->Contains({0, 1}));

  auto circle = node.Add<CircleCollider>();
  // A circle stays round and uses the larger scale: the radius is 2 * 1, not 2 * 0.5. {1.3, 1.3}
  // is 1.84 from the centre, {1.5, 1.5} is 2.12.
  node.SetScale({0.5, 1, 1});
  EXPECT_TRUE(circle->Contains({1.3, 1.3}));
  EXPECT_FALSE(circle->Contains({1.5, 1.5}));
  // Without a picture of its own, the group takes the box around its children: x from -4 to 4, y
  // from -1 to 2.
  EXPECT_EQ(group.Add<BoxCollider>()->Bounds(), Rect(-4, -1, 8, 3));
  Node brush = AddNode("Brush", {2, 1}, {0, 8});
  AddNode("Bristles", {6, 6}, {}, brush);
  AddNode("", {2, 3}, {0, 10}, brush);  // without a name: the rest of the brush's own drawing, in front of the bristles
  // The brush reaches from 7.5 to 8.5 and its unnamed child from 8.5 to 11.5, together 4 high. The
  // named bristles, 6 wide, are left out.
  EXPECT_EQ(brush.Add<BoxCollider>()->Bounds(), Rect(-1, 7.5, 2, 4));
  empty.Add<BoxCollider>()->Bounds();
  expectedErrors = {"Empty has a collider, but neither a picture nor a size"};
}

// ---- Hit tests

TEST_F(Touches, FrontmostColliderIsPickedFirst) {
  // Later siblings are drawn in front. Holder has no picture and is sorted by its Part, which puts
  // it between Low and Top.
  Node low = Box("Low"), holder = level.Create("Holder"), top = Box("Top");
  holder.Add<BoxCollider>()->SetSize({2, 2});
  AddNode("Part", {1, 1}, {}, holder);
  Node hole = low.Create("Hole");  // without an image, it is sorted like its parent
  hole.Add<BoxCollider>()->SetSize({1, 1});
  Box("Far", {2, 2}, {5, 0});
  Vec point = OnScreen({0.1, 0.1});
  EXPECT_EQ(Names(CollidersAt(point)), (List{"Top", "Holder", "Hole", "Low"}));
  // Hole follows its parent to the front, as it has no picture to be sorted by.
  low.SetOrder(1);
  EXPECT_EQ(Names(CollidersAt(point)), (List{"Hole", "Low", "Top", "Holder"}));
  holder.SetLayer(Layer::Top);
  top.Hide();
  // Switches off only this collider; Hole below it can still be hit.
  low.Get<Collider>()->SetEnabled(false);
  EXPECT_EQ(Names(CollidersAtWorldPoint({0.1, 0.1})), (List{"Holder", "Hole"}));
  holder.Destroy();
  EXPECT_EQ(Names(CollidersAt(point)), List{"Hole"});
}

TEST_F(Touches, HitTestsUseTheCameraPerspective) {
  Box("Near", {2, 2}, {4, 0, 0});
  Box("Far", {2, 2}, {8, 0, 10});
  // With perspective the ray spreads with depth: where it passes x 4 at depth 0, it is near x 8 at
  // depth 10 and meets Far as well. Without it, the ray stays at x 4 and misses Far, which begins
  // at x 7.
  MainCamera()->SetFieldOfView(60);
  EXPECT_EQ(Names(CollidersAt(OnScreen({4, 0, 0}))), (List{"Near", "Far"}));
  MainCamera()->SetFieldOfView(0);
  EXPECT_EQ(Names(CollidersAt(OnScreen({4, 0, 0}))), List{"Near"});
}

TEST_F(Touches, HitTestsCanBeFiltered) {
  Node cup = Box("RedCup"), plate = Box("Plate"), zone = Box("Zone");
  plate.SetObjectLayer("Dishes");
  zone.Get<Collider>()->SetTrigger(true);
  cup.Add<Hand>();
  EXPECT_EQ(Names(CollidersAtWorldPoint({}, {.nameContains = "Cup"})), List{"RedCup"});
  EXPECT_EQ(Names(CollidersAtWorldPoint({}, {.objectLayer = "Dishes"})), List{"Plate"});
  EXPECT_EQ(Names(CollidersAtWorldPoint({}, {.except = plate, .triggers = false})), List{"RedCup"});
  // First skips the hits without a Hand, so it finds the cup although the two other boxes are in
  // front of it.
  EXPECT_EQ(First<Hand>(CollidersAtWorldPoint({})), cup);
}

TEST_F(Touches, RayAndCircleCastsReturnTheNearestHitFirst) {
  Box("Wall", {2, 4}, {5, 0});
  Node ball = level.Create("Ball");
  ball.SetPosition({10, 0});
  ball.Add<CircleCollider>()->SetRadius(1);
  Node valley = level.Create("Valley");
  valley.Add<PolygonCollider>()->SetCorners({{-2, -6}, {2, -6}, {2, -3}, {0, -5}, {-2, -3}});

  // The second argument is the way to go, not the end point. The wall begins at x 4, and the ball
  // at 10 - 1 = 9.
  auto hits = HitsOnWay({0, 0}, {20, 0});
  ASSERT_EQ(hits.size(), 2u);
  EXPECT_EQ(hits[0].collider.Name(), "Wall");
  EXPECT_EQ(hits[0].point, Vec(4, 0));
  EXPECT_EQ(hits[0].normal, Vec(-1, 0));
  EXPECT_NEAR(hits[1].distance, 9, 1e-4);
  EXPECT_TRUE(HitsOnWay({0, 0}, {3.9, 0}).empty());
  EXPECT_TRUE(HitsOnWay({0, 2.1}, {20, 0}).empty());

  // The corner is at {4, 2}, 0.3 below the path of the centre. With a radius of 0.5 they touch
  // when the centre is 0.4 before it, at 3.6, and the normal's y is 0.3 / 0.5 = 0.6.
  hits = HitsOnWay({0, 2.3}, {8, 0}, 0.5);  // the ball's lower side hits the wall's upper corner
  ASSERT_EQ(hits.size(), 1u);
  EXPECT_NEAR(hits[0].distance, 3.6, 1e-4);
  EXPECT_NEAR(hits[0].normal.y, 0.6, 1e-4);
  EXPECT_NEAR(hits[0].point.y, 2, 1e-4);

  // The notch is deepest at {0, -5}, and its sides rise at 45 degrees. A thin ray gets to the
  // bottom, while a centre that keeps 1 away from both sides stops sqrt(2) above it.
  EXPECT_NEAR(HitsOnWay({0, 0}, {0, -10}).at(0).distance, 5, 1e-4);
  // A swept ball with a radius of 1 is stopped by both sides of the notch.
  EXPECT_NEAR(HitsOnWay({0, 0}, {0, -10}, 1).at(0).distance, 5 - std::sqrt(2), 1e-4);
  EXPECT_EQ(HitsOnWay({5, 0}, {1, 0}).at(0).distance, 0);  // starts inside the wall

  // Both shapes are 1.5 away from this point: the wall ends at x 6 and the ball begins at 9.
  EXPECT_EQ(Names(CollidersNear({7.5, 0}, 1.6)), (List{"Wall", "Ball"}));
  ball.SetPosition({6.9, 0});
  // CollidersTouching uses the new position at once, without waiting for a frame.
  EXPECT_EQ(Names(CollidersTouching(ball.Get<Collider>())), List{"Wall"});
  // The wall's corner {6, 2} is 0.8 away on each axis, about 1.13 in all, which is more than the
  // ball's radius of 1.
  ball.SetPosition({6.8, 2.8});
  EXPECT_TRUE(CollidersTouching(ball.Get<Collider>()).empty());  // their bounding boxes overlap, but their shapes don't
}

// ---- Contacts

struct ColliderContacts : Touches {
  Node basket = Box("Basket"), apple = Box("Apple", {1, 1}, {5, 0});
  Ref<Host> host = basket.Add<Host>();
  // Returns the record and empties it, so each check sees only what happened since the last one.
  std::string Heard() { return std::exchange(host->heard, ""); }
};

TEST_F(ColliderContacts, BeginAndEndAreReportedOnce) {
  Ref<Host> guest = apple.Add<Host>();
  Frames(3);
  EXPECT_EQ(Heard(), "");
  // The apple now covers x from 0.7 to 1.7 and overlaps the basket, which ends at 1. Both sides
  // must report the contact.
  apple.SetPosition({1.2, 0});
  Frames(6);
  EXPECT_EQ(Heard(), "+Apple . . . . ");
  EXPECT_EQ(guest->heard, "+Basket . . . . ");
  apple.SetPosition({5, 0});
  Frames(3);
  EXPECT_EQ(Heard(), "-Apple ");
}

TEST_F(ColliderContacts, EndAtOnceWhenANodeIsHiddenOrDestroyed) {
  Frames(2);
  std::function<void()> ends[] = {[&] { apple.Get<Collider>()->SetEnabled(false); }, [&] { apple.Hide(); },
                                  [&] { basket.Get<Collider>()->SetEnabled(false); }, [&] { apple.Destroy(); }};
  // Each round first undoes the ending of the round before. Destroying the apple can't be undone,
  // so it comes last.
  for (auto& end : ends) {
    apple.SetPosition({0, 0});
    apple.Show();
    for (Node node : {apple, basket}) node.Get<Collider>()->SetEnabled(true);  // both are enabled while they overlap
    Frames(2);
    EXPECT_EQ(Heard().substr(0, 7), "+Apple ") << &end - ends;
    end();
    // Checked before another frame runs: the parting is reported during the call itself, and the
    // frames below must not repeat it.
    EXPECT_EQ(Heard(), "-Apple ") << &end - ends;
    Frames(2);
    EXPECT_EQ(Heard(), "");
  }
}

TEST_F(ColliderContacts, HandlersMayHideOrDestroyNodes) {
  std::function<void(Node)> deeds[] = {[](Node other) { other.Destroy(); },
                                       [this](Node) {
                                         if (basket.Get<Host>()) basket.Get<Host>().Remove();
                                       },
                                       [](Node other) { other.Hide(); }, [this](Node) { basket.Destroy(); },
                                       [this](Node) { level.Destroy(); }};
  for (auto& deed : deeds) {
    Node fresh = level.Create("Fresh");
    // The berries are only 0.1 apart, so they meet each other as well as the basket, and every one
    // of them does the deed too.
    for (int i = 0; i < 4; i++) {
      Node berry = Box("Berry", {1, 1}, {0, 0.1f * i}, fresh);
      berry.Add<Host>()->then = deed;
    }
    host->then = deed;
    Frames(4);
    if (fresh) fresh.Destroy();
    // A deed may have destroyed the basket, and the next round needs one. Once the level is gone
    // no new one can be made, so that deed is the last and ends the loop.
    if (!basket) {
      if (!level) break;
      basket = Box("Basket");
    }
    host = basket.Add<Host>();
  }
}

}  // namespace
