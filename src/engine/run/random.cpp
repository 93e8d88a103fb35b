#include "engine/random.h"

#include <random>

namespace engine::Random {

namespace {

std::mt19937_64 source;

}  // namespace

void Seed(std::uint64_t seed) { source.seed(seed); }
std::uint64_t Next() { return source(); }

// Calculated by hand, because the results of the standard library's distributions depend on the platform.
int Int(int from, int below) {
  if (below <= from) return from;
  std::uint64_t count = std::uint64_t(std::int64_t(below) - from);
  std::uint64_t fair = UINT64_MAX - UINT64_MAX % count, drawn;
  do drawn = source();
  while (drawn >= fair);
  return int(from + std::int64_t(drawn % count));
}

float Float(float from, float to) { return from + (to - from) * (float(source() >> 40) / float(1 << 24)); }

Vec InUnitCircle() {
  Vec point;
  do point = {Float(-1, 1), Float(-1, 1)};
  while (Length(point) > 1);
  return point;
}

}  // namespace engine::Random
