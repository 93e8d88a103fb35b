// A sheet of paper as data: convex pieces that lie on each other, and the folds that made them.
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
  Vec Axis() const;  // unit vector from start to end
  Vec Left() const { return {-Axis().y, Axis().x}; }
  float LeftBy(Vec point) const { return Dot(point - start, Left()); }
  Vec Mirrored(Vec point) const { return point - Left() * (2 * LeftBy(point)); }
  bool operator==(const Segment&) const = default;
};

engine::draw::Vertex Printed(Vec place);  // a vertex at this place, with the texture coordinates of the print there
float DepthIn(const Shape&, Vec point);   // distance from the nearest side; negative outside

struct Piece {
  Shape shape;    // its texture coordinates tell which part of the print it shows
  int area = -1;  // the area whose fold first turned this piece over; -1: none has
  int turns = 0;  // after an odd number of turns its back is visible
  int fold = 0;   // number of the last fold that turned it, from 1; 0: never

  bool IsFolded() const { return turns % 2 == 1; }
};
using Pieces = std::vector<Piece>;  // in draw order

std::string FaultOf(const FoldJsonData&);  // what is wrong with the data; empty if it is valid

class Sheet {
 public:
  explicit Sheet(FoldJsonData = {});
  const FoldJsonData& Data() const { return data_; }
  int AreaCount() const { return int(data_.FoldLines.size()); }
  Segment Crease(int area) const { return Segment::Of(data_.FoldLines[area]); }

  // Folds along the area's line: cuts all pieces that cross the line, and turns over their parts to its left.
  void CutModel(int area);
  void Unfold();  // undoes the last fold
  const Pieces& AllPieces() const { return states_.back(); }
  const std::vector<int>& Folds() const { return folds_; }  // the folded areas, in order
  bool IsAllFolded() const { return std::ssize(folds_) == AreaCount(); }
  bool IsRight() const;

  bool IsLocked(int area) const;       // another area must be folded first
  bool IsOpen(int area) const;         // neither folded nor locked
  Segment DottedLine(int area) const;  // the visible part of the area's fold line

  // ---- Hit tests, in world space
  std::optional<int> AreaAt(Vec) const;
  bool WasFoldedAway(Vec) const;
  int FoldAt(Vec) const;  // number of the fold that made the topmost flap there; 0 if there is no flap
  struct Spot {
    Vec middle;
    float radius = 0;
  };
  // The largest circle in this area that overlaps no other area. It also avoids flaps if there is room beside them.
  Spot SpotOf(int area) const;
  bool IsBelowFlaps(int area) const;  // whether the flaps leave less room in the area than a fingertip needs

  // The flaps of all later areas, when all areas are folded in the order of their numbers. Where these flaps lie over
  // this area's back, the back isn't printed. Area -1 is the front of the sheet.
  std::vector<Shape> CoversOf(int area) const;

 private:
  bool IsFolded(int area) const { return std::ranges::count(folds_, area) > 0; }
  Spot LargestSpot(int area, bool mayBeBelowFlaps) const;

  FoldJsonData data_;
  std::vector<Shape> outlines_;
  std::vector<int> folds_;
  std::vector<Pieces> states_;  // before the first fold, and after each
};

}  // namespace Fold
#endif
