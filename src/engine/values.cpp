#include "engine/values.h"

#include <cmath>

namespace engine {

float Length(Vec v) { return std::sqrt(Dot(v, v)); }

Rect Rect::Around(Vec centre, Vec size) { return {centre.x - size.x / 2, centre.y - size.y / 2, size.x, size.y}; }

bool Rect::Contains(Vec point) const {
  return point.x >= x && point.x < x + width && point.y >= y && point.y < y + height;
}

void Rect::Encapsulate(Rect other) {
  float right = std::max(x + width, other.x + other.width), top = std::max(y + height, other.y + other.height);
  x = std::min(x, other.x);
  y = std::min(y, other.y);
  width = right - x;
  height = top - y;
}

float Rect::OverlapArea(Rect other) const {
  float across = std::min(x + width, other.x + other.width) - std::max(x, other.x);
  float up = std::min(y + height, other.y + other.height) - std::max(y, other.y);
  return across > 0 && up > 0 ? across * up : 0;
}

std::optional<Color> ParseColor(std::string_view text) {
  size_t digits = text.size() <= 5 ? 1 : 2, count = text.empty() ? 0 : (text.size() - 1) / digits;
  bool isRight = text.starts_with('#') && (count == 3 || count == 4) && text.size() == 1 + count * digits &&
                 text.find_first_not_of("0123456789abcdefABCDEF", 1) == text.npos;
  if (!isRight) return {};
  Color color;
  float* parts[] = {&color.r, &color.g, &color.b, &color.a};
  for (size_t i = 0; i < count; i++) {
    std::string part(text.substr(1 + i * digits, digits));
    *parts[i] = float(std::stoi(digits == 1 ? part + part : part, nullptr, 16)) / 255;
  }
  return color;
}

Color::Color(const char* hex) {
  if (auto color = ParseColor(hex)) *this = *color;
  else LogError("Expected a colour like #f4574a, but found \"" + std::string(hex) + "\"");
}

}  // namespace engine
