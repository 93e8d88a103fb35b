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
  Texture picture;         // of the screen
  bool isSmall = false;    // no window can show half of the screen's pixels each way
  bool isThrifty = false;  // a player waits for each picture, and there is no graphics processor to make it
  std::optional<std::tuple<Texture, std::uint32_t, Vec>> shown;  // by the window: the picture, and its state and place
  size_t rehearsed = 0;                                          // steps

  bool IsOpen() const { return state == State::Open; }
};
inline constinit Device device;

bool OpenIfHidden();  // a hidden display opens when it is first needed. False: nothing can be drawn

void ShowFrameAgain();             // at the next ShowFrame in any case: the window has lost it
Texture ScreenOr(Texture target);  // none: the picture of the screen
void SetClearColor(Color);

}  // namespace engine::draw
#endif
