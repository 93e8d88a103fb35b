// Computes how much of each object in a pile is visible.
#ifndef LEVELS_CLEANING_KITCHENWHOLECLEANING_VISIBLE_FRACTIONS_H
#define LEVELS_CLEANING_KITCHENWHOLECLEANING_VISIBLE_FRACTIONS_H

#include <vector>

#include "engine/values.h"

// Takes the outlines from front to back, and returns the visible fraction of each: in view, and not covered by others.
// The fraction is measured on a grid with cells of size `cell`; an outline that covers no cell gets 0.
std::vector<float> VisibleFractions(const std::vector<std::vector<engine::Vec>>& outlines, engine::Rect view,
                                    float cell);

#endif
