// The layout of screens. They are drawn 1125 pixels wide; on wider displays, nodes near an edge stay near that edge.
#ifndef ENGINE_WIDGETS_AREA_H
#define ENGINE_WIDGETS_AREA_H

#include "engine/objects/object.h"

namespace engine::inside {

// Sets the scale of a new scene. A scene drawn for the screen becomes a screen, unless its parent is already on one. A
// scene drawn for a level keeps its size in pixels when it is put on a screen.
void StandOnScreen(Object& scene, float pixelsPerUnit);
void FitToScreen(Object& scene);

constexpr float longestClick = 20;  // in pixels; if a finger moves further, it is a drag

Rect AreaOf(const Object&);  // the node's rectangle in local space
Rect AreaWithAllBelow(Object&);
void SetArea(Object&, Rect);                              // also moves and stretches its children
void SetAnchor(NodeProperties&, std::string_view words);  // reads "top left", "bottom", "stretch"

}  // namespace engine::inside
#endif
