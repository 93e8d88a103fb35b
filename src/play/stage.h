// Where things of the running game are, as a player sees them.
#ifndef PLAY_STAGE_H
#define PLAY_STAGE_H

#include "engine/node.h"

namespace play {

using namespace engine;

// "Board/0" is the first thing on the board, "Tray/Brush" the brush anywhere below the tray. Those that are seen go
// before hidden ones.
Node Find(std::string_view path);
std::vector<Node> FindAll(std::string_view path);

Rect PlaceOf(Node thing);              // around all that is seen of it, in pixels of the screen
Rect PlaceOfPicture(Node thing);       // the same without what is below it
Rect PlaceInTile(Node thing);          // what a tile of it is about; without a width if there is nothing to see
Vec PointOf(Node thing);               // where it stands
Vec PointInWorld(Vec world);           // the same for a point of the world
Node WidgetAt(Vec point);              // that would take a touch there
bool IsBelow(Node thing, Node above);  // or the thing itself
std::optional<Vec> WhereToTouch(Node thing, bool evenIfCovered);
Vec RimOf(Node thing, Vec within);    // at its lower right, from where most hands come
std::string WhatIsAbove(Node thing);  // for the message when it can't be touched
std::string TextOf(Node thing);       // all that is written on it

}  // namespace play
#endif
