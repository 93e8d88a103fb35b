/*
 * Scores a dart by its position relative to the centre of the board: the distance selects the
 * ring, the angle the sector.
 */
#include "levels/arcade/Darts/dartboard.h"

#include <array>
#include <cmath>
#include <numbers>

namespace Dartboard {
namespace {

constexpr std::array sectors = {6, 13, 4, 18, 1, 20, 5, 12, 9, 14, 11, 8, 16, 7, 19, 3, 17, 2, 15, 10};
constexpr float sectorAngle = 360.f / sectors.size();

struct Ring {
  float from, to;
  bool Holds(float distance) const { return from <= distance && distance <= to; }
};
constexpr Ring outerBull{0.38f, 0.55f}, trebles{1.5f, 1.7f}, doubles{2.87f, 3.17f}, board{0, 4.05f};

}  // namespace

// An angle between two sectors belongs to the next one counter-clockwise, but both borders of the 11 belong to the 11.
int SectorAt(float degrees) {
  if (std::isnan(degrees)) return 0;
  // Without this, -171 degrees would give index 11, which is the 8.
  if (std::abs(degrees) >= 180 - sectorAngle / 2) return 11;
  // Below the first sector this is negative, and adding the size wraps it: -18 degrees gives -1,
  // then index 19, the 10.
  const int fromRight = int(std::floor((degrees + sectorAngle / 2) / sectorAngle));
  return sectors[(fromRight + sectors.size()) % sectors.size()];
}

int CalculateScore(engine::Vec aim) {
  const float distance = Length(aim);
  if (!board.Holds(distance)) return 0;
  // Comes before the sectors, since the bull has none.
  if (distance < outerBull.from) return 50;
  if (outerBull.Holds(distance)) return 25;
  const int sector = SectorAt(std::atan2(aim.y, aim.x) * 180 / std::numbers::pi_v<float>);
  return sector * (trebles.Holds(distance) ? 3 : doubles.Holds(distance) ? 2 : 1);
}

}  // namespace Dartboard
