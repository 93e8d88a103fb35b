// Base classes of everything that follows a finger. Levels use what is built on them: Tool, Picker and the gestures.
#ifndef LEVELS_TOOLKIT_TOUCH_FINGER_FOLLOWER_H
#define LEVELS_TOOLKIT_TOUCH_FINGER_FOLLOWER_H

#include "game/level.h"

// Follows one finger from its press to its release: the first for which IsMeantBy is true. Fingers that only rest on
// the screen are ignored. With Pause::WithSecondFinger it stops while two fingers move, and then follows the one that
// stays down. Subclasses override the functions below to choose their presses, and to handle the drag.
class FingerFollower : public Component {
 public:
  enum class Pause { OverButtons, WithSecondFinger };
  Pause pauses = FromScene("pauses", Pause::OverButtons);  // when it doesn't follow the finger

  Callback<> touchDownCallback, touchUpCallback;
  void SetTouchDownAndTouchUpCallback(Callback<> down, Callback<> up);

  // Touch input is disabled at first. While it is disabled, no callbacks are called. If the finger still holds the
  // object when touch input is enabled again, the drag goes on. If another finger went down while touch input was
  // disabled, that finger can then pick the object up.
  void EnableTouchInput() { Switch(true, true); }
  void DismissTouchInput() { Switch(false, false); }
  virtual void Load() { EnableTouchInput(); }
  virtual void Unload() { DismissTouchInput(); }

  // After DisableTouch the object can still be pressed and released, but doesn't follow the finger.
  void EnableTouch() { Switch(isListening_, true); }
  void DisableTouch() { Switch(isListening_, false); }
  bool IsHeld() const { return isHeld_; }

  // Finds the target that the player meant when dropping an object. Moves the object to several positions and calls
  // `find` at each, until the result isn't empty: first where the object would be if it didn't lag behind the finger,
  // then under the finger, then where it is now. Use this for every drop, so that all levels are equally forgiving.
  template <class F> auto FindWhereLetGo(Node node, F find) const {
    const Vec place = node.LocalPosition();
    decltype(find()) found{};
    for (Vec there : WhereLetGo(node)) {
      node.SetPosition(there);
      found = find();
      node.SetLocalPosition(place);
      if (found) break;
    }
    return found;
  }

 protected:
  virtual bool IsMeantBy(const Finger&) const { return true; }
  virtual void HandleGrab(const Finger&) { touchDownCallback(); }
  virtual void HandleDrag(const Finger&) {}  // called in every frame, even if the finger rests
  // Called instead of HandleDrag while DisableTouch or a second finger stops the drag, and when another finger takes
  // over
  virtual void HandleStandstill(const Finger&) {}
  virtual void HandleRelease(const Finger&) { touchUpCallback(); }
  virtual void WhenSwitched() {}
  virtual bool IsEmpty() const { return false; }  // whether the finger drags nothing, so that another may take over

  bool IsListening() const { return isListening_; }
  bool IsFollowing() const { return isFollowing_; }

  // For subclasses whose own node must be pressed. Call MakeTouchable in BeforeFirstFrame: it adds a box collider if
  // there is none.
  void MakeTouchable();
  bool IsOnMe(const Finger& finger) const { return ToolUnder(finger) == object; }
  void Drop() { isHeld_ = false; }  // ends the touch without calling HandleRelease; the finger has to press again

  // Which touches may pick the object up although they began before touch input was enabled
  virtual EarlyFingers AcceptedEarlyFingers() const { return {}; }

  Vec FingerAt() const { return finger_; }
  void SetFingerAt(Vec place) { finger_ = place; }
  void SetGrabPoint(Node taken, const Finger&);  // remembers where on the node the finger grabbed it

  // How far the node lags behind the finger, in world units
  virtual Vec RemainingOffset(Node /*thing*/) const { return {}; }
  // Points of the node that the player may have aimed with, in world space
  virtual std::vector<Vec> PointsMeant(Node node) const;

  // If the level leaves a dropped object behind the ad banner, a button or the edge of the screen, moves the object to
  // where the player can pick it up again.
  Sequence BringIntoReach(Node node);

 private:
  static Node ToolUnder(const Finger&);
  static Node TopmostAt(Vec screenPoint);
  std::vector<Vec> WhereLetGo(Node node) const;
  void Switch(bool isListening, bool isFollowing);
  void Forget();
  bool HasCompany(const Finger& finger) const { return pauses == Pause::WithSecondFinger && !finger.isAlone; }
  void HandleFingerDown(const Finger&) override;
  void HandleFingerUpdate(const Finger&) override;
  void HandleFingerUp(const Finger&) override;

  bool isHeld_ = false, isListening_ = false, isFollowing_ = false;
  Vec finger_;     // last position in world space
  Node taken_;     // the node that the finger grabbed
  Vec grabPoint_;  // in the local space of taken_
};

// Handles whole gestures instead of single fingers. TakeGestures runs from EnableTouchInput to DismissTouchInput.
class GestureScript : public Component {
 public:
  void EnableTouchInput() { gestures_.Stop(), gestures_ = TakeGestures(); }
  void DismissTouchInput() { gestures_.Stop(); }
  void Unload() { DismissTouchInput(); }

 private:
  virtual Sequence TakeGestures() = 0;
  Sequence gestures_;
};

// An event that happens repeatedly, and that coroutines await with Next(). Tell resumes them at once, not in the next
// frame, so that they miss nothing that happens in quick succession.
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
