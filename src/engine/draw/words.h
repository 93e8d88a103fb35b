// Text that is sharp at any size, with optional outlines.
#ifndef ENGINE_DRAW_WORDS_H
#define ENGINE_DRAW_WORDS_H

#include <string_view>

#include "engine/draw/gpu.h"

namespace engine::draw {

struct FontFile {
  std::string path;
  int face = 0;  // index of the font in a file with several
};
void SetFonts(std::vector<FontFile>);  // a character is taken from the first font that has it, and skipped if none has

enum class Align { Left, Centre, Right };

struct TextStyle {
  float size = 1;  // font size in units; capitals are about 0.7 times as high
  Color color;
  Align align = Align::Centre;
  float width = 0;          // longer lines are wrapped; 0: lines end only at line breaks in the text
  bool breaksWords = true;  // breaks words that are longer than a line; otherwise they stick out
  float bold = 0;           // thickens the letters by this length on all sides
  float rim = 0;            // width of the outline around the letters, up to a quarter of `size`
  Color rimColor;
  float lip = 0;  // how far a second outline is shifted down, like the edge of a thick sticker
  Color lipColor;
  float lineHeight = 1.25f;  // as a multiple of `size`
};

// Returns the size of a text without its outlines. Parts may have their own colour: "<color=#5FB5EA>blue</color>".
Vec SizeOf(std::string_view text, const TextStyle&);

struct TextMesh {
  struct Part {
    Paint paint;
    Mesh mesh;  // its origin is the middle of the text; a line of capitals is centred vertically
  };
  std::vector<Part> parts;  // from back to front; nearly always there is only one
  Vec size;
};
TextMesh Write(std::string_view text, const TextStyle&);

}  // namespace engine::draw
#endif
