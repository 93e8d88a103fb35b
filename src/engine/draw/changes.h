// Finds the regions of an image that must be redrawn.
#ifndef ENGINE_DRAW_CHANGES_H
#define ENGINE_DRAW_CHANGES_H

#include "engine/draw/batches.h"

namespace engine::draw {

// The dirty rectangles of an image. Each is redrawn completely, from back to front, so they may overlap.
class Patches {
 public:
  explicit Patches(Vec size) : all_(Box::Of(size)) {}

  void Add(Box);
  void AddAll() { patches_ = {all_}; }
  // Adds the areas of all shapes that are in only one of the two lists, or that changed their order.
  void AddDifferences(std::span<const Batches::Mark> before, std::span<const Batches::Mark> now);

  std::span<const Box> Boxes() const { return patches_; }
  bool AreAll() const { return patches_ == std::vector{all_}; }

 private:
  Box all_;
  std::vector<Box> patches_;
};

}  // namespace engine::draw
#endif
