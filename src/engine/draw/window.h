// Clips the content of scroll views and paged lists to their windows.
#ifndef ENGINE_DRAW_WINDOW_H
#define ENGINE_DRAW_WINDOW_H

#include "engine/draw/gpu.h"
#include "engine/objects/object.h"

namespace engine::inside {

// Adds a mask for each window among the node's parents that clips it. Returns false if nothing of it is visible.
bool AddWindows(Object&, std::vector<draw::Mask>&);

}  // namespace engine::inside
#endif
