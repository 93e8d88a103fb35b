/*
 * Turns level records into hexagon cells and answers whether a line can pass through them.
 * IsComplete has to accept a record before a Hextile or HexEndpoint is built from it, because the
 * constructors and EdgesOf index its vectors unchecked. FillDirectionFromType gives the unrotated
 * edges of a piece, EdgesOf turns them into angles, and CanLink compares those with the edges a
 * path asks for. The fit checks compare cell and angle instead.
 */
#include "puzzles/hex/hextile.h"

#include <algorithm>

namespace QZCommon {

using enum BaseHex::Direction;
using Line = LevelTileData::Line;
using BindLock = LevelTileData::BindLock;

// ---- Pieces of line

constexpr int straight = 0, tight = 1, wide = 2;

std::pair<BaseHex::Direction, BaseHex::Direction> FillDirectionFromType(int type) {
  switch (type) {
    case straight: return {LeftTop, RightBottom};
    case tight: return {LeftTop, RightTop};
    case wide: return {LeftTop, Right};
    default: return {NotAdjacent, NotAdjacent};
  }
}

// ---- Tiles

bool IsComplete(const LevelTileData& record) {
  auto isLine = [](const Line& line) {
    // EdgesOf reads Rotate[2], hence three entries. An Index outside 0 to 2 yields NotAdjacent and
    // fails here.
    return line.Rotate.size() >= 3 && FillDirectionFromType(line.Index).first != NotAdjacent;
  };
  auto isLock = [](const BindLock& lock) { return lock.Angle.size() >= 3 && lock.Coordinate.size() >= 2; };
  if (record.Coordinate.size() < 2) return false;
  switch (record.ItemType) {
    case LevelTileData::TileItem:
      return record.Lines && std::ranges::all_of(*record.Lines, isLine) &&
             (!record.BindLocks || std::ranges::all_of(*record.BindLocks, isLock));
    case LevelTileData::EndpointItem: return record.Endpoint && record.Endpoint->Angle.size() >= 3;
    default: return true;  // an empty cell
  }
}

Hextile::Hextile(const BaseHex& cell, const LevelTileData& record)
    : BaseHex(cell),
      origin(cell.coordinate),
      movableGroup(record.MovableGroup),
      linkedGroup(record.LinkedGroup),
      lockedGroup(record.LockedGroup),
      lines(record.Lines.value()),
      inLocking(lockedGroup > 0) {
  // A record without locks gives an empty loop. If a group occurs twice, the last entry wins.
  for (const BindLock& lock : record.BindLocks.value_or(std::vector<BindLock>()))
    bindLocks[lock.Group] = {CoordinateOf(lock.Coordinate), lock.Angle[2]};
}

bool Hextile::LinesAngleFitted(int a, int b) const {
  const bool areStraight =
      !lines.empty() && lines.size() <= 3 && std::ranges::count(lines, straight, &Line::Index) == std::ssize(lines);
  // The sign of the difference doesn't matter: 60 and 240 give -180 or 180, which fits straight
  // lines only.
  return (a - b) % (areStraight ? 180 : 360) == 0;
}

bool Hextile::CheckBindLockedFitted(int group) const {
  const auto key = bindLocks.find(group);
  // A group that this tile doesn't open counts as fitted.
  return key == bindLocks.end() || (coordinate == key->second.cell && LinesAngleFitted(key->second.angle, angle));
}

std::pair<int, int> Hextile::EdgesOf(const Line& line, int turn) const {
  auto [start, end] = FillDirectionFromType(line.Index);
  auto rotation = [&](Direction edge) { return WrapAngle(Rotation(edge) + line.Rotate[2] + turn); };
  // Sorting drops the direction of travel, so a straight piece gives the same pair after a half
  // turn.
  return std::minmax({rotation(start), rotation(end)});
}

bool Hextile::CanLink(int group, Direction from, Direction to) const {
  return std::ranges::any_of(lines, [&](const Line& line) {
    // One piece has to join both edges; two pieces that touch one each don't count.
    return line.Color == group && EdgesOf(line, angle) == std::minmax({Rotation(from), Rotation(to)});
  });
}

bool Hextile::HasSameLines(const Hextile& other) const {
  for (int turn = 0; turn < 360; turn += 60) {
    auto isSame = [&](const Line& mine, const Line& its) {
      return mine.Color == its.Color && EdgesOf(mine, 0) == other.EdgesOf(its, turn);
    };
    if (std::ranges::is_permutation(lines, other.lines, isSame)) return true;
  }
  return false;
}

// ---- Endpoints

HexEndpoint::HexEndpoint(const BaseHex& cell, const LevelTileData::EndpointData& data)
    : BaseHex(cell),
      group(data.Group),
      lockedGroup(data.LockedGroup),
      originAngle(data.Angle[0], data.Angle[1], data.Angle[2]),
      inLocking(lockedGroup > 0) {}

bool HexEndpoint::CanLink(int linkGroup, Direction from, Direction to) const {
  // NotAdjacent marks the open end of a path, so the remaining edge must be the one the endpoint
  // faces.
  const bool isEnd = from == NotAdjacent || to == NotAdjacent;
  const int facing = WrapAngle(int(originAngle.z) + Rotation(LeftTop));
  return linkGroup == group && isEnd && Rotation(from == NotAdjacent ? to : from) == facing;
}

}  // namespace QZCommon
