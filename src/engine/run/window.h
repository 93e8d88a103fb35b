// Runs the game in a window: passes touches on to it, and shows its frames. A frame lasts 1/60 s on any display.
#ifndef ENGINE_RUN_WINDOW_H
#define ENGINE_RUN_WINDOW_H

#include <functional>
#include <string>

namespace engine {

bool OpenGameWindow(const std::string& title);                       // false: there is no display
bool NextFrameInWindow(const std::function<void()>& drawOver = {});  // false: the player has closed the window

bool IsLate();           // the game is late, so the current frame isn't drawn
bool WasSpacePressed();  // since the last frame, while no text field had the focus

// Sets the function that is called when the game goes into the background, where it is paused, and when it returns.
void WhenPutAside(std::function<void(bool isAside)>);

std::string DeviceLocale();  // "de-AT"; Chinese with its script, "zh-Hant-TW"; "" if the device doesn't tell

}  // namespace engine
#endif
