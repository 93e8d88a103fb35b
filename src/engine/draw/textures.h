// Textures in GPU memory. They are uploaded when they are first used.
#ifndef ENGINE_DRAW_TEXTURES_H
#define ENGINE_DRAW_TEXTURES_H

#include "engine/draw/gpu.h"

namespace engine::draw {

void Bind(int unit, Texture, bool isSmall = false);  // binds no texture if it was freed; `isSmall`: uses mipmaps
unsigned FramebufferOf(Texture);                     // framebuffer that draws into the texture; 0 if it was freed
void NoteDrawnInto(Texture);
float TexelsOf(Texture);
std::uint32_t ChangesOf(Texture);  // counts the changes of its pixels

void HoldTextures(bool);  // while true, freed textures are kept, as the current frame may still draw them
void ForgetTextures();    // called when the OpenGL context is closed

}  // namespace engine::draw
#endif
