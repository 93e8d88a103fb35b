// The graphics processor, and the screen or the texture that it draws into.
#ifndef ENGINE_DRAW_DEVICE_H
#define ENGINE_DRAW_DEVICE_H

#include "engine/draw/gpu.h"

namespace engine::draw {

struct Device {
  enum class State { Closed, Open, Blank };
  Display display = Display::Hidden;
  State state = State::Closed;
  Vec screen{1125, 2436};
  Texture hiddenScreen;
  bool isSmall = false;    // no window can show half of the screen's pixels each way
  bool isThrifty = false;  // a player waits for each picture, and there is no graphics processor to make it
  bool keepsFreedMemory = false;
  bool isNewFrame = true;
  size_t rehearsed = 0;  // steps

  bool IsOpen() const { return state == State::Open; }
};
inline constinit Device device;

bool OpenIfHidden();  // a hidden display opens when it is first needed. False: nothing can be drawn

Texture ScreenOr(Texture target);                  // none: the window
Rect PlaceOn(Texture target);                      // the part of it that is drawn on
void Aim(Texture target);                          // what follows is drawn there
void Clear(Texture target, std::optional<Color>);  // the one aimed at; the bars beside a window's screen in any case
void SetClearColor(Color);

}  // namespace engine::draw
#endif
