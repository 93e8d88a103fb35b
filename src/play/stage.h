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

Rect ScreenRectOf(Node node);         // box around the node and all its visible descendants, in screen pixels
Rect ScreenRectOfPicture(Node node);  // box around the node's own image, without its descendants
Rect TileRectOf(Node node);    // the area that a tile of the node should show; its width is 0 if nothing is visible
Vec ScreenPointOf(Node node);  // screen position of the node's origin
Vec WorldToScreen(Vec world);  // screen position of a point in world space
Node WidgetAt(Vec point);      // the widget that would get a touch there
bool IsBelow(Node node, Node above);  // whether `node` is `above` itself or one of its descendants
std::optional<Vec> WhereToTouch(Node node, bool evenIfCovered);
// A point near the node's lower right edge, where most hands touch it. The search begins at `within`.
Vec RimOf(Node node, Vec within);
std::string WhatIsAbove(Node node);  // why the node can't be touched, for error messages
std::string TextOf(Node node);       // all visible texts in the node

}  // namespace play
#endif
