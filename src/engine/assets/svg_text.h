// What stands in the attributes of SVG: numbers, letters and transforms.
#ifndef ENGINE_ASSETS_SVG_TEXT_H
#define ENGINE_ASSETS_SVG_TEXT_H

#include <string_view>

#include "engine/objects/transform.h"

namespace engine::inside {

// Reads "M10-3.5.5,1e2": nothing has to stand between two numbers if it is clear where one ends. Throws where something
// is missing.
class SvgWords {
 public:
  explicit SvgWords(std::string_view text) : at_(text.data()), end_(at_ + text.size()) {}
  bool AreLeft();
  char Letter();  // 0 if there is none
  float Number();
  Vec Point();
  bool Flag();                        // "01" are two of them
  std::string_view Until(char mark);  // without it, which is passed

 private:
  const char *at_, *end_;
};

Affine ReadTransform(std::string_view);  // "translate(10 5) rotate(30)"

}  // namespace engine::inside
#endif
