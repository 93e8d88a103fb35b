#include "engine/draw/words.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <cmath>
#include <numbers>
#include <unordered_map>

#include "engine/geometry.h"

namespace engine::draw {

namespace {

// Each glyph is stored once in an atlas, as a distance field, from which it can be drawn at any size. The field reaches
// letterReach pixels beyond the glyph.
constexpr int letterSize = 64, letterReach = 9, pageSize = 1024;
constexpr float capitals = 0.7f;  // height of capitals, as a fraction of the font size

struct Glyph {
  float advance = 0;  // all lengths are fractions of the font size
  bool isKnown = false, isDrawn = false;
  Texture page;  // atlas texture; empty if the glyph has no shape, like a space
  Rect place;    // around the glyph and its distance field, relative to the pen position
  Rect uv;
  unsigned font = 0, glyph = 0;
};

struct Font {
  FontFile file;
  FT_Face face = nullptr;
  bool isMissing = false;
};

struct Letters {
  FT_Library library = nullptr;
  std::vector<Font> fonts;
  std::unordered_map<char32_t, Glyph> known;
  Texture page;
  int x = 0, y = 0, rowHeight = 0;
} letters;

FT_Face FaceOf(Font& font) {
  if (font.face || font.isMissing) return font.face;
  if (!letters.library) FT_Init_FreeType(&letters.library);
  font.isMissing = FT_New_Face(letters.library, font.file.path.c_str(), font.file.face, &font.face) != 0;
  if (font.isMissing) LogError("Can't read the font " + font.file.path);
  else FT_Set_Pixel_Sizes(font.face, 0, letterSize);
  return font.face;
}

constexpr FT_Int32 asDesigned = FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP;

Glyph& Find(char32_t code) {
  auto [place, isNew] = letters.known.try_emplace(code);
  Glyph& letter = place->second;
  if (!isNew) return letter;
  for (unsigned i = 0; i < letters.fonts.size() && !letter.isKnown; i++) {
    FT_Face face = FaceOf(letters.fonts[i]);
    unsigned glyph = face ? FT_Get_Char_Index(face, code) : 0;
    if (glyph == 0 || FT_Load_Glyph(face, glyph, asDesigned) != 0) continue;
    letter.font = i, letter.glyph = glyph, letter.isKnown = true;
    letter.advance = float(face->glyph->linearHoriAdvance) / 65536 / letterSize;
  }
  return letter;
}

// ---- Distances

struct Outline {
  std::vector<std::pair<Vec, Vec>> sides;
  Vec last;

