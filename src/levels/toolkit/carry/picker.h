// Picks up and drags objects that lie about, one at a time. For a tool that is needed at a certain step, use Tool.
#ifndef LEVELS_TOOLKIT_CARRY_PICKER_H
#define LEVELS_TOOLKIT_CARRY_PICKER_H

#include <limits>

#include "levels/toolkit/touch/finger_follower.h"

// Attach it to the level. It works from EnableTouchInput to DismissTouchInput. By default the finger picks up the
// topmost object whose image it touches, or else the topmost collider. The object follows the finger, held at the point
// that was touched, and stays on the screen. All other physics bodies that the player can pick up are kept on the
// screen, too, unless their colliders are disabled.
//   picker_->EnableTouchInput();
//   while (!AreAllPaired()) Swap(co_await picker_->Dropped());
//   picker_->DismissTouchInput();
// Dropped() misses what the player drops while the level awaits something else. If that can happen, use onDrop.
class Picker : public FingerFollower {
 public:
  // ---- What it picks up. A node matches if its name contains one of the words.
  using Words = std::vector<std::string>;
  Words takes = FromScene("takes", Words());                 // only these nodes, if no other is in front; empty: all
  Words refuses = FromScene("refuses", Words());             // never these, nor anything drawn behind them
  Words ignores = FromScene("ignores", Words());             // ignores these, and looks at what is behind them
  bool takesInPassing = FromScene("takesInPassing", false);  // also picks up what an empty finger slides over
  // Only with takesInPassing: also picks up what moves under a resting finger
  bool takesWhileResting = FromScene("takesWhileResting", false);
  std::function<Node(Node hit, const Finger&)> choose;  // optional: returns the node to pick up for `hit`, or none

  // ---- How it lifts an object: Raised moves the object up by `height`, AboveFinger to that height above the finger
  enum class Lift { None, Raised, AboveFinger };
  Lift lift = FromScene("lift", Lift::None);
  // With this height, the finger doesn't hide a lifted object.
  static float UsualHeight() { return MainCamera()->Size() / 9; }
  float height = FromScene("height", UsualHeight());
  Seconds liftTime = FromScene("liftTime", 0s);
  int order = FromScene("order", 0);                 // draw order of an object once it was picked up; 0: unchanged
  bool stopsMoves = FromScene("stopsMoves", false);  // picking an object up stops its running tweens
  bool sways = FromScene("sways", false);

  // ---- How it drags an object
  bool keepsGrip = FromScene("keepsGrip", true);           // objects stopped at an edge wait for the finger to return
  bool avoidsButtons = FromScene("avoidsButtons", false);  // keeps objects between the banner and the upper buttons
  float floor = FromScene("floor", std::numeric_limits<float>::lowest());
  std::optional<Rect> area;  // keeps objects in this area of the world, instead of on the screen
  float verticalSpeed = FromScene("verticalSpeed", 1);      // relative to the finger's speed; not for Lift::AboveFinger
  Words onlySideways = FromScene("onlySideways", Words());  // objects that aren't lifted, and only move horizontally
  float bodySpeed = FromScene("bodySpeed", 0);              // above 0: a held body pushes others, at most at this speed
  bool ignoresOwnLayer = false;  // the dragged object doesn't collide with others of its object layer

  // ---- What it reports. A level can await the next event, or set a callback for all of them.
  Answer<Node> Taken() { return taken_.Next(); }
  Answer<Node> Dropped() { return dropped_.Next(); }
  Callback<Node> onTake, onMove, onDrop;

  void StayAboveBanner();  // sets `floor` to the upper edge of the ad banner
  Node Held() const { return IsHeld() ? held_ : Node(); }
  Vec Aim() const { return aim_; }          // where the finger wants the object; a physics body may still be on its way
  Vec TakenFrom() const { return place_; }  // where the held or last held object was picked up
  bool HasHardlyMoved() const { return hasHardlyMoved_; }  // the last touch ended near its start
  bool WasTapped() const { return wasTapped_; }            // HasHardlyMoved(), and the finger was lifted
  void LetGo();  // drops the object without any callback; this finger picks up nothing else

  // Hides the brush of a dropped tool in the next frame, unless the tool is held again by then. In this frame the brush
  // must still paint the end of the stroke: a flick may be over within a single frame.
  void HideBrushLater(Node tool, Node brush);

 protected:
  void HandleGrab(const Finger&) override;
  void HandleDrag(const Finger&) override;
  void HandleStandstill(const Finger&) override;
  void HandleRelease(const Finger&) override;

  bool KeepsFinger() const override { return bool(held_); }
  bool IsEmpty() const override { return !held_; }
  Vec RemainingOffset(Node node) const override { return aim_ - node.Position(); }
  EarlyFingers AcceptedEarlyFingers() const override { return {.restingOnColliders = true}; }
  virtual Node Find(const Finger&) const;
  virtual void Carry(Vec to);
  bool Accepts(Node) const;

  Node held_;

 private:
  Finger OnTarget(Finger) const;
  void KeepBodiesInReach() const;
  void PickUp(const Finger&);
  Vec Lifted(Vec point) const;
  void Follow(const Finger&);
  void IgnoreOwnLayer();
  void RestoreObjectLayer(Node node) const;
  void CatchUp(const Finger&);
  void PutBack(Node node);
  Vec PointOf(const Finger& finger) const;

  Vec grip_;      // offset from the lifted object to the finger
  Vec liftLeft_;  // how far the object still has to be lifted
  Vec aim_;
  Vec place_;          // where the object was picked up
  std::string layer_;  // the held object's own object layer, which ignoresOwnLayer replaces for a while
  Tween lifting_;
  bool isLooking_ = false, hasHardlyMoved_ = false, wasTapped_ = false;
  Event<Node> taken_, dropped_;
};

#endif
