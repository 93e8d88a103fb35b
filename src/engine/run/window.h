// The game in a window: fingers go in, pictures come out, and a frame lasts 1/60 s whatever the display does.
#ifndef ENGINE_RUN_WINDOW_H
#define ENGINE_RUN_WINDOW_H

#include <functional>
#include <string>

namespace engine {

bool OpenGameWindow(const std::string& title);                       // false: there is no display
bool NextFrameInWindow(const std::function<void()>& drawOver = {});  // false: the player has closed it

bool IsLate();           // this frame isn't drawn, to catch up with the time
bool WasSpacePressed();  // just before this frame, and not to write a text

// The game is put aside, and taken up again. While it is aside it stands still.
void WhenPutAside(std::function<void(bool isAside)>);

std::string DeviceLocale();  // "de-AT"; Chinese with its script, "zh-Hant-TW"; "" if the device does not say

}  // namespace engine
#endif
