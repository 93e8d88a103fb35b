// Moves a node vertically, relative to its position.
#ifndef FOUNDATION_ENGINE_EXTENSION_H
#define FOUNDATION_ENGINE_EXTENSION_H

#include "engine/engine.h"

namespace EngineExtension {

inline void AddLocalPositionY(Node node, float y) { node.SetLocalPosition({.y = node.LocalPosition().y + y}); }

}  // namespace EngineExtension

#endif
