#include "engine/paint/coat.h"

#include <cmath>

namespace engine::inside {

void Box::Add(const Box& other) {
  if (other.IsEmpty()) return;
  if (IsEmpty()) *this = other;
  left = std::min(left, other.left), right = std::max(right, other.right);
  top = std::min(top, other.top), bottom = std::max(bottom, other.bottom);
}

Coat::Coat(const Shape& shape) : width_(shape.width), height_(shape.height), limits_(shape.alpha.size(), 255) {
  for (size_t i = 0; i < limits_.size(); i++) {
    int alpha = shape.alpha[i];
    if (alpha < std::max(shape.inside, 1)) continue;
    inside_++;
    if (alpha >= shape.threshold) limits_[i] = std::uint8_t(std::max(shape.threshold * 255 - 1, 0) / alpha);
  }
  texels_.resize(limits_.size());
  Fill(true);
}

void Coat::Fill(bool isThere) {
  std::ranges::fill(texels_, isThere ? 255 : 0);
  changed = {0, 0, width_, height_};
  count_ = Count(changed);
}

int Coat::Inside(const Box& box) const {
  int inside = 0;
  for (int y = box.top; y < box.bottom; y++) {
    const std::uint8_t* limits = &limits_[size_t(y) * width_];
    for (int x = box.left; x < box.right; x++) inside += limits[x] < 255;
  }
  return inside;
}

int Coat::Count(const Box& box) const {
  int count = 0;
  for (int y = box.top; y < box.bottom; y++) {
    const std::uint8_t *texels = &texels_[size_t(y) * width_], *limits = &limits_[size_t(y) * width_];
    for (int x = box.left; x < box.right; x++) count += texels[x] > limits[x];
  }
  return count;
}

namespace {

float Dot(Vec a, Vec b) { return a.x * b.x + a.y * b.y; }

// What of a row lies within a stroke, in lengths of its radius
struct Row {
  Vec start, right;                      // from where the stroke begins to the first texel, and on to the next one
  Vec way;
  float perLength;                       // 1 / length² of the way
  float soft;                            // how quickly the edge fades
  float press, rub;
};

// Plain arithmetic on floats and bytes, so that the compiler does several texels at a time.
void Paint(Row row, std::uint8_t* texels, int count, std::uint8_t gone) {
  for (int i = 0; i < count; i++) {
    float x = row.start.x + row.right.x * float(i), y = row.start.y + row.right.y * float(i);
    float along = std::min(std::max((x * row.way.x + y * row.way.y) * row.perLength, 0.f), 1.f);
    x -= along * row.way.x, y -= along * row.way.y;
    float edge = std::min(std::max((1 - x * x - y * y) * row.soft, 0.f), 1.f);
    float touch = edge * edge * (3 - 2 * edge);
    float done = std::max(float(texels[i] ^ gone), touch * row.press);
    done += (255 - done) * touch * row.rub;
    texels[i] = std::uint8_t(int(done + 0.5f)) ^ gone;
  }
}

}  // namespace

Box Coat::Around(Vec world, float radius, const Lattice& at) const {
  float size = at.right.x * at.down.y - at.right.y * at.down.x;
  if (std::abs(size) < 1e-12f) return {};
  Vec point = world - at.corner;
  float x = (point.x * at.down.y - point.y * at.down.x) / size, y = (point.y * at.right.x - point.x * at.right.y) / size;
  float reachX = radius * std::hypot(at.down.x, at.down.y) / std::abs(size);
  float reachY = radius * std::hypot(at.right.x, at.right.y) / std::abs(size);
  auto within = [](float texel, int size) { return int(std::min(std::max(texel, 0.f), float(size))); };
  return {within(std::floor(x - reachX), width_), within(std::floor(y - reachY), height_),
          within(std::ceil(x + reachX), width_), within(std::ceil(y + reachY), height_)};
}

void Coat::Paint(const Stroke& stroke, const Lattice& at, bool isThere) {
  if (stroke.radius <= 0) return;
  Box box = Around(stroke.from, stroke.radius, at);
  Box end = Around(stroke.to, stroke.radius, at);
  box = {std::min(box.left, end.left), std::min(box.top, end.top), std::max(box.right, end.right),
         std::max(box.bottom, end.bottom)};
  if (box.IsEmpty()) return;

  float unit = 1 / stroke.radius, hardness = std::clamp(stroke.hardness, 0.f, 0.99f);
  Vec way = (stroke.to - stroke.from) * unit;
  float length = Dot(way, way);
  Row row{.right = at.right * unit, .way = way, .perLength = length > 0 ? 1 / length : 0,
          .soft = 1 / (1 - hardness * hardness), .press = stroke.press * 255, .rub = stroke.rub};
  count_ -= Count(box);
  for (int y = box.top; y < box.bottom; y++) {
    Vec centre = at.corner + at.right * (float(box.left) + 0.5f) + at.down * (float(y) + 0.5f);
    row.start = (centre - stroke.from) * unit;
    inside::Paint(row, &texels_[size_t(y) * width_ + box.left], box.right - box.left, isThere ? 0 : 255);
  }
  count_ += Count(box);
  changed.Add(box);
}

}  // namespace engine::inside
