// A tool that the player drags, such as a brush, a bottle or a zip. For several loose objects, use Picker.
#ifndef LEVELS_TOOLKIT_CARRY_TOOL_H
#define LEVELS_TOOLKIT_CARRY_TOOL_H

#include "levels/toolkit/touch/finger_follower.h"
#include "levels/toolkit/touch/waiting_taps.h"

// The scene sets how the tool is dragged, and the level what it does. A tool is current while the level awaits one of
// its functions, such as BringTo. The tool only works while it is current, and by default only follows the finger then.
//   co_await swab_->ComeIn();
//   co_await swab_->BringTo({0.5, 2});
//   co_await dirt_->RubbedOff(0.05, {.with = swab_});
//   co_await swab_->GoOut();
// By default the player picks the tool up by its image. The tool moves by the same distance as the finger, and stays on
// the screen. Its positions are relative to its parent. Two of its child nodes have special names:
//   "InHand"    is visible from when the tool is picked up until it is put away
//   "Bristles"  is visible while the player holds the tool and the tool is current. Put a Brush there.
class Tool : public FingerFollower {
 public:
  Tool();

  // ---- Dragging
  bool isTakenAnywhere = FromScene("isTakenAnywhere", false);  // dragged by a finger anywhere on the screen
  Vec speed = FromScene("speed", Vec(1, 1));                   // horizontal and vertical speed relative to the finger's
  bool keepsGrip = FromScene("keepsGrip", false);              // stays under the finger; `speed` has no effect
  bool staysOnScreen = FromScene("staysOnScreen", true);
  Vec keptPoint = FromScene("keptPoint", Vec());  // the point that has to stay on the screen, relative to the tool
  Rect track = FromScene("track", Rect());        // area in which the tool has to stay, too; empty: no such area
  Vec tip = FromScene("tip", Vec());              // the point that has to reach a target, relative to the tool
  float tilt = FromScene("tilt", 0);              // angle while the tool is held, in degrees

  // Leans by `leanInMiddle` degrees in the middle of the screen, and by up to `leanAtEdge` more towards its right edge,
  // or less towards its left edge.
  bool leans = FromScene("leans", false);
  float leanInMiddle = FromScene("leanInMiddle", 0), leanAtEdge = FromScene("leanAtEdge", 20);
  bool isLeanMirrored = FromScene("isLeanMirrored", false);  // leans more towards the left edge, not the right one
  bool leansAboutZ = FromScene("leansAboutZ", true);         // false: about the y axis, like a door

  // ---- While it works
  SoundName sound = FromScene("sound", SoundName("none"));  // played in a loop
  bool vibrates = FromScene("vibrates", false);

  // For one of several tools that the player has to choose from: it can be picked up at any time. If a tool is dropped
  // while it isn't current, it flies back to its rest position, the level's "Marks" show the cross, and the current
  // tool shakes as a hint.
  bool isOnTray = FromScene("isOnTray", false);

  // ---- Arriving and leaving

  // Slide: takes half a second. FromEdge: moves at a constant speed. The tool comes from half a screen beyond the left
  // or right edge, on the side of `away`, and leaves horizontally towards that side.
  enum class Flight { Slide, FromEdge };
  Flight flight = FromScene("flight", Flight::Slide);
  Vec away = FromScene("away", object.LocalPosition());  // position that the tool comes from and goes to
  Vec rest = FromScene("rest", object.LocalPosition());  // position where the tool waits for the player

  Sequence ComeIn();
  Sequence GoOut();
  Sequence PutBack();                // flies back to its rest position
  static Vec BeyondEdge(Vec place);  // half a screen beyond the left or right edge, on the side of `place`

  // ---- What a level can await. See also RubbedLayer.
  struct Arrival {
    float maxDistance = 0.3;              // the tip has to be nearer to the target than this
    std::optional<Rect> within;           // reaching this area is enough, too
    bool inPixels = false;                // maxDistance is measured on the screen, in pixels
    bool whenLetGo = false;               // the tool has to be dropped there; passing by doesn't count
    std::optional<Seconds> slide = 0.5s;  // duration of the final slide of the tool's origin to the target; empty: none
  };
  Sequence BringTo(Vec place, Arrival);
  Sequence BringTo(Vec place) { return BringTo(place, {}); }
  // Returns the index of the place that was reached. Each place counts only once, until all have been reached.
  Answer<int> BringToOneOf(std::vector<Vec> places, Arrival);