  void To(Vec next) {
    if (next != last) sides.push_back({last, next});
    last = next;
  }
  template <class F> void Along(F curve, float bend) {  // approximates the curve with lines: more for a larger bend
    int steps = std::clamp(int(3 * std::sqrt(bend)) + 1, 1, 16);
    for (int i = 1; i <= steps; i++) To(curve(float(i) / float(steps)));
  }
  static Vec Pixels(const FT_Vector* v) { return {float(v->x) / 64, float(v->y) / 64}; }
};

Outline OutlineOf(FT_Outline& curves) {
  FT_Outline_Funcs follow{};
  follow.move_to = [](const FT_Vector* to, void* outline) {
    static_cast<Outline*>(outline)->last = Outline::Pixels(to);
    return 0;
  };
  follow.line_to = [](const FT_Vector* to, void* outline) {
    static_cast<Outline*>(outline)->To(Outline::Pixels(to));
    return 0;
  };
  follow.conic_to = [](const FT_Vector* pull, const FT_Vector* to, void* outline) {
    auto& out = *static_cast<Outline*>(outline);
    Vec a = out.last, b = Outline::Pixels(pull), c = Outline::Pixels(to);
    out.Along([=](float fraction) { return BezierCurve(a, b, c, fraction); }, Length(a - b * 2 + c));
    return 0;
  };
  follow.cubic_to = [](const FT_Vector* pull, const FT_Vector* pull2, const FT_Vector* to, void* outline) {
    auto& out = *static_cast<Outline*>(outline);
    Vec a = out.last, b = Outline::Pixels(pull), c = Outline::Pixels(pull2), d = Outline::Pixels(to);
    const float bend = Length(a - b * 2 + c) + Length(b - c * 2 + d);
    out.Along([=](float fraction) { return BezierCurve(a, b, c, d, fraction); }, bend);
    return 0;
  };
  Outline outline;
  FT_Outline_Decompose(&curves, &follow, &outline);
  return outline;
}

// Returns a distance field with one byte per pixel and rows from the top: 128 is the edge of the glyph, and higher
// values are inside. Each line of the outline updates only the pixels around it. That is many times faster than to
// search the nearest line for each pixel.
std::vector<std::uint8_t> Distances(const Outline& outline, const FT_Bitmap& filled, int left, int top, int width,
                                    int height) {
  std::vector<float> nearest(size_t(width) * height, letterReach * letterReach);
  for (auto [a, b] : outline.sides) {
    Vec way = b - a;
    float square = Dot(way, way);
    int firstX = std::max(int(std::min(a.x, b.x)) - letterReach - 1 - left, 0);
    int lastX = std::min(int(std::max(a.x, b.x)) + letterReach + 1 - left, width - 1);
    int firstY = std::max(top - int(std::max(a.y, b.y)) - letterReach - 1, 0);
    int lastY = std::min(top - int(std::min(a.y, b.y)) + letterReach + 1, height - 1);
    for (int y = firstY; y <= lastY; y++) {
      float* to = &nearest[size_t(y) * width];
      float fromY = float(top - y) - 0.5f - a.y;
      for (int x = firstX; x <= lastX; x++) {
        float fromX = float(left + x) + 0.5f - a.x;
        float t = std::min(std::max((fromX * way.x + fromY * way.y) / square, 0.f), 1.f);
        float dx = fromX - way.x * t, dy = fromY - way.y * t;
        to[x] = std::min(to[x], dx * dx + dy * dy);
      }
    }
  }
  std::vector<std::uint8_t> bytes(nearest.size());
  for (int y = 0; y < height; y++)
    for (int x = 0; x < width; x++) {
      int inX = x - letterReach, inY = y - letterReach;
      bool isInside = inX >= 0 && inY >= 0 && inX < int(filled.width) && inY < int(filled.rows) &&
                      filled.buffer[inY * filled.pitch + inX] > 127;
      float distance = std::sqrt(nearest[size_t(y) * width + x]) / (2 * letterReach);
      float level = isInside ? 0.5f + distance : 0.5f - distance;
      bytes[size_t(y) * width + x] = std::uint8_t(std::clamp(level * 255 + 0.5f, 0.f, 255.f));
    }
  return bytes;
}

// Returns whether the atlas texture was freed, which happens when another display is opened.
bool IsGone(Texture page) { return SizeOf(page) == Vec(); }

Rect Shrink(int x, int y, int width, int height, int by) {
  return {float(x) / float(by), float(y) / float(by), float(width) / float(by), float(height) / float(by)};
}

void DrawGlyph(Glyph& letter) {
  letter.isDrawn = true;
  FT_GlyphSlot slot = letters.fonts[letter.font].face->glyph;
  if (FT_Load_Glyph(slot->face, letter.glyph, asDesigned) != 0 || slot->outline.n_points == 0) return;
  Outline outline = OutlineOf(slot->outline);
  if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0) return;
  int width = int(slot->bitmap.width) + 2 * letterReach, height = int(slot->bitmap.rows) + 2 * letterReach;
  int left = slot->bitmap_left - letterReach, top = slot->bitmap_top + letterReach;

