// The one way of picking up things that lie about, one at a time. What has a turn of its own is a Tool.
#ifndef LEVELS_TOOLKIT_CARRY_PICKER_H
#define LEVELS_TOOLKIT_CARRY_PICKER_H

#include <limits>

#include "levels/toolkit/touch/finger_follower.h"

// It sits on the level, and works from EnableTouchInput to DismissTouchInput. Unless the scene says more, the topmost
// thing that is seen under the finger, or else has its collider there, comes along as the finger took it, and stays on
// the screen. So do all bodies that it could take, until their colliders are off; others may fall out of view.
//   picker_->EnableTouchInput();
//   while (!AreAllPaired()) Swap(co_await picker_->Dropped());
//   picker_->DismissTouchInput();
// The player doesn't wait: a level that waits for something else between two drops hears of them by onDrop.
class Picker : public FingerFollower {
 public:
  // ---- What it takes, by words in names
  using Words = std::vector<std::string>;
  Words takes = FromScene("takes", Words());                       // only these; none: all
  Words refuses = FromScene("refuses", Words());                   // not these, nor what lies below them
  Words ignores = FromScene("ignores", Words());                   // the finger passes through these
  bool takesInPassing = FromScene("takesInPassing", false);        // an empty finger takes what it slides onto
  bool takesWhileResting = FromScene("takesWhileResting", false);  // and what comes under it while it rests
  std::function<Node(Node hit, const Finger&)> choose;  // the level's last word: what is taken for it, if anything

  // ---- How it lifts
  enum class Lift { None, Raised, AboveFinger };
  Lift lift = FromScene("lift", Lift::None);
  static float UsualHeight() { return MainCamera()->Size() / 9; }  // so that a finger doesn't hide it, in any view
  float height = FromScene("height", UsualHeight());
  Seconds liftTime = FromScene("liftTime", 0s);
  int order = FromScene("order", 0);                 // in which it is drawn from then on; 0: as it was
  bool stopsMoves = FromScene("stopsMoves", false);  // those that the thing was making
  bool sways = FromScene("sways", false);

  // ---- How it carries
  bool keepsGrip = FromScene("keepsGrip", true);  // held up at an edge, a thing waits for the finger to come back
  bool avoidsButtons = FromScene("avoidsButtons", false);  // it stays between the banner and the upper buttons
  float floor = FromScene("floor", std::numeric_limits<float>::lowest());
  std::optional<Rect> area;  // of the world, in which it stays in place of the screen
  // so much faster than the finger it goes up and down; not with AboveFinger
  float verticalSpeed = FromScene("verticalSpeed", 1);
  Words onlySideways = FromScene("onlySideways", Words());  // these aren't lifted, and only go sideways
  float bodySpeed = FromScene("bodySpeed", 0);  // above 0 a thing with a body pushes others aside, at most so fast
  bool ignoresOwnLayer = false;                 // then only what lies in another object layer is pushed, or stops it

  // ---- What a level waits for, or hears of while it waits for something else
  Answer<Node> Taken() { return taken_.Next(); }
  Answer<Node> Dropped() { return dropped_.Next(); }
  Callback<Node> onTake, onMove, onDrop;

  void StayAboveBanner();  // that is the floor from now on
  Node Held() const { return IsHeld() ? held_ : Node(); }
  Vec Aim() const { return aim_; }          // where the finger wants it. A body may still be on its way there
  Vec TakenFrom() const { return place_; }  // where it was before, or the last one
  bool HasHardlyMoved() const { return hasHardlyMoved_; }  // that one: the finger has hardly moved
  bool WasTapped() const { return wasTapped_; }  // the same, and it was lifted: a thumb that gives way taps nothing
  void LetGo();                                  // out of the hand, and nobody is told. This finger takes nothing else

  // Hides the brush of a tool that was let go, unless that is in the hand again by then. Not before the next frame:
  // brushes paint late in this one, and a flick is over by then.
  void HideBrushLater(Node tool, Node brush);

 protected:
  void HandleGrab(const Finger&) override;
  void HandleDrag(const Finger&) override;
  void HandleStandstill(const Finger&) override;
  void HandleRelease(const Finger&) override;

  bool KeepsFinger() const override { return bool(held_); }
  bool IsEmpty() const override { return !held_; }
  Vec RemainingOffset(Node thing) const override { return aim_ - thing.Position(); }
  EarlyFingers AcceptedEarlyFingers() const override { return {.takeThings = true}; }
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
  void RestoreObjectLayer(Node thing) const;
  void CatchUp(const Finger&);
  void PutBack(Node thing);
  Vec PointOf(const Finger& finger) const;

  Vec grip_;      // where the finger has the thing once it is lifted, seen from the thing
  Vec liftLeft_;  // how far it still is from there
  Vec aim_;
  Vec place_;          // where it was taken
  std::string layer_;  // that of the thing, while it passes its like
  Tween lifting_;
  bool isLooking_ = false, hasHardlyMoved_ = false, wasTapped_ = false;
  Event<Node> taken_, dropped_;
};

#endif
