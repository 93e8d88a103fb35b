// Offscreen framebuffers, on which toys and their shadows are rendered before they are copied to a target.
#ifndef ENGINE_DRAW_SURFACE_H
#define ENGINE_DRAW_SURFACE_H

#include "engine/draw/lens.h"

namespace engine::draw {

// Must be destroyed before the OpenGL context.
class Surface {
 public:
  enum class Kind {
    Heights,  // 10 bits per colour channel, no depth; for the shade map
    Flat,     // colours without depth
    Plain,    // colours and depth, both readable by shaders
    Smooth    // colours and depth with 4 samples per pixel; can only be copied
  };
  Surface(Kind, Vec size);
  ~Surface();
  Surface(const Surface&) = delete;

  Vec Size() const { return size_; }
  void BindAsTarget() const { BindAsTarget(size_); }
  // Binds the surface as the render target. Only its lower left part is drawn to, up to `corner`.
  void BindAsTarget(Vec corner) const;
  void CopyTo(unsigned framebuffer, const Box&) const;  // copies only the colours
  void CopyTo(const Surface&, const Box&) const;        // copies colours and depth
  void BindColors(int unit) const;
  unsigned Depth() const { return parts_[1]; }

 private:
  void Copy(unsigned framebuffer, const Box&, unsigned what) const;

  Kind kind_;
  Vec size_;
  unsigned framebuffer_ = 0, parts_[2] = {};  // parts_ are the colour buffer and the depth buffer
};

// Limits drawing to a box of pixels until the Scissor is destroyed.
struct Scissor {
  explicit Scissor(const Box&);
  ~Scissor();
  Scissor(const Scissor&) = delete;
};

// A vertex shader that covers the whole target at the far plane. It passes `uv` to the fragment shader: the position in
// the target, from 0 to 1.
extern const char fullScreenVertexShader[];
void DrawFullScreen();

}  // namespace engine::draw
#endif
