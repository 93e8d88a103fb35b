// Textures as the graphics processor has them. They go there when they are first needed.
#ifndef ENGINE_DRAW_TEXTURES_H
#define ENGINE_DRAW_TEXTURES_H

#include "engine/draw/gpu.h"

namespace engine::draw {

void Bind(int unit, Texture, bool isSmall = false);  // gone ones are drawn as nothing. `isSmall`: with smaller copies
unsigned FramebufferOf(Texture);                     // to draw into it; 0 if it is gone
void NoteDrawnInto(Texture);
float TexelsOf(Texture);
std::uint32_t ChangesOf(Texture);  // how often its pixels have changed

void HoldTextures(bool);  // while a frame may still draw those that are freed
void ForgetTextures();    // their context is gone

}  // namespace engine::draw
#endif
