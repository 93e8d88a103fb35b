// Basic types: times, points, rectangles and colours. Also the log.
#ifndef ENGINE_VALUES_H
#define ENGINE_VALUES_H

#include <algorithm>
#include <chrono>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

using namespace std::chrono_literals;
using Seconds = std::chrono::duration<float>;  // written with a unit: 0.3s

// New values for all axes or for some: {15, 0}, {.y = -3}. An axis that isn't named keeps its value.
struct Axes {
  std::optional<float> x = {}, y = {}, z = {};
};

template <class N> concept Number = std::is_arithmetic_v<N>;

// A point, an offset, a size, or three angles in degrees. z is 0 in 2D.
struct Vec {
  float x = 0, y = 0, z = 0;
  constexpr Vec() = default;
  constexpr Vec(Number auto x, Number auto y) : x(float(x)), y(float(y)) {}
  constexpr Vec(Number auto x, Number auto y, Number auto z) : x(float(x)), y(float(y)), z(float(z)) {}
  operator Axes() const { return {x, y, z}; }
  constexpr bool operator==(const Vec&) const = default;
};
constexpr Vec operator+(Vec a, Vec b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
constexpr Vec operator-(Vec a, Vec b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
constexpr Vec operator*(Vec a, float by) { return {a.x * by, a.y * by, a.z * by}; }
constexpr Vec operator/(Vec a, float by) { return {a.x / by, a.y / by, a.z / by}; }
constexpr Vec operator-(Vec a) { return {-a.x, -a.y, -a.z}; }
constexpr Vec& operator+=(Vec& a, Vec b) { return a = a + b; }
constexpr Vec& operator-=(Vec& a, Vec b) { return a = a - b; }
constexpr float Dot(Vec a, Vec b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
float Length(Vec);

struct Rect {
  float x = 0, y = 0, width = 0, height = 0;  // x and y are its lower left corner
  static Rect Around(Vec centre, Vec size);
  Vec Centre() const { return {x + width / 2, y + height / 2}; }
  bool Contains(Vec point) const;  // the left and lower edges are part of it
  void Encapsulate(Rect other);    // grows until it contains the other one, too
  float OverlapArea(Rect other) const;
  bool operator==(const Rect&) const = default;
};

struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  constexpr Color() = default;
  constexpr Color(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}
  Color(const char* hex);  // "#D44A57", or with an alpha value "#D44A5780"
  bool operator==(const Color&) const = default;
};
std::optional<Color> ParseColor(std::string_view);  // "#RGB", "#RGBA", "#RRGGBB" or "#RRGGBBAA"

// clang-format off
enum class Ease {  // the first one is the default
  OutQuad, Linear, InQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutSine, InOutSine, OutCirc, InBack,
  OutBack, InOutBack, OutBounce
};
// clang-format on

void Log(const std::string& text);
void LogWarning(const std::string& text);
void LogError(const std::string& text);  // in tests, an error in the log fails the test

}  // namespace engine
#endif
