// What pictures of toys are made on, before they come onto a target.
#ifndef ENGINE_DRAW_SURFACE_H
#define ENGINE_DRAW_SURFACE_H

#include "engine/draw/lens.h"

namespace engine::draw {

// It must not outlive its context.
class Surface {
 public:
  enum class Kind {
    Heights,  // ten bits for each colour, and no depth
    Flat,     // colours, and no depth
    Plain,    // colours and depth, which can be looked up
    Smooth    // the same with four samples in a pixel, which can only be copied
  };
  Surface(Kind, Vec size);
  ~Surface();
  Surface(const Surface&) = delete;

  Vec Size() const { return size_; }
  void Aim() const { Aim(size_); }
  void Aim(Vec corner) const;                           // only at so much of it
  void CopyTo(unsigned framebuffer, const Box&) const;  // its colours
  void CopyTo(const Surface&, const Box&) const;        // its depth, too
  void BindColors(int unit) const;
  unsigned Depth() const { return parts_[1]; }

 private:
  void Copy(unsigned framebuffer, const Box&, unsigned what) const;

  Kind kind_;
  Vec size_;
  unsigned framebuffer_ = 0, parts_[2] = {};  // colours and depth
};

// While it is kept, only these pixels change.
struct Scissor {
  explicit Scissor(const Box&);
  ~Scissor();
  Scissor(const Scissor&) = delete;
};

// A vertex shader that covers the whole target from afar, and tells its fragments where they are: `uv`, from 0 to 1
extern const char everywhere[];
void DrawEverywhere();

}  // namespace engine::draw
#endif
