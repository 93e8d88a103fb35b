// A level file of the one-line puzzle. tools/figures writes these files.
#ifndef PUZZLES_ONELINE_DOT_LEVEL_MODEL_H
#define PUZZLES_ONELINE_DOT_LEVEL_MODEL_H

#include "engine/store/record.h"

namespace Dot {

// Figures are drawn on a canvas in pixels, with y pointing down. The table "Dot_Pos" maps each grid number to a pixel.
constexpr engine::Vec canvasMiddle{810, 980};
constexpr float canvasWidth = 1620;

struct DotLineModel {
  int StartGridPosition = -1, EndGridPosition = -1;
  bool IsDoubleLine = false;     // may be drawn twice
  bool HasOneDirection = false;  // can only be drawn from start to end; no effect on double links
  RECORD(StartGridPosition, EndGridPosition, IsDoubleLine, HasOneDirection)
};

struct Patch {
  engine::Color Color;
  std::vector<engine::Vec> Corners;
  RECORD(Color, Corners)
};

struct Spot {
  engine::Color Color;
  engine::Vec Middle;
  float Radius = 0;
  bool IsEye = false;
  RECORD(Color, Middle, Radius, IsEye)
};

struct DotLevelModel {
  std::vector<DotLineModel> Links;  // in the order of a stroke that wins

  // The figure's colours, if any. Areas are faintly visible from the start, the rest only in the finished figure.
  std::vector<Patch> Areas, Paints;
  std::vector<Spot> Spots;
  RECORD(Links, Areas, Paints, Spots)
};

}  // namespace Dot
#endif
