// Tutorial hands in the level itself, which show a gesture.
#ifndef LEVELS_TOOLKIT_GUIDE_GUIDES_H
#define LEVELS_TOOLKIT_GUIDE_GUIDES_H

#include "game/level.h"

// A hand is visible until the handle is destroyed, and moves along with the node `on`. `place` is in that node's local
// space.
//   Lasting guide = ShowSlideGuide(lever_, {0.4, 3.4});
enum class Slide { Down, Up, Right };
Lasting ShowSlideGuide(Node on, Vec place, Slide = Slide::Down, float scale = 0.5f);
Lasting ShowTapGuide(Node on, Vec place, float scale = 0.5f);
Lasting ShowDragGuide(Node on, Vec from, Vec to, Seconds = 0.9s);  // points in world space; also works on a UI screen
Lasting ShowStrokeGuide(Node on, std::vector<Vec> path, Seconds);  // moves the hand along the path, in world space
Lasting ShowPinchGuide(Node on, Vec place);
Lasting Beckon(Node node);  // sparkles around the node

// The area where a finger can grab the node, in world space: its first collider, else its visible parts.
Rect GrabArea(Node node);

bool IsAnybodyPlaying();  // whether a finger is down, apart from fingers that only rest on the screen

// The returned function is true once the player has touched nothing for this time. Needed where Remind shows no hand:
// in 3D levels and on UI screens.
//   co_await Until(WatchForQuiet(4s));
std::function<bool()> WatchForQuiet(Seconds forSoLong);

#endif
