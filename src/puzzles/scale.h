// Notes that climb, for what goes on and on.
#ifndef PUZZLES_SCALE_H
#define PUZZLES_SCALE_H

#include "game/sound_mgr.h"

constexpr SoundName scale[] = {"blockflight_1",  "blockflight_2",  "blockflight_3", "blockflight_4", "blockflight_5",
                               "blockflight_6",  "blockflight_7",  "blockflight_8", "blockflight_9", "blockflight_10",
                               "blockflight_11", "blockflight_12", "blockflight_14"};

#endif
