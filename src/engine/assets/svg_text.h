// Parses attributes of SVG elements: numbers, path commands and transforms.
#ifndef ENGINE_ASSETS_SVG_TEXT_H
#define ENGINE_ASSETS_SVG_TEXT_H

#include <string_view>

#include "engine/objects/transform.h"

namespace engine::inside {

// Reads texts such as "M10-3.5.5,1e2". Numbers need no separator if it is clear where one ends. Throws an exception if
// the expected value is missing.
class SvgWords {
 public:
  explicit SvgWords(std::string_view text) : at_(text.data()), end_(at_ + text.size()) {}
  bool AreLeft();
  char Letter();  // 0 if the next character isn't a letter
  float Number();
  Vec Point();
  bool Flag();                        // reads one digit: "01" are two flags
  std::string_view Until(char mark);  // the text before the mark; also skips the mark

 private:
  const char *at_, *end_;
};

Affine ReadTransform(std::string_view);  // reads "translate(10 5) rotate(30)"

}  // namespace engine::inside
#endif
