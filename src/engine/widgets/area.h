// Screens are drawn 1125 wide. On wider ones things keep to the edges that they belong to.
#ifndef ENGINE_WIDGETS_AREA_H
#define ENGINE_WIDGETS_AREA_H

#include "engine/objects/object.h"

namespace engine::inside {

// A picture for the screen becomes one, unless it is put onto another. One for the world keeps its size there.
void StandOnScreen(Object& scene, float pixelsPerUnit);
void FitToScreen(Object& scene);

constexpr float longestClick = 20;  // pixels that a finger moves before it drags

Rect AreaOf(const Object&);  // the room that a thing takes, in its own units
Rect AreaWithAllBelow(Object&);
void SetArea(Object&, Rect);                        // what is below it follows
void SetAnchor(Features&, std::string_view words);  // "top left", "bottom", "stretch"

}  // namespace engine::inside
#endif
