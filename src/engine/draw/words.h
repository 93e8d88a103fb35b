// Words, crisp at any size, with a rim around their letters.
#ifndef ENGINE_DRAW_WORDS_H
#define ENGINE_DRAW_WORDS_H

#include <string_view>

#include "engine/draw/gpu.h"

namespace engine::draw {

struct FontFile {
  std::string path;
  int face = 0;  // of a file that holds several
};
void SetFonts(std::vector<FontFile>);  // what the first one lacks is taken from the next; what all lack is skipped

enum class Align { Left, Centre, Right };

struct TextStyle {
  float size = 1;  // of the letters, as fonts count it: capitals are about 0.7 high
  Color color;
  Align align = Align::Centre;
  float width = 0;          // longer lines are broken; 0: only where the text says so
  bool breaksWords = true;  // that are longer than a line; else they stick out
  float bold = 0;           // by how much the letters grow on all sides
  float rim = 0;            // how far it reaches beyond the letters: up to a quarter of their size
  Color rimColor;
  float lip = 0;  // how far the edge of a thick rim is seen below it, as on a sticker
  Color lipColor;
  float lineHeight = 1.25f;  // of the size
};

// The space that a text takes, without its rim. Parts may have their own colour: "<color=#5FB5EA>blue</color>".
Vec SizeOf(std::string_view text, const TextStyle&);

struct Words {
  struct Part {
    Paint paint;
    Mesh mesh;  // around the middle of the text: capitals stand evenly about it
  };
  std::vector<Part> parts;  // from back to front, nearly always one
  Vec size;
};
Words Write(std::string_view text, const TextStyle&);

}  // namespace engine::draw
#endif
