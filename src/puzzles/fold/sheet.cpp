/*
 * Keeps the state of a folded sheet and finds what lies at a point. Each fold adds an area to
 * folds_ and a full list of pieces, lowest first, to states_; unfolding drops the last entry of
 * both, so states_ is always one longer. Locks, dotted lines and the check of the order are worked
 * out from folds_ and the data. Hit tests use the outlines on the flat sheet or the current
 * pieces. FaultOf checks indices that other methods use unchecked, so it belongs before them.
 */
#include "puzzles/fold/sheet.h"

namespace Fold {

namespace {

using engine::draw::CutSheet, engine::draw::Vertex;

Shape PreCutModel(const std::vector<CutLine>& lines) {
  Shape sheet;
  for (Vec corner : {Vec(-1, -1), Vec(1, -1), Vec(1, 1), Vec(-1, 1)}) sheet.push_back(Printed(corner * sheetSize / 2));
  for (const CutLine& line : lines) {
    const Vec middle = Segment::Of(line).Middle();
    // The cut runs at a right angle to sliceDir, so that its left side, `first`, is the part to
    // keep. For (0, 1) it runs along (-1, 0), whose left is below. A line that misses the sheet
    // removes nothing.
    if (auto parts = CutSheet(sheet, middle, middle + Vec(-line.sliceDir.y, line.sliceDir.x))) sheet = parts->first;
  }
  return sheet;
}

Piece TurnedOver(Piece piece, Segment crease, int area, int fold) {
  for (Vertex& corner : piece.shape) {
    corner.position = crease.Mirrored(corner.position);
    // The first turn brings up the back, which takes the part of the print at its landing place.
    // Later turns carry these coordinates along.
    if (piece.turns == 0) corner = Printed(corner.position);
  }
  // The area is set by the first turn only, while `fold` names the latest fold that moved the
  // piece.
  if (piece.turns++ == 0) piece.area = area;
  piece.fold = fold;
  return piece;
}

}  // namespace

Vertex Printed(Vec place) {
  const Vec pixel = WorldToImagePosition(place);
  return {place, pixel.x / ImageWidth, pixel.y / ImageHeight};
}

Vec Segment::Axis() const {
  const float length = Length(end - start);
  return length > 1e-5f ? (end - start) / length : Vec();
}

float DepthIn(const Shape& shape, Vec point) {
  float least = sheetSize, most = -sheetSize;
  for (size_t i = 0; i < shape.size(); i++) {
    const Segment side{shape[i].position, shape[(i + 1) % shape.size()].position};
    // The direction of such a short side is too inexact to measure a distance from it.
    if (Length(side.end - side.start) < 1e-3f) continue;
    const float left = side.LeftBy(point);
    least = std::min(least, left), most = std::max(most, left);
  }
  // The depth is `least` if the corners run counter-clockwise, and -most if they run clockwise.
  return least > most ? -sheetSize : std::max(least, -most);
}

std::string FaultOf(const FoldJsonData& data) {
  const int count = int(data.FoldLines.size());
  auto areLines = [=](int one, int other) { return one >= 0 && one < count && other >= 0 && other < count; };
  if (count < 1 || count > mostLines) return "it must have one to nine fold lines";
  if (std::ssize(data.AreaEdges) != count) return "each fold line must have its area";
  for (const CutLine& line : data.FoldLines)
    if (Segment::Of(line).Axis() == Vec()) return "a fold line has no length";
  for (const AreaEdge& edge : data.AreaEdges)
    if (edge.areaEdgeImagePosList.size() < 3) return "an area has too few corners";
  for (const FoldData& wanted : data.WinConditions)
    if (!areLines(wanted.foldOrder - 1, wanted.areaOrder - 1)) return "a win condition names no fold";
  for (const AreaConstraint& lock : data.AreaConstraints)
    if (!areLines(lock.preAreaIndex, lock.unlockAreaIndex)) return "a constraint names no area";
  for (const LineConstraint& change : data.LineConstraints)
    if (!areLines(change.preLineIndex, change.changeLineArgs.changeLineIndex)) return "a constraint names no line";
  return "";
}

// states_ is built from data_, not from the parameter, which has been moved from; data_ must
// therefore be declared before states_.
Sheet::Sheet(FoldJsonData data) : data_(std::move(data)), states_{Pieces{{.shape = PreCutModel(data_.PreCutLines)}}} {
  for (const AreaEdge& edge : data_.AreaEdges) {
    Shape& outline = outlines_.emplace_back();
    for (const PointInfo& corner : edge.areaEdgeImagePosList) outline.push_back({corner.WorldPos()});
  }
}

// ---- Folds

void Sheet::CutModel(int area) {
  // Comes before the cutting, so that folds_.size() is already the number of this fold, counted
  // from 1.
  folds_.push_back(area);
  const Segment crease = Crease(area);
  Pieces lying = AllPieces(), turned;
  for (Piece& piece : lying) {
    auto parts = CutSheet(piece.shape, crease.start, crease.end);
    if (!parts) continue;
    piece.shape = parts->first;
    turned.push_back(TurnedOver(piece, crease, area, int(folds_.size())));
    piece.shape = parts->second;
  }
  // Turning over reverses the order of the layers: what was on top now lies lowest among the
  // turned pieces.
  lying.insert(lying.end(), turned.rbegin(), turned.rend());
  states_.push_back(std::move(lying));
}

// There must be at least one fold, as pop_back on an empty vector is undefined.
void Sheet::Unfold() { folds_.pop_back(), states_.pop_back(); }

bool Sheet::IsRight() const {
  // IsAllFolded must be tested first, since it makes the index into folds_ valid. The condition
  // {2, 1} demands that the second fold is area 0; steps without a condition are free.
  return IsAllFolded() && std::ranges::all_of(data_.WinConditions, [this](FoldData wanted) {
           return folds_[wanted.foldOrder - 1] == wanted.areaOrder - 1;
         });
}

bool Sheet::IsLocked(int area) const {
  bool isLocked = false, isUnlocked = false;
  for (const AreaConstraint& lock : data_.AreaConstraints) {
    if (lock.unlockAreaIndex != area) continue;
    const auto first = std::ranges::find(data_.AreaConstraints, lock.preAreaIndex, &AreaConstraint::preAreaIndex);
    isLocked = true;
    // If several areas are listed for the same fold, the fold unlocks only the first of them.
    isUnlocked |= IsFolded(lock.preAreaIndex) && first->unlockAreaIndex == area;
  }
  return isLocked && !isUnlocked;
}

bool Sheet::IsOpen(int area) const { return !IsFolded(area) && !IsLocked(area); }

Segment Sheet::DottedLine(int area) const {
  Segment line = Crease(area);
  for (const auto& [trigger, change] : data_.LineConstraints) {
    if (change.changeLineIndex != area || !IsFolded(trigger)) continue;
    Segment changed = line;
    (change.isStartPoint ? changed.start : changed.end) = change.updatedPosInfo.WorldPos();
    // Accepts only changes that shorten the line. If its start has moved to leave 384 pixels, a
    // later change that would leave 480 is ignored.
    if (Length(changed.end - changed.start) < Length(line.end - line.start)) line = changed;
  }
  return line;
}

std::vector<Shape> Sheet::CoversOf(int area) const {
  // Folds a separate sheet completely, in order of index and regardless of locks, so the folds of
  // this one stay as they are.
  Sheet folded(data_);
  for (int next = 0; next < AreaCount(); next++) folded.CutModel(next);
  std::vector<Shape> covers;
  for (const Piece& piece : folded.AllPieces())
    if (piece.turns == 1 && piece.area > area) covers.push_back(piece.shape);
  return covers;
}

// ---- Hit tests

// Returns the area at this point. If areas overlap, chooses the one in which the point is farthest from the crease,
// relative to the area's depth: a tap in a corner folds the corner.
std::optional<int> Sheet::AreaAt(Vec point) const {
  std::optional<int> found;
  float furthest = 0;
  for (int area = 0; area < AreaCount(); area++) {
    if (!IsOpen(area) || DepthIn(outlines_[area], point) < 0) continue;
    float reach = 1e-3f;
    for (const Vertex& corner : outlines_[area]) reach = std::max(reach, Crease(area).LeftBy(corner.position));
    const float fraction = Crease(area).LeftBy(point) / reach;
    // A point 0.6 from both creases scores 0.6 in a corner that is 1 deep and 0.4 in a side that
    // is 1.5 deep, so the corner wins. On a tie, the lower index stays.
    if (!found || fraction > furthest) found = area, furthest = fraction;
  }
  return found;
}

bool Sheet::WasFoldedAway(Vec point) const {
  return std::ranges::any_of(folds_, [=, this](int area) { return DepthIn(outlines_[area], point) > 0; });
}

int Sheet::FoldAt(Vec point) const {
  int fold = 0;
  for (const Piece& piece : AllPieces())
    if (piece.turns > 0 && DepthIn(piece.shape, point) >= 0) fold = piece.fold;
  return fold;
}

Sheet::Spot Sheet::SpotOf(int area) const { return LargestSpot(area, IsBelowFlaps(area)); }

Sheet::Spot Sheet::LargestSpot(int area, bool mayBeBelowFlaps) const {
  constexpr float step = 0.12f, betterBy = 1e-3f;
  const Segment crease = Crease(area);
  Spot best{crease.Middle()};
  auto look = [&](Vec point) {
    const float least = best.radius + betterBy;
    float room = DepthIn(outlines_[area], point);
    // The room is the distance to the nearest edge of this area or of any other, folded ones
    // included. The loop ends once the point can't beat the best spot.
    for (int other = 0; other < AreaCount() && room > least; other++)
      if (other != area) room = std::min(room, -DepthIn(outlines_[other], point));
    float paper = 0;
    for (const Piece& piece : AllPieces()) {
      if (room <= least) return;
      const float depth = DepthIn(piece.shape, point);
      if (piece.turns > 0 && !mayBeBelowFlaps) room = std::min(room, -depth);
      paper = std::max(paper, depth);
    }
    // Beneath flaps, the point must still lie on some paper, not where it was cut or folded away.
    if (mayBeBelowFlaps && paper <= 0) return;
    if (room > least) best = {point, room};
  };
  // Searches from the middle outwards, so that the middle one of equally large spots wins.
  for (float aside = 0; aside < sheetSize; aside += step)
    for (float along : {aside, -aside})
      for (float away = step; away < sheetSize; away += step)
        look(crease.Middle() + crease.Axis() * along + crease.Left() * away);
  return best;
}

bool Sheet::IsBelowFlaps(int area) const {
  constexpr float fingertip = 0.24f;
  return LargestSpot(area, false).radius < fingertip;
}

}  // namespace Fold
