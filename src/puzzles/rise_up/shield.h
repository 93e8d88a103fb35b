// The shield follows the finger's movement, wherever the finger went down, and stays on the screen.
#ifndef PUZZLES_RISE_UP_SHIELD_H
#define PUZZLES_RISE_UP_SHIELD_H

#include "engine/body.h"
#include "game/level.h"

namespace RiseUp {

constexpr char shieldName[] = "circle";

class CirleDragScript : public Component {
 public:
  void Init();
  void Unload();
  void EnableTouch() { isMovable_ = true; }
  void DisableTouch() { isMovable_ = false; }  // the shield stops following the finger
  void SetTouchDownAndTouchUpCallback(Callback<> down, Callback<> up);

 protected:
  // The body that this finger moves; empty: none.
  virtual Ref<Body> BodyFor(const Finger&) { return object.Get<Body>(); }

 private:
  void HandleFingerDown(const Finger&) override;
  void HandleFingerUpdate(const Finger&) override;
  void HandleFingerUp(const Finger&) override;
  void Translate(Vec point);

  Ref<Body> held_;
  Vec grip_;  // the finger's position relative to the body
  bool isMovable_ = false;
  Callback<> touchDownCallback_, touchUpCallback_;
};

}  // namespace RiseUp
#endif
