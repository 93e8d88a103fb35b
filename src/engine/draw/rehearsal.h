// Shader warm-up. Without a GPU, the driver compiles each shader for every kind of texture and target when it first
// draws with them. That would delay the first level of each kind. So a tiny shape is drawn in all common combinations
// beforehand.
#ifndef ENGINE_DRAW_REHEARSAL_H
#define ENGINE_DRAW_REHEARSAL_H

namespace engine::draw {

// Draws one combination; call it between frames. Returns false if none is left, or if the device has a GPU.
bool RehearseNext();

}  // namespace engine::draw
#endif
