// What has been mended heals: its cracks fade while a light runs up over it.
#ifndef PUZZLES_SMALL_HEALING_H
#define PUZZLES_SMALL_HEALING_H

#include "game/level.h"

Tween Heal(Node whole);          // the same picture without its cracks, drawn over it and hidden so far
void RunLightOver(Node mended);  // over all that its picture covers

#endif
