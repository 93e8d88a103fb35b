// The game's random generator. With the same seed, a game always gets the same random numbers.
#ifndef ENGINE_RANDOM_H
#define ENGINE_RANDOM_H

#include <cstdint>

#include "engine/values.h"

namespace engine::Random {

void Seed(std::uint64_t);
std::uint64_t Next();
int Int(int from, int below);
float Float(float from, float to);
Vec InUnitCircle();

template <class T> void Shuffle(std::vector<T>& items) {
  for (size_t i = items.size(); i > 1; i--) std::swap(items[i - 1], items[Int(0, int(i))]);
}

// Shuffles so that no item keeps its place. If many items are equal, that may be impossible, and some stay in place.
template <class T> void ShuffleAll(std::vector<T>& items) {
  const std::vector<T> before = items;
  for (int tries = 0; tries < 100; tries++) {
    Shuffle(items);
    size_t moved = 0;
    while (moved < items.size() && !(items[moved] == before[moved])) moved++;
    if (moved == items.size()) return;
  }
}

}  // namespace engine::Random
#endif
