#include "engine/draw/composite.h"

#include <GLES3/gl3.h>

#include "engine/draw/device.h"
#include "engine/draw/textures.h"

namespace engine::draw {

// ---- Pass

void Pass::Draw(Texture target) {
  batches.Upload();
  DrawPart(FramebufferOf(target), Box::Of(lens.size));
  NoteDrawnInto(target);
}

void Pass::DrawPart(unsigned framebuffer, const Box& part) const {
  if (stage) stage->Picture().CopyTo(framebuffer, part);
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
  glViewport(0, 0, int(lens.size.x), int(lens.size.y));
  if (clear && !stage) {
    SetClearColor(*clear);
    glClear(GL_COLOR_BUFFER_BIT);
  }
  batches.Run(part, stage ? stage->Picture().Depth() : 0);
}

// ---- Composite

std::shared_ptr<Pass> Composite::NextPass() {
  if (used_ == passes_.size()) passes_.push_back(std::make_shared<Pass>());
  return passes_[used_++];
}

void Composite::End() {
  std::span passes = std::span(passes_).first(used_);
  std::vector<Print> now;
  for (const auto& pass : passes) now.push_back({pass->lens, pass->clear, bool(pass->stage), pass->batches.Marks()});
  redrawn_ = 0;
  if (const Patches patches = Changes(now); !patches.Boxes().empty()) {
    const unsigned framebuffer = FramebufferOf(target_);
    for (const auto& pass : passes) pass->batches.Upload(patches.Boxes());
    for (const Box& patch : patches.Boxes()) {
      std::optional<Scissor> only;
      // Redraws the whole target without a scissor, as a scissor makes some drivers compile another shader.
      if (!patches.AreAll()) only.emplace(patch);
      for (const auto& pass : passes) pass->DrawPart(framebuffer, patch);
      redrawn_ += patch.Area() / Box::Of(SizeOf(target_)).Area();
    }
    NoteDrawnInto(target_);
  }
  for (const auto& pass : passes) pass->stage = nullptr;
  shown_ = std::move(now);
  changes_ = ChangesOf(target_);
}

Patches Composite::Changes(const std::vector<Print>& now) const {
  Patches patches(SizeOf(target_));
  auto isLike = [](const Print& a, const Print& b) {
    return a.lens == b.lens && a.clear == b.clear && a.hasStage == b.hasStage;
  };
  if (changes_ != ChangesOf(target_) || !std::ranges::equal(shown_, now, isLike)) {
    patches.AddAll();
    return patches;
  }
  for (size_t i = 0; i < now.size(); i++) {
    patches.AddDifferences(shown_[i].marks, now[i].marks);
    if (passes_[i]->stage)
      for (const Box& box : passes_[i]->stage->Changed()) patches.Add(box);
  }
  return patches;
}

}  // namespace engine::draw
