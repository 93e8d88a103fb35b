// Shaders, compiled when they are first used.
#ifndef ENGINE_DRAW_PROGRAMS_H
#define ENGINE_DRAW_PROGRAMS_H

#include <map>
#include <string_view>
#include <vector>

#include "engine/draw/lens.h"

namespace engine::draw {

// The source of both shaders without the #version line. Each feature is a macro that is defined as 0 or 1, and each
// combination is compiled as a program of its own.
struct Shader {
  const char *vertex, *fragment;
  std::vector<const char*> features = {};
};

class Program {
 public:
  static Program& Use(const Shader&, unsigned features = 0);  // bit i sets the macro features[i] to 1

  // These set uniforms of the program that is in use, and ignore those that it doesn't have. Names aren't copied: use
  // string literals.
  void Set(std::string_view name, int);
  void Set(std::string_view name, float);
  void Set(std::string_view name, Vec);
  void Set(std::string_view name, Color);
  void Set(std::string_view name, const Matrix&);

 private:
  int PlaceOf(std::string_view name);

  unsigned name_ = 0;
  std::map<std::string_view, int> places_;
};

// Sets where a vertex attribute lies in the bound buffer. Integers are normalized: their largest value becomes 1.
void SetAttribute(unsigned place, int count, unsigned kind, size_t stride, size_t offset);

void BlendAsUsual();    // alpha blending with premultiplied colours
void ForgetPrograms();  // called when the OpenGL context is closed

}  // namespace engine::draw
#endif
