// What follows a finger. Tool, Picker and the gestures stand on this; a level has no need to.
#ifndef LEVELS_TOOLKIT_TOUCH_FINGER_FOLLOWER_H
#define LEVELS_TOOLKIT_TOUCH_FINGER_FOLLOWER_H

#include "game/level.h"

// From its press to its release it follows one finger, the first that means it. A finger that rests beside it doesn't
// count. One that pauses WithSecondFinger, while both move, goes on with whichever of the two stays. Its kinds differ
// in whom they are meant by, and in what they make of it: they override the functions below.
class FingerFollower : public Component {
 public:
  enum class Pause { OverButtons, WithSecondFinger };
  Pause pauses = FromScene("pauses", Pause::OverButtons);  // when it doesn't follow

  Callback<> touchDownCallback, touchUpCallback;
  void SetTouchDownAndTouchUpCallback(Callback<> down, Callback<> up);

  // Off at first, and then it tells of nothing. A finger that is down when it is switched on again goes on with what it
  // holds, and one that has come meanwhile takes it up then.
  void EnableTouchInput() { Switch(true, true); }
  void DismissTouchInput() { Switch(false, false); }
  virtual void Load() { EnableTouchInput(); }
  virtual void Unload() { DismissTouchInput(); }

  // It is still held and let go, but doesn't follow.
  void EnableTouch() { Switch(isListening_, true); }
  void DisableTouch() { Switch(isListening_, false); }
  bool IsHeld() const { return isHeld_; }

  // The one rule for where something is let go. `find` is asked for its place there, first where the thing is, or would
  // be if it didn't lag behind the finger; then where the finger is; and at last where it has got to by now.
  template <class F> auto FindWhereLetGo(Node thing, F find) const {
    const Vec place = thing.LocalPosition();
    decltype(find()) found{};
    for (Vec there : WhereLetGo(thing)) {
      thing.SetPosition(there);
      found = find();
      thing.SetLocalPosition(place);
      if (found) break;
    }
    return found;
  }

 protected:
  virtual bool IsMeantBy(const Finger&) const { return true; }
  virtual void HandleGrab(const Finger&) { touchDownCallback(); }
  virtual void HandleDrag(const Finger&) {}        // in every frame
  virtual void HandleStandstill(const Finger&) {}  // the same while DisableTouch or a second finger holds it, or
                                                   // when another finger takes over
  virtual void HandleRelease(const Finger&) { touchUpCallback(); }
  virtual void WhenSwitched() {}
  virtual bool IsEmpty() const { return false; }  // its finger leads nothing: another that moves comes from its press

  bool IsListening() const { return isListening_; }
  bool IsFollowing() const { return isFollowing_; }

  // For those that are taken by themselves: BeforeFirstFrame gives one without a collider a box.
  void MakeTouchable();
  bool IsOnMe(const Finger& finger) const { return ToolUnder(finger) == object; }
  void Drop() { isHeld_ = false; }  // without a word: the finger has to come again

  // Which touches may take it up that began before it was switched on
  virtual EarlyFingers AcceptedEarlyFingers() const { return {}; }

  Vec FingerAt() const { return finger_; }
  void SetFingerAt(Vec place) { finger_ = place; }
  void SetGrabPoint(Node taken, const Finger&);  // at which the finger has it

  virtual Vec RemainingOffset(Node /*thing*/) const { return {}; }  // of what lags behind the finger
  virtual std::vector<Vec> PointsMeant(Node thing) const;           // of it, by the finger that lets it go

  // What was let go behind the banner, a button or an edge, and is left there, comes out: nobody could take it again.
  Sequence BringIntoReach(Node thing);

 private:
  static Node ToolUnder(const Finger&);
  static Node TopmostAt(Vec screenPoint);
  std::vector<Vec> WhereLetGo(Node thing) const;
  void Switch(bool isListening, bool isFollowing);
  void Forget();
  bool HasCompany(const Finger& finger) const { return pauses == Pause::WithSecondFinger && !finger.isAlone; }
  void HandleFingerDown(const Finger&) override;
  void HandleFingerUpdate(const Finger&) override;
  void HandleFingerUp(const Finger&) override;

  bool isHeld_ = false, isListening_ = false, isFollowing_ = false;
  Vec finger_;     // where in the world it was last
  Node taken_;     // by it
  Vec grabPoint_;  // in units of that
};

// It hears of gestures, not of fingers, from EnableTouchInput to DismissTouchInput.
class GestureScript : public Component {
 public:
  void EnableTouchInput() { gestures_.Stop(), gestures_ = TakeGestures(); }
  void DismissTouchInput() { gestures_.Stop(); }
  void Unload() { DismissTouchInput(); }

 private:
  virtual Sequence TakeGestures() = 0;
  Sequence gestures_;
};

// Something that happens again and again. All who wait for it go on right then, so the quickest flick isn't missed.
template <class T> class Event {
 public:
  Answer<T> Next() { return waiting_.emplace_back().Ask(); }
  void Tell(T value) {
    for (PendingAnswer<T>& one : std::exchange(waiting_, {})) one.Give(value);
  }

 private:
  std::vector<PendingAnswer<T>> waiting_;
};

#endif
