// A sheet of paper as plain values: convex pieces that lie on each other, and the folds that made them.
#ifndef PUZZLES_FOLD_SHEET_H
#define PUZZLES_FOLD_SHEET_H

#include "engine/draw/cut.h"
#include "puzzles/fold/fold_data.h"

namespace Fold {

using engine::draw::Shape;

struct Segment {
  Vec start, end;

  static Segment Of(const CutLine& line) { return {line.startPosInfo.WorldPos(), line.endPosInfo.WorldPos()}; }
  Vec Middle() const { return (start + end) / 2; }
  Vec Axis() const;  // one unit along it,
  Vec Left() const { return {-Axis().y, Axis().x}; }
  float LeftBy(Vec point) const { return Dot(point - start, Left()); }
  Vec Mirrored(Vec point) const { return point - Left() * (2 * LeftBy(point)); }
  bool operator==(const Segment&) const = default;
};

engine::draw::Vertex Printed(Vec place);  // a corner that shows the print of its place
float DepthIn(const Shape&, Vec point);   // how far from its nearest side; below 0 outside

struct Piece {
  Shape shape;    // its corners also say which part of the print it shows
  int area = -1;  // with which it first turned over
  int turns = 0;  // after an odd number its back is seen
  int fold = 0;   // the last one that turned it, from 1

  bool IsFolded() const { return turns % 2 == 1; }
};
using Pieces = std::vector<Piece>;  // from the bottom up

std::string FaultOf(const FoldJsonData&);  // empty: it makes a sheet

class Sheet {
 public:
  explicit Sheet(FoldJsonData = {});
  const FoldJsonData& Data() const { return data_; }
  int AreaCount() const { return int(data_.FoldLines.size()); }
  Segment Crease(int area) const { return Segment::Of(data_.FoldLines[area]); }

  // All that the line crosses is cut, and what lies to its left turns over.
  void CutModel(int area);
  void Unfold();  // the last fold
  const Pieces& AllPieces() const { return states_.back(); }
  const std::vector<int>& Folds() const { return folds_; }  // their areas
  bool IsAllFolded() const { return std::ssize(folds_) == AreaCount(); }
  bool IsRight() const;

  bool IsLocked(int area) const;       // until another is folded
  bool IsOpen(int area) const;         // neither folded nor locked
  Segment DottedLine(int area) const;  // what other folds have left of it

  // What a finger meets
  std::optional<int> AreaAt(Vec) const;
  bool WasFoldedAway(Vec) const;
  int FoldAt(Vec) const;  // of the topmost flap; 0: none lies there
  struct Spot {
    Vec middle;
    float radius = 0;
  };
  Spot SpotOf(int area) const;        // the largest that is in no other area, and below no flap if there is room
  bool IsBelowFlaps(int area) const;  // no fingertip finds room beside them

  // Where later flaps come to lie when all are folded by their numbers: there an area's back is left blank. With -1,
  // where the front is covered.
  std::vector<Shape> CoversOf(int area) const;

 private:
  bool IsFolded(int area) const { return std::ranges::count(folds_, area) > 0; }
  Spot LargestSpot(int area, bool mayBeBelowFlaps) const;

  FoldJsonData data_;
  std::vector<Shape> outlines_;
  std::vector<int> folds_;
  std::vector<Pieces> states_;  // flat, and after each fold
};

}  // namespace Fold
#endif
