// Computes the score of a throw at a dartboard.
#ifndef LEVELS_ARCADE_DARTS_DARTBOARD_H
#define LEVELS_ARCADE_DARTS_DARTBOARD_H

#include "engine/values.h"

namespace Dartboard {

int SectorAt(float degrees);          // points of the sector at an angle, counter-clockwise from the right, -180 to 180
int CalculateScore(engine::Vec aim);  // `aim` is relative to the centre of the board; returns 0 for a miss

}  // namespace Dartboard
#endif
