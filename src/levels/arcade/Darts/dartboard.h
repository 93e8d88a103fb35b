// What a throw at a dartboard counts. Points are seen from its middle.
#ifndef LEVELS_ARCADE_DARTS_DARTBOARD_H
#define LEVELS_ARCADE_DARTS_DARTBOARD_H

#include "engine/values.h"

namespace Dartboard {

int SectorAt(float degrees);          // counter-clockwise from the right, -180 to 180
int CalculateScore(engine::Vec aim);  // 0: a miss

}  // namespace Dartboard
#endif