  // Waits until the tool has touched each child of the group, at most one per movement, and calls `touched` for each. A
  // child is touched when the tool's tip is in a rectangle around the child. The rectangle is as large as the tool's
  // image or, if `reach` isn't 0, as the child's image, but at least `reach` wide and high. With a `reach`, it is also
  // enough if the tool's own position is in the rectangle.
  Sequence TouchAll(Node group, Callback<Node> touched, float reach = 0);

  // For everything else, make the tool current, and check it after each movement. It stays current until the handle is
  // destroyed.
  //   Lasting current = lever_->MakeCurrent();
  //   while (lever_.Position().y > 2) co_await lever_->Moved();
  Lasting MakeCurrent();
  bool IsCurrent() const { return handles_ > 0; }
  Answer<Vec> Moved() { return moved_.Next(); }  // waits for the next movement; its vector is relative to the parent
  // Waits for the next movement, and returns false, or for the next drop, and returns true
  Answer<bool> MovedOrDropped() { return movedOrDropped_.Next(); }

 protected:
  void BeforeFirstFrame() override;
  void EveryFrame(Seconds) override;
  bool IsMeantBy(const Finger& finger) const override { return isTakenAnywhere || IsOnMe(finger); }
  bool KeepsFinger() const override { return !isTakenAnywhere; }
  void HandleGrab(const Finger&) override;
  void HandleDrag(const Finger&) override;
  void HandleStandstill(const Finger&) override;
  void HandleRelease(const Finger&) override;
  EarlyFingers AcceptedEarlyFingers() const override { return {.restingOnColliders = !isTakenAnywhere}; }

  void Step(const Finger&);
  virtual Vec Wanted(const Finger&) const;  // where the finger wants the tool, in world space
  virtual void WhenStepped(const Finger&, Vec /*way*/) {}

  bool HasReached(Vec place, const Arrival&) const;

  void StandAt(Vec place);  // shows the tool there; a tool that `leans` gets the angle of its rest position
  void LeanAsAtRest();
  Tween Fly(Vec place);  // keeps the present angle
  Tween FlyIn();
  Tween FlyOut();
  Tween SlideTo(Vec place, Seconds = 0.5s, Ease = {});  // turns to the angle for `place` on the way
  float LeanAngle(Vec worldPoint, float inMiddle) const;

  Vec grip_;  // offset from the tool to the finger, in world space

 private:
  // A drag that began before the tool was current, for example while it was still arriving. It counts as soon as the
  // tool is current.
  struct EarlyTouch {
    std::uint64_t number;
    Vec grip;      // offset from the tool to the finger, in world space
    Vec end = {};  // where the finger was lifted
  };
  Sequence BeginWithEarlyTouches();
  void LetGoAsIn(const EarlyTouch&);

  template <class F> auto Reached(bool isLetGo, const Arrival&, F find) const;
  Vec RemainingOffset(Node node) const override;
  std::vector<Vec> PointsMeant(Node node) const override;
  std::optional<int> FreePlace(const std::vector<Vec>& places, const Arrival&) const;
  Vec Allowed(Vec wanted) const;
  Vec MovementOf(const Finger&) const;
  Vec CaughtUp() const;
  Axes Lean(Vec worldPoint) const;
  bool IsTouching(Node node, float reach) const;
  void WhenSwitched() override { WorkOrRest(); }
  void WorkOrRest();
  void StartWork();
  void StopWork();
  void ReleaseHandle();
  void TakeFromHand();
  Sequence RefuseWork();
  Sequence GoBack();

  Node inHand_ = object.Child("InHand"), bristles_ = object.Child("Bristles");
  Vec backlog_;  // finger movement that the tool hasn't followed yet, in pixels; the tool catches up with it gradually
  int handles_ = 0;  // number of handles from MakeCurrent: a level may await several functions at once
  bool isAtWork_ = false;
  int restingOrder_ = object.Order();
  std::vector<bool> visited_;
  std::optional<EarlyTouch> early_;  // a touch before the tool was current, whose finger is still down
  WaitingTaps<EarlyTouch> waiting_;
  Event<Vec> moved_;
  Event<bool> movedOrDropped_;
  Lasting noise_, hum_;
  Awaitable refusal_, lifting_;
};

#endif
