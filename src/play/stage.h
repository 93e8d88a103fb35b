// Finds nodes in the running game, and their positions on the screen.
#ifndef PLAY_STAGE_H
#define PLAY_STAGE_H

#include "engine/node.h"

namespace play {

using namespace engine;

// "Board/0" is the first child of the board, "Tray/Brush" a brush at any depth in the tray. Find prefers a visible node
// to a hidden one.
Node Find(std::string_view path);
std::vector<Node> FindAll(std::string_view path);

Rect PlaceOf(Node thing);         // box around the node and all its visible descendants, in screen pixels
Rect PlaceOfPicture(Node thing);  // box around the node's own image, without its descendants
Rect PlaceInTile(Node thing);     // the area that a tile of the node should show; its width is 0 if nothing is visible
Vec PointOf(Node thing);          // screen position of the node's origin
Vec PointInWorld(Vec world);      // screen position of a point in world space
Node WidgetAt(Vec point);         // screen whose widget would get a touch there; empty if there is no widget
bool IsBelow(Node thing, Node above);  // whether `thing` is `above` itself or one of its descendants
std::optional<Vec> WhereToTouch(Node thing, bool evenIfCovered);
// A point near the node's lower right edge, where most hands touch it. The search begins at `within`.
Vec RimOf(Node thing, Vec within);
std::string WhatIsAbove(Node thing);  // why the node can't be touched, for error messages
std::string TextOf(Node thing);       // all visible texts in the node

}  // namespace play
#endif
