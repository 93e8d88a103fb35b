// The one source of fingers: the window, tests and play scripts speak to it alike. Points are pixels of the logical
// screen. What arrives during a frame is handled at the start of the next one.
#ifndef ENGINE_TOUCH_FINGERS_H
#define ENGINE_TOUCH_FINGERS_H

#include "engine/touches.h"

namespace engine {

void PressFinger(int index, Vec point);
void MoveFinger(int index, Vec point);
void LiftFinger(int index);
void LiftAllFingers();  // the window has lost them

namespace inside {

// The side of the screens. A finger that goes down on a widget is theirs until it is lifted.
struct Widgets {
  virtual ~Widgets() = default;
  virtual Node At(Vec point) const = 0;                 // the one that takes touches there, if any
  virtual void Handle(Node widget, const Finger&) = 0;  // in every frame, also in its first and its last one
};
inline Widgets* widgets = nullptr;

void HandleTouches();  // in each frame

}  // namespace inside
}  // namespace engine
#endif
