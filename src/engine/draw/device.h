// The OpenGL device: the game's logical screen, and the texture that it is rendered to.
#ifndef ENGINE_DRAW_DEVICE_H
#define ENGINE_DRAW_DEVICE_H

#include "engine/draw/gpu.h"

namespace engine::draw {

struct Device {
  enum class State { Closed, Open, Blank };
  Display display = Display::Hidden;
  State state = State::Closed;
  Vec screen{1125, 2436};
  Texture picture;        // texture that the screen is rendered to
  bool isSmall = false;   // the display's height in pixels is at most half of the logical screen's
  bool hasNoGpu = false;  // true in a window without a GPU: then drawing saves all the work it can
  // The texture that the window shows, its change count, and the window's size.
  std::optional<std::tuple<Texture, std::uint32_t, Vec>> shown;
  size_t warmUpSteps = 0;  // steps that WarmUpNext has run

  bool IsOpen() const { return state == State::Open; }
};
inline constinit Device device;

bool OpenIfHidden();  // opens a hidden display on first use; returns whether anything can be drawn

void ShowFrameAgain();             // makes the next ShowFrame present the screen even if it is unchanged
Texture ScreenOr(Texture target);  // returns the screen's texture if `target` is empty
void SetClearColor(Color);

}  // namespace engine::draw
#endif
