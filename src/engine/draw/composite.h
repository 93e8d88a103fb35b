// Redraws only what has changed on a target since the last frame.
#ifndef ENGINE_DRAW_COMPOSITE_H
#define ENGINE_DRAW_COMPOSITE_H

#include <memory>

#include "engine/draw/changes.h"
#include "engine/draw/stage.h"

namespace engine::draw {

// Everything that is drawn between one Begin and its End.
struct Pass {
  Lens lens{.size = {1, 1}};
  std::optional<Color> clear;
  Batches batches;
  std::shared_ptr<Stage> stage;  // set if the pass has a 3D stage

  void Draw(Texture target);
  void DrawPart(unsigned framebuffer, const Box&) const;  // the batches must have been uploaded
};

// A target that is drawn again in every frame, such as the screen. It collects the frame's passes, compares them with
// those of the last frame, and redraws only the regions that differ.
class Composite {
 public:
  explicit Composite(Texture target) : target_(target) {}

  void Begin() { used_ = 0; }
  bool Takes(Texture target) const { return target == target_; }
  std::shared_ptr<Pass> NextPass();
  void End();
  float Redrawn() const { return redrawn_; }  // fraction of the target's pixels that the last End redrew

 private:
  // A summary of a pass, to find what has changed since the last frame. It leaves out the 3D stage, which reports its
  // changes itself.
  struct Print {
    Lens lens;
    std::optional<Color> clear;
    bool hasStage;
    std::vector<Batches::Mark> marks;
  };
  Patches Changes(const std::vector<Print>& now) const;

  Texture target_;
  std::vector<std::shared_ptr<Pass>> passes_;  // only the first `used_` are in use; the others keep their memory
  size_t used_ = 0;

  // The passes that the target shows. If the target's change count differs from changes_, something else has drawn on
  // the target since.
  std::vector<Print> shown_;
  std::uint32_t changes_ = 0;
  float redrawn_ = 0;
};

}  // namespace engine::draw
#endif
