// Shader warm-up. Without a GPU, the driver compiles each shader for every kind of texture and target when it first
// draws with them. So that no level has to wait for that, a tiny shape is drawn in all common combinations beforehand.
#ifndef ENGINE_DRAW_WARM_UP_H
#define ENGINE_DRAW_WARM_UP_H

namespace engine::draw {

// Draws one combination; call it between frames. Returns false if none is left, or if the device has a GPU.
bool WarmUpNext();

}  // namespace engine::draw
#endif
