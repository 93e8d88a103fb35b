// The two files of a sheet of the paper fold. Their points are pixels of a square picture of 512 pixels, from its upper
// left corner.
#ifndef PUZZLES_FOLD_FOLD_DATA_H
#define PUZZLES_FOLD_FOLD_DATA_H

#include "engine/store/record.h"

namespace Fold {

using engine::Vec;

constexpr float ImageWidth = 512, ImageHeight = 512;
constexpr float printPixels = 1024;  // width of the picture that is printed on the sheet
constexpr float sheetSize = 5.12f;   // width of the sheet in world units; its centre is the origin
constexpr int mostLines = 9;

constexpr Vec ImageToWorldPosition(Vec imagePos, float width = 0, float height = 0) {
  return Vec(imagePos.x / (width == 0 ? ImageWidth : width) - 0.5f,
             0.5f - imagePos.y / (height == 0 ? ImageHeight : height)) *
         sheetSize;
}
constexpr Vec WorldToImagePosition(Vec point) {
  return {(point.x / sheetSize + 0.5f) * ImageWidth, (0.5f - point.y / sheetSize) * ImageHeight};
}

struct FoldLevelData {
  std::string FoldDataId = "Test", MainTextName = "1";
  float OffsetX = 0, OffsetY = 0;  // centre of the motif, in pixels of the print; 0, 0: the middle of the print
  std::string FrontColor = "#FFFFFF";
  RECORD(FoldDataId, MainTextName, OffsetX, OffsetY, FrontColor)
};

struct PointInfo {
  Vec imagePos;
  Vec WorldPos() const { return ImageToWorldPosition(imagePos); }
  RECORD(imagePos)
};

// A fold line: the part of the sheet to the left of the line is folded over. In PreCutLines, a cut: the part in the
// direction of `sliceDir` is removed. In `sliceDir`, y points up.
struct CutLine {
  PointInfo startPosInfo, endPosInfo;
  Vec sliceDir;
  RECORD(startPosInfo, endPosInfo, sliceDir)
};

struct FoldData {
  // To win, the player must fold area number `areaOrder` in step number `foldOrder`. Both count from 1, all other
  // indices from 0.
  int foldOrder = 0, areaOrder = 0;
  bool operator==(const FoldData&) const = default;
  RECORD(foldOrder, areaOrder)
};

struct AreaEdge {
  std::vector<PointInfo> areaEdgeImagePosList;  // a convex polygon
  RECORD(areaEdgeImagePosList)
};

struct AreaConstraint {
  int preAreaIndex = 0, unlockAreaIndex = 0;
  RECORD(preAreaIndex, unlockAreaIndex)
};

struct ChangeLineArgs {
  int changeLineIndex = 0;
  bool isStartPoint = false;
  PointInfo updatedPosInfo;
  RECORD(changeLineIndex, isStartPoint, updatedPosInfo)
};

struct LineConstraint {
  int preLineIndex = 0;
  ChangeLineArgs changeLineArgs;
  RECORD(preLineIndex, changeLineArgs)
};

struct FoldJsonData {
  std::string FoldDataId;
  std::vector<CutLine> PreCutLines;
  std::vector<FoldData> WinConditions;
  std::vector<AreaConstraint> AreaConstraints;
  std::vector<LineConstraint> LineConstraints;
  std::vector<CutLine> FoldLines;
  std::vector<AreaEdge> AreaEdges;  // one edge for each fold line
  RECORD(FoldDataId, PreCutLines, WinConditions, AreaConstraints, LineConstraints, FoldLines, AreaEdges)
};

}  // namespace Fold
#endif
