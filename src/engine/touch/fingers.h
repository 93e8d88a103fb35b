// Input of touches, from the window as well as from tests and play scripts. Points are in pixels of the logical screen.
// Events that arrive during a frame are handled at the start of the next one.
#ifndef ENGINE_TOUCH_FINGERS_H
#define ENGINE_TOUCH_FINGERS_H

#include "engine/touches.h"

namespace engine {

void PressFinger(int index, Vec point);
void MoveFinger(int index, Vec point);
void LiftFinger(int index);
void LiftAllFingers();  // e.g. when the window loses the focus

namespace inside {

// Implemented by the UI. A finger that goes down on a widget belongs to the widget's screen until it is lifted or the
// screen closes.
struct Widgets {
  virtual ~Widgets() = default;
  virtual Node At(Vec point) const = 0;  // the screen of the widget that accepts touches at this point, if any
  // Called in every frame of a touch, including the first and the last
  virtual void Handle(Node widget, const Finger&) = 0;
};
inline Widgets* widgets = nullptr;

void HandleTouches();  // called once per frame

}  // namespace inside
}  // namespace engine
#endif
