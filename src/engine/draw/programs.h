// Shaders, compiled when they are first used.
#ifndef ENGINE_DRAW_PROGRAMS_H
#define ENGINE_DRAW_PROGRAMS_H

#include <map>
#include <string_view>
#include <vector>

#include "engine/draw/lens.h"

namespace engine::draw {

// Both texts without their version. Each of the features is defined in them, as 0 or 1.
struct Shader {
  const char *vertex, *fragment;
  std::vector<const char*> features = {};
};

class Program {
 public:
  static Program& Use(const Shader&, unsigned features = 0);  // a bit for each, the lowest for the first

  // Names are literals. One that this program has no use for is left out.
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

// Where an input of vertex shaders lies in the buffer that is bound. Bytes count up to 1.
void SetAttribute(unsigned place, int count, unsigned kind, size_t stride, size_t offset);

void BlendAsUsual();    // on top of what is there, with colours that are multiplied with their alpha
void ForgetPrograms();  // their context is gone

}  // namespace engine::draw
#endif
