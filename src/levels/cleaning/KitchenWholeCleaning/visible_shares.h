// How much is seen of things that lie on each other.
#ifndef LEVELS_CLEANING_KITCHENWHOLECLEANING_VISIBLE_SHARES_H
#define LEVELS_CLEANING_KITCHENWHOLECLEANING_VISIBLE_SHARES_H

#include <vector>

#include "engine/values.h"

// For each outline, the topmost first: the share of it that lies in the view and below no other, counted on a grid of
// such cells. It is 0 for one that covers no cell at all.
std::vector<float> VisibleShares(const std::vector<std::vector<engine::Vec>>& outlines, engine::Rect view, float cell);

#endif