  if (letters.x + width > pageSize) letters.x = 0, letters.y += letters.rowHeight + 1, letters.rowHeight = 0;
  if (IsGone(letters.page) || letters.y + height > pageSize) {
    letters.page = MakeTexture(pageSize, pageSize, {}, {.isAlphaOnly = true});
    letters.x = letters.y = letters.rowHeight = 0;
  }
  Update(letters.page, letters.x, letters.y, width, height, Distances(outline, slot->bitmap, left, top, width, height));
  letter.page = letters.page;
  letter.place = Shrink(left, top - height, width, height, letterSize);
  letter.uv = Shrink(letters.x, letters.y, width, height, pageSize);
  letters.x += width + 1;
  letters.rowHeight = std::max(letters.rowHeight, height);
}

// ---- Parsing

// Reads the next UTF-8 character. Returns 0 for invalid bytes, and skips them.
char32_t Next(std::string_view& text) {
  auto lead = static_cast<unsigned char>(text[0]);
  size_t length = lead < 0x80 ? 1 : lead >> 5 == 6 ? 2 : lead >> 4 == 14 ? 3 : lead >> 3 == 30 ? 4 : 0;
  if (length == 0 || length > text.size()) {
    text.remove_prefix(1);
    return 0;
  }
  char32_t code = length == 1 ? lead : lead & (0x7f >> length);
  for (size_t i = 1; i < length; i++) {
    if ((text[i] & 0xc0) != 0x80) {
      text.remove_prefix(i);
      return 0;
    }
    code = code << 6 | (text[i] & 0x3f);
  }
  text.remove_prefix(length);
  return code;
}

std::optional<Color> Named(std::string_view name) {
  if (name.starts_with('#')) return Color(std::string(name).c_str());
  constexpr std::pair<std::string_view, const char*> names[] = {
      {"red", "#EF4D5C"}, {"green", "#33955F"}, {"cyan", "#3D8FCB"}, {"gray", "#B79F89"}, {"white", "#FFFFFF"}};
  for (auto [known, hex] : names)
    if (name == known) return Color(hex);
  return {};
}

struct Written {
  char32_t code;
  Glyph* letter;
  std::optional<Color> color;
};

std::vector<Written> Read(std::string_view text) {
  constexpr std::string_view openTag = "<color=", closeTag = "</color>";
  std::vector<Written> all;
  std::vector<std::optional<Color>> colors;
  while (!text.empty()) {
    if (text.starts_with(closeTag) && !colors.empty()) {
      text.remove_prefix(closeTag.size());
      colors.pop_back();
      continue;
    }
    size_t close = text.starts_with(openTag) ? text.find('>') : text.npos;
    if (close != text.npos) {
      colors.push_back(Named(text.substr(openTag.size(), close - openTag.size())));
      text.remove_prefix(close + 1);
      continue;
    }
    char32_t code = Next(text);
    Glyph& letter = Find(code);
    if (code == '\n' || letter.isKnown) all.push_back({code, &letter, colors.empty() ? std::nullopt : colors.back()});
  }
  return all;
}

// ---- Line breaks

// Chinese and Japanese text may break between any two characters, but not before a closing mark or after an opening
// one. All other text breaks at spaces.
bool MayBreakBefore(char32_t before, char32_t next) {
  constexpr std::u32string_view closing =
      U"、。，．！？：；）」』】》〉”’…ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ%,.!?:;)";
  constexpr std::u32string_view opening = U"（「『【《〈“‘(";
  auto isFree = [](char32_t code) {
    return (code >= 0x2e80 && code < 0xa000) || (code >= 0xf900 && code < 0xfb00) || (code >= 0xff00 && code < 0xffe0);
  };
  if (before == ' ') return next != ' ';
  return (isFree(before) || isFree(next)) && closing.find(next) == closing.npos && opening.find(before) == opening.npos;
}

struct TextLine {
  size_t begin = 0, end = 0;
  float width = 0;
};

std::vector<TextLine> Break(const std::vector<Written>& text, const TextStyle& style) {
  float most = style.width > 0 ? style.width / style.size : INFINITY;
  std::vector<TextLine> lines;
  auto add = [&](size_t begin, size_t end) {
    while (end > begin && text[end - 1].code == ' ') end--;
    TextLine line{begin, end};
    for (size_t i = begin; i < end; i++) line.width += text[i].letter->advance;
    lines.push_back(line);
  };
  size_t begin = 0, canBreak = 0;
  float width = 0;
  for (size_t i = 0; i < text.size(); i++) {
    if (text[i].code == '\n') {
      add(begin, i);
      begin = canBreak = i + 1;
      width = 0;
      continue;
    }
    if (i > begin && MayBreakBefore(text[i - 1].code, text[i].code)) canBreak = i;
    width += text[i].letter->advance;
    if (width <= most || i == begin || text[i].code == ' ') continue;
    if (canBreak == begin && !style.breaksWords) continue;
    size_t end = canBreak > begin ? canBreak : i;
    add(begin, end);
    begin = canBreak = end;
    width = 0;
    for (size_t k = begin; k <= i; k++) width += text[k].letter->advance;
  }
  add(begin, text.size());
  return lines;
}

Vec SizeOf(const std::vector<TextLine>& lines, const TextStyle& style) {
  float width = 0;
  for (const TextLine& line : lines) width = std::max(width, line.width);
  return {width * style.size, float(lines.size()) * style.lineHeight * style.size};
}

void Add(TextMesh& words, const Glyph& letter, Vec at, float size, Color color, float rim) {
  if (words.parts.empty() || words.parts.back().paint.picture != letter.page)
    words.parts.push_back({{letter.page, Material::Edge}, {}});
  Mesh& mesh = words.parts.back().mesh;
  auto first = std::uint32_t(mesh.vertices.size());
  Rect place = letter.place;
  for (auto [x, y] : {std::pair(0, 0), {1, 0}, {1, 1}, {0, 1}}) {
    Vec corner(place.x + place.width * float(x), place.y + place.height * float(y));
    mesh.vertices.push_back({at + corner * size, letter.uv.x + letter.uv.width * float(x),
                             letter.uv.y + letter.uv.height * float(1 - y), color, rim});
  }
  mesh.triangles.insert(mesh.triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}

}  // namespace

void SetFonts(std::vector<FontFile> files) {
  for (Font& font : letters.fonts)
    if (font.face) FT_Done_Face(font.face);
  letters.known.clear();
  letters.fonts.clear();
  for (FontFile& file : files) letters.fonts.push_back({std::move(file)});
}

Vec SizeOf(std::string_view text, const TextStyle& style) { return SizeOf(Break(Read(text), style), style); }

TextMesh Write(std::string_view text, const TextStyle& style) {
  std::vector<Written> written = Read(text);
  std::vector<TextLine> lines = Break(written, style);
  TextMesh words{.size = SizeOf(lines, style)};
  auto write = [&](float rim, Vec shift, std::optional<Color> color) {
    float y = (float(lines.size() - 1) * style.lineHeight - capitals) / 2 * style.size;
    for (const TextLine& line : lines) {
      float free = words.size.x - line.width * style.size;
      float x = (style.align == Align::Left ? 0 : style.align == Align::Right ? free : free / 2) - words.size.x / 2;
      for (size_t i = line.begin; i < line.end; i++) {
        Glyph& letter = *written[i].letter;
        if (!letter.isDrawn || (letter.page && IsGone(letter.page))) DrawGlyph(letter);
        if (letter.page)
          Add(words, letter, Vec(x, y) + shift, style.size, color.value_or(written[i].color.value_or(style.color)),
              color || letter.font == 0 ? rim : 0);  // glyphs of fallback fonts are too dense to be made bolder
        x += letter.advance * style.size;
      }
      y -= style.lineHeight * style.size;
    }
  };
  // The distance field limits the width of an outline. A wider one is drawn as a ring of shifted copies.
  auto reach = [&](float length) { return length / style.size * letterSize / (2 * letterReach); };
  auto writeRim = [&](Vec shift, Color color) {
    constexpr float widestRim = 0.46f;
    constexpr int ring = 16;
    float rim = reach(style.rim);
    float further = (rim - widestRim) * 2 * letterReach / letterSize * style.size;
    if (rim <= widestRim) return write(rim, shift, color);
    for (int i = 0; i < ring; i++) {
      float angle = 2 * std::numbers::pi_v<float> * float(i) / ring;
      write(widestRim, shift + Vec(std::cos(angle), std::sin(angle)) * further, color);
    }
  };
  // All outlines are drawn before the letters, so that none covers the letter beside it.
  if (style.rim > 0 && style.lip > 0) writeRim({0, -style.lip}, style.lipColor);
  if (style.rim > 0) writeRim({}, style.rimColor);
  write(reach(style.bold), {}, {});
  return words;
}

}  // namespace engine::draw
