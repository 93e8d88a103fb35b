// A level file of the one-line puzzle. tools/figures writes these files.
#ifndef PUZZLES_ONELINE_DOT_LEVEL_MODEL_H
#define PUZZLES_ONELINE_DOT_LEVEL_MODEL_H

#include "engine/store/record.h"

namespace Dot {

// Figures lie on a canvas, with y pointing down. The table "Dot_Pos" has the pixel of each grid number.
constexpr engine::Vec canvasMiddle{810, 980};
constexpr float canvasWidth = 1620;

struct DotLineModel {
  int StartGridPosition = -1, EndGridPosition = -1;
  bool IsDoubleLine = false;     // it may be drawn twice
  bool HasOneDirection = false;  // only from its start to its end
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
  std::vector<DotLineModel> Links;  // as one stroke that wins draws them

  // Its colours, if it has any. Areas shimmer through from the start; the rest comes when it is finished.
  std::vector<Patch> Areas, Paints;
  std::vector<Spot> Spots;
  RECORD(Links, Areas, Paints, Spots)
};

}  // namespace Dot
#endif
