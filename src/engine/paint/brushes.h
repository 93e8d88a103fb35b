// All that can be painted on, and the moment at which it is.
#ifndef ENGINE_PAINT_BRUSHES_H
#define ENGINE_PAINT_BRUSHES_H

#include <functional>
#include <map>
#include <vector>

#include "engine/coverage.h"

namespace engine::inside {

inline std::vector<CoverageLayer*> layers;  // in no order
void UseBrushes();                          // all has moved, also after `AfterMoves`

// What is left for brushes to do: around its largest patch, in the world
inline std::map<const CoverageLayer*, std::function<Rect()>> leftOf;
inline Rect WhatIsLeft(const Ref<CoverageLayer>& layer) { return leftOf.at(layer.operator->())(); }

}  // namespace engine::inside
#endif
