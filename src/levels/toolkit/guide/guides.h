// A hand in the level itself that shows what to do.
#ifndef LEVELS_TOOLKIT_GUIDE_GUIDES_H
#define LEVELS_TOOLKIT_GUIDE_GUIDES_H

#include "game/level.h"

// It stays, and moves along with the thing that it is shown on, as long as it is kept.
//   Lasting guide = ShowSlideGuide(lever_, {0.4, 3.4});  // as seen from the lever
enum class Slide { Down, Up, Right };
Lasting ShowSlideGuide(Node on, Vec place, Slide = Slide::Down, float scale = 0.5f);
Lasting ShowTapGuide(Node on, Vec place, float scale = 0.5f);
Lasting ShowDragGuide(Node on, Vec from, Vec to, Seconds = 0.9s);  // points of the world. It may be on a screen, too
Lasting ShowStrokeGuide(Node on, std::vector<Vec> path, Seconds);  // the same through all these points
Lasting ShowPinchGuide(Node on, Vec place);
Lasting Beckon(Node thing);  // it sparkles

Rect PlaceOf(Node thing);  // where a finger takes it. One that is drawn in parts may be taken by one of them

bool IsAnybodyPlaying();  // a finger that rests on the glass isn't

// Where `Remind` has no hand, in space or on a screen, a guide may come by itself: co_await Until(Untouched(4s));
std::function<bool()> Untouched(Seconds forSoLong);

#endif
