// The one way of carrying a tool: a brush, a bottle, a zip. Things that lie about in numbers are for the Picker.
#ifndef LEVELS_TOOLKIT_CARRY_TOOL_H
#define LEVELS_TOOLKIT_CARRY_TOOL_H

#include "levels/toolkit/touch/finger_follower.h"
#include "levels/toolkit/touch/waiting_taps.h"

// The scene says how it feels in the hand, the level what it is to do. It is the tool's turn while the level waits for
// it: only then does it follow the player and work.
//   co_await swab_->ComeIn();
//   co_await swab_->BringTo({0.5, 2});
//   co_await dirt_->RubbedOff(0.05, {.with = swab_});
//   co_await swab_->GoOut();
// Unless the scene says more, it is taken by its own picture, goes as far as the finger, and stays on the screen. Its
// places are seen from its parent. Two of its parts are special:
//   "InHand"    is seen from when it is taken until it is put away
//   "Bristles"  are there while it is at work, that is, held in its turn: the place for a Brush
class Tool : public FingerFollower {
 public:
  Tool();

  // ---- In the hand
  bool isTakenAnywhere = FromScene("isTakenAnywhere", false);  // then any finger moves it along, from where it is
  Vec speed = FromScene("speed", Vec(1, 1));                   // across and up, when the finger's is 1
  bool keepsGrip = FromScene("keepsGrip", false);  // held up at an edge, it waits for the finger to come back
  bool staysOnScreen = FromScene("staysOnScreen", true);
  Vec keptPoint = FromScene("keptPoint", Vec());  // the point of it that does
  Rect track = FromScene("track", Rect());        // it stays within this, too, unless that is empty
  Vec tip = FromScene("tip", Vec());              // the point of it that has to reach a place or a thing
  float tilt = FromScene("tilt", 0);              // while it is held, in degrees

  // It leans towards the edge of the screen that it is near, in degrees.
  bool leans = FromScene("leans", false);
  float leanInMiddle = FromScene("leanInMiddle", 0), leanAtEdge = FromScene("leanAtEdge", 20);  // more at the right
  bool isLeanMirrored = FromScene("isLeanMirrored", false);                                     // or at the left
  bool leansAboutZ = FromScene("leansAboutZ", true);  // else about y, like a door

  // ---- At work
  SoundName sound = FromScene("sound", SoundName("none"));  // in a loop
  bool vibrates = FromScene("vibrates", false);

  // It can be taken out of its turn, too. If it is let go then, it flies back to its rest, the level's "Marks" show the
  // cross, and the tool whose turn it is stirs.
  bool isOnTray = FromScene("isOnTray", false);

  // ---- Coming and going
  // Slide: half a second. FromEdge: at one speed from half a screen beyond the side that `away` is on, and back level.
  enum class Flight { Slide, FromEdge };
  Flight flight = FromScene("flight", Flight::Slide);
  Vec away = FromScene("away", object.LocalPosition());  // where it comes from and goes to
  Vec rest = FromScene("rest", object.LocalPosition());  // where it waits for the player

  Sequence ComeIn();
  Sequence GoOut();
  Sequence PutAway();                // back to its rest
  static Vec BeyondEdge(Vec place);  // at its height, beyond the side that it is on

  // ---- What a level waits for. RubbedLayer has one more.
  struct Arrival {
    float maxDistance = 0.3;              // its tip is nearer to the place than this,
    std::optional<Rect> within;           // or anywhere in here
    bool inPixels = false;                // it only has to look so near, in pixels
    bool whenLetGo = false;               // passing by doesn't count
    std::optional<Seconds> slide = 0.5s;  // then it slides there, or else stays where it is
  };
  Sequence BringTo(Vec place, Arrival);
  Sequence BringTo(Vec place) { return BringTo(place, {}); }
  Answer<int> BringToOneOf(std::vector<Vec> places, Arrival);  // to which. Each only once, until all have had it

  // Its tip touches each thing of the group, one at a move. What counts is a rectangle around the thing, as large as
  // the tool's picture; with a reach, as large as the thing's own, but at least that wide and high, and the tool's
  // middle does as well as its tip.
  Sequence TouchAll(Node group, Callback<Node> touched, float reach = 0);

  // For all else:
  //   Lasting turn = lever_->BeginTurn();
  //   while (lever_.Position().y > 2) co_await lever_->Moved();
  Lasting BeginTurn();
  bool IsInTurn() const { return turns_ > 0; }
  Answer<Vec> Moved() { return moved_.Next(); }  // its way
  Answer<bool> Used() { return used_.Next(); }   // moved, or let go: true

 protected:
  void BeforeFirstFrame() override;
  void EveryFrame(Seconds) override;
  bool IsMeantBy(const Finger& finger) const override { return isTakenAnywhere || IsOnMe(finger); }
  bool KeepsFinger() const override { return !isTakenAnywhere; }
  void HandleGrab(const Finger&) override;
  void HandleDrag(const Finger&) override;
  void HandleStandstill(const Finger&) override;
  void HandleRelease(const Finger&) override;
  EarlyFingers AcceptedEarlyFingers() const override { return {.takeThings = !isTakenAnywhere}; }

  void Step(const Finger&);
  virtual Vec Wanted(const Finger&) const;  // where in the world the finger would have it
  virtual void WhenStepped(const Finger&, Vec /*way*/) {}

  bool HasReached(Vec place, const Arrival&) const;

  void StandAt(Vec place);  // shown, and leaning as it will at its rest
  void LeanAsAtRest();
  Tween Fly(Vec place);  // it leans as before
  Tween FlyIn();
  Tween FlyOut();
  Tween SlideTo(Vec place, Seconds = 0.5s, Ease = {});  // it leans on its way as it will there
  float LeanAngle(Vec worldPoint, float inMiddle) const;

  Vec grip_;  // where the finger has it, seen from the tool

 private:
  // What a finger does with it before its turn, while it flies in or still works, is done as soon as it may.
  struct EarlyTouch {
    std::uint64_t number;
    Vec grip;      // seen from the tool
    Vec end = {};  // where it was lifted
  };
  Sequence BeginWithEarlyTouches();
  void LetGoAsIn(const EarlyTouch&);

  template <class F> auto Reached(bool isLetGo, const Arrival&, F find) const;
  Vec RemainingOffset(Node thing) const override;
  std::vector<Vec> PointsMeant(Node thing) const override;
  std::optional<int> FreePlace(const std::vector<Vec>& places, const Arrival&) const;
  Vec Allowed(Vec wanted) const;
  Vec MovementOf(const Finger&) const;
  Vec CaughtUp() const;
  Axes Lean(Vec worldPoint) const;
  bool IsTouching(Node thing, float reach) const;
  void WhenSwitched() override { WorkOrRest(); }
  void WorkOrRest();
  void StartWork();
  void StopWork();
  void EndTurn();
  void TakeFromHand();
  Sequence RefuseWork();
  Sequence GoBack();

  Node inHand_ = object.Child("InHand"), bristles_ = object.Child("Bristles");
  Vec backlog_;    // of its finger's way while it didn't follow, in pixels. It catches up with that
  int turns_ = 0;  // a level may wait for several things of one tool at once
  bool isAtWork_ = false;
  int restingOrder_ = object.Order();
  std::vector<bool> visited_;
  std::optional<EarlyTouch> early_;  // that isn't over yet
  WaitingTaps<EarlyTouch> waiting_;
  Event<Vec> moved_;
  Event<bool> used_;
  Lasting noise_, hum_;
  Awaitable refusal_, lifting_;
};

#endif
