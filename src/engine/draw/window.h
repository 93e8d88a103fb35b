// Lists and their like are seen through a window: what reaches beyond its edges is cut off.
#ifndef ENGINE_DRAW_WINDOW_H
#define ENGINE_DRAW_WINDOW_H

#include "engine/draw/gpu.h"
#include "engine/objects/object.h"

namespace engine::inside {

// The windows above a thing that cut something off it. False: it isn't seen at all.
bool AddWindows(Object&, std::vector<draw::Mask>&);

}  // namespace engine::inside
#endif
