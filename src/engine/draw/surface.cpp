/*
 * Wraps a framebuffer with its colour and depth buffers, and limits or fills what is drawn on it.
 * The constructor chooses textures where the result is sampled later, or multisampled
 * renderbuffers, whose content must be copied to a Plain surface before shaders can read it.
 * Binding, copying and scissoring change global OpenGL state, so their order matters to the
 * caller.
 */
#include "engine/draw/surface.h"

#include <GLES3/gl3.h>

namespace engine::draw {

namespace {

void AttachTexture(GLuint& name, GLenum as, GLenum format, Vec size, GLint filter) {
  glGenTextures(1, &name);
  glBindTexture(GL_TEXTURE_2D, name);
  glTexStorage2D(GL_TEXTURE_2D, 1, format, int(size.x), int(size.y));
  for (GLenum way : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) glTexParameteri(GL_TEXTURE_2D, way, filter);
  for (GLenum way : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, way, GL_CLAMP_TO_EDGE);
  glFramebufferTexture2D(GL_FRAMEBUFFER, as, GL_TEXTURE_2D, name, 0);
}

void AttachSamples(GLuint& name, GLenum as, GLenum format, Vec size) {
  glGenRenderbuffers(1, &name);
  glBindRenderbuffer(GL_RENDERBUFFER, name);
  glRenderbufferStorageMultisample(GL_RENDERBUFFER, 4, format, int(size.x), int(size.y));
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, as, GL_RENDERBUFFER, name);
}

}  // namespace

Surface::Surface(Kind kind, Vec size) : kind_(kind), size_(size) {
  glGenFramebuffers(1, &framebuffer_);
  // The attach functions work on the bound framebuffer, so it must be bound first. It stays bound
  // afterwards.
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
  switch (kind) {
    case Kind::Heights: AttachTexture(parts_[0], GL_COLOR_ATTACHMENT0, GL_RGB10_A2, size, GL_LINEAR); break;
    case Kind::Flat: AttachTexture(parts_[0], GL_COLOR_ATTACHMENT0, GL_RGBA8, size, GL_NEAREST); break;
    case Kind::Plain:
      AttachTexture(parts_[0], GL_COLOR_ATTACHMENT0, GL_RGBA8, size, GL_NEAREST);
      AttachTexture(parts_[1], GL_DEPTH_ATTACHMENT, GL_DEPTH_COMPONENT24, size, GL_NEAREST);
      break;
    case Kind::Smooth:
      AttachSamples(parts_[0], GL_COLOR_ATTACHMENT0, GL_RGBA8, size);
      AttachSamples(parts_[1], GL_DEPTH_ATTACHMENT, GL_DEPTH_COMPONENT24, size);
  }
}

Surface::~Surface() {
  glDeleteFramebuffers(1, &framebuffer_);
  // Heights and Flat leave parts_[1] at 0, which OpenGL ignores when deleting.
  if (kind_ == Kind::Smooth) glDeleteRenderbuffers(2, parts_);
  else glDeleteTextures(2, parts_);
}

void Surface::BindAsTarget(Vec corner) const {
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
  glViewport(0, 0, int(corner.x), int(corner.y));
}

void Surface::Copy(unsigned framebuffer, const Box& box, unsigned what) const {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer_);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, framebuffer);
  int left = int(box.left), bottom = int(box.bottom), right = int(box.right), top = int(box.top);
  // Source and target boxes are equal, as resolving samples allows no scaling, and depth can only
  // be copied with GL_NEAREST. A Scissor that is still alive would limit the copy too.
  glBlitFramebuffer(left, bottom, right, top, left, bottom, right, top, what, GL_NEAREST);
}

void Surface::CopyTo(unsigned framebuffer, const Box& box) const { Copy(framebuffer, box, GL_COLOR_BUFFER_BIT); }
void Surface::CopyTo(const Surface& other, const Box& box) const {
  Copy(other.framebuffer_, box, GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

void Surface::BindColors(int unit) const {
  glActiveTexture(GL_TEXTURE0 + unit);
  glBindTexture(GL_TEXTURE_2D, parts_[0]);
}

Scissor::Scissor(const Box& box) {
  glEnable(GL_SCISSOR_TEST);
  glScissor(int(box.left), int(box.bottom), int(box.Size().x), int(box.Size().y));
}
// Turns the test off instead of restoring an earlier box, so scissors must not be nested.
Scissor::~Scissor() { glDisable(GL_SCISSOR_TEST); }

// Ids 0, 1 and 2 give uv (0, 0), (2, 0) and (0, 2), hence the corners (-1, -1), (3, -1) and (-1,
// 3). This one triangle contains the whole target, and what sticks out is clipped.
const char fullScreenVertexShader[] = R"(
out vec2 uv;
void main() {
  uv = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
  gl_Position = vec4(uv * 2.0 - 1.0, 1.0, 1.0);
})";

void DrawFullScreen() {
  // The shader needs only gl_VertexID, so no vertex array is bound.
  glBindVertexArray(0);
  glDrawArrays(GL_TRIANGLES, 0, 3);
}

}  // namespace engine::draw
