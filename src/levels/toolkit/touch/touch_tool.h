// What follows a finger. All tools stand on this.
#ifndef LEVELS_TOOLKIT_TOUCH_TOUCH_TOOL_H
#define LEVELS_TOOLKIT_TOUCH_TOUCH_TOOL_H

#include "game/level.h"

// From its press to its release it follows one finger, that of whoever came first. Tools differ in whom they are meant
// by, and in what they make of it: they override the functions below.
class TouchTool : public Component {
 public:
  Callback<> touchDownCallback, touchUpCallback;
  void SetTouchDownAndTouchUpCallback(Callback<> down, Callback<> up);

  // Off at first. A finger that is down when they are switched on again goes on with what it holds.
  void EnableTouchInput();
  void DismissTouchInput();
  virtual void Load() { EnableTouchInput(); }
  virtual void Unload() { DismissTouchInput(); }

  // It is still held, but doesn't follow.
  void EnableTouch() { enabled_ = true; }
  void DisableTouch() { enabled_ = false; }
  bool IsHeld() const { return isTouchDown_; }

 protected:
  virtual bool IsMeantBy(const Finger&) const { return true; }
  virtual void HandlePress(const Finger&) { touchDownCallback(); }
  virtual void HandleDrag(const Finger&) {}        // in every frame
  virtual void HandleStandstill(const Finger&) {}  // the same while DisableTouch holds it
  virtual void HandleRelease(const Finger&) { touchUpCallback(); }

  // For tools that are taken by themselves: BeforeFirstFrame gives those without a collider a box.
  void MakeTouchable();
  bool IsOnMe(const Finger&) const;      // and on no other tool that lies above it
  void Drop() { isTouchDown_ = false; }  // without a word: the finger has to come again

  bool enabled_ = false;  // it follows

 private:
  void HandleFingerDown(const Finger&) override;
  void HandleFingerUpdate(const Finger&) override;
  void HandleFingerUp(const Finger&) override;

  bool isTouchDown_ = false, isListening_ = false;
};

#endif
