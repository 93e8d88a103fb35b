// What the cameras draw onto one target, one after the other.
#ifndef ENGINE_DRAW_COMPOSITE_H
#define ENGINE_DRAW_COMPOSITE_H

#include <memory>

#include "engine/draw/changes.h"
#include "engine/draw/stage.h"

namespace engine::draw {

// From one Begin to its End
struct Pass {
  Lens lens{.size = {1, 1}};
  std::optional<Color> clear;
  Batches batches;
  std::shared_ptr<Stage> stage;  // if it has toys

  void Draw(Texture target);                              // all of it
  void DrawPart(unsigned framebuffer, const Box&) const;  // its batches have been uploaded
};

// A picture that one target shows again and again. Its passes are collected, and then only the patches are drawn in
// which they differ from the last ones.
class Composite {
 public:
  explicit Composite(Texture target) : target_(target) {}

  void Begin() { used_ = 0; }
  bool Takes(Texture target) const { return target == target_; }
  std::shared_ptr<Pass> NextPass();
  void End();
  float Redrawn() const { return redrawn_; }  // the share of the target's pixels, at the last End

 private:
  // What tells a pass from all others
  struct Print {
    Lens lens;
    std::optional<Color> clear;
    bool hasStage;
    std::vector<Batches::Mark> marks;
  };
  Patches Changes(const std::vector<Print>& now) const;

  Texture target_;
  std::vector<std::shared_ptr<Pass>> passes_;  // only the first ones are in use, the others keep their memory
  size_t used_ = 0;

  std::vector<Print> shown_;  // by the target, if it hasn't changed since
  std::uint32_t changes_ = 0;
  float redrawn_ = 0;
};

}  // namespace engine::draw
#endif
