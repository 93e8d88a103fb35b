// Opens OpenGL ES 3, in a window or without any display.
#ifndef ENGINE_DRAW_CONTEXT_H
#define ENGINE_DRAW_CONTEXT_H

#include <string>

#include "engine/values.h"

namespace engine::draw {

bool OpenWindow(const std::string& title, Vec screen);
bool OpenHidden();
void CloseContext();
void SwapWindow();
Vec WindowPixels();     // what can be drawn on
Vec WindowSize();       // in the units of fingers
float HighestWindow();  // in pixels like WindowPixels, when it fills the display

}  // namespace engine::draw
#endif
