// Clips the content of scroll views and paged lists to their windows.
#ifndef ENGINE_DRAW_WINDOW_H
#define ENGINE_DRAW_WINDOW_H

#include "engine/draw/gpu.h"
#include "engine/objects/object.h"

namespace engine::inside {

// Adds a mask for each parent's window that clips the node. Returns false if nothing of the node is visible.
bool AddWindows(Object&, std::vector<draw::Mask>&);

}  // namespace engine::inside
#endif
