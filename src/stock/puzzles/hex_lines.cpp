/*
 * Turns two edges of a hex tile into a line piece: the angle between them selects the shape, and
 * the first edge's angle gives the rotation.
 */
#include "stock/puzzles/hex_lines.h"

#include <cmath>

namespace QZCommon {

Vec WrapAngle(Vec angles) {
  // fmod keeps the sign, so -390 becomes -30 here and 330 after the next line.
  angles.z = std::fmod(angles.z, 360.f);
  if (angles.z < 0) angles.z += 360;
  return angles;
}

std::optional<LevelTileData::Line> LineFromDirection(BaseHex::Direction from, BaseHex::Direction to, int colorGroup) {
  auto rotation = [](BaseHex::Direction edge) { return BaseHex::RotationFromDirection(edge, false); };
  const int sixthsBetween = BaseHex::WrapAngle(rotation(from) - rotation(to)) / 60;
  if (sixthsBetween == 0) return {};
  constexpr int straight = 0, tight = 1, wide = 2, types[] = {-1, tight, wide, straight, wide, tight};
  const int type = types[sixthsBetween];
  auto [start, end] = FillDirectionFromType(type);
  // Above 180 degrees, the pair is seen from its other end, so `from` is matched with the piece's
  // end: 240 degrees gives the wide line, like 120.
  const int turn = rotation(from) - rotation(sixthsBetween <= 3 ? start : end);
  return LevelTileData::Line{.Index = type, .Color = colorGroup, .Rotate = {0, 0, turn}};
}

Node GenerateLineFromDirection(Ref<BaseHextile> tile, BaseHex::Direction from, BaseHex::Direction to, int colorGroup,
                               const HexColors& colors) {
  auto line = LineFromDirection(from, to, colorGroup);
  return line ? tile->NewLine(*line, colors) : Node();
}

}  // namespace QZCommon
