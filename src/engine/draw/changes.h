// Where a picture has changed since it was last drawn.
#ifndef ENGINE_DRAW_CHANGES_H
#define ENGINE_DRAW_CHANGES_H

#include "engine/draw/batches.h"

namespace engine::draw {

// A few boxes, each of which is drawn as if it were the whole picture: they may overlap.
class Patches {
 public:
  explicit Patches(Vec size) : all_(Box::Of(size)) {}

  void Add(Box);
  void AddAll() { patches_ = {all_}; }
  // What was drawn from the one list and would now be drawn from the other
  void AddDifferences(std::span<const Batches::Mark> before, std::span<const Batches::Mark> now);

  std::span<const Box> Boxes() const { return patches_; }
  bool AreAll() const { return patches_ == std::vector{all_}; }

 private:
  Box all_;
  std::vector<Box> patches_;
};

}  // namespace engine::draw
#endif
