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
Vec WindowPixels();     // drawable size in pixels
Vec WindowSize();       // size in SDL's window coordinates, which touches use
float HighestWindow();  // height of a full-screen window, in pixels like WindowPixels

}  // namespace engine::draw
#endif
