#include "engine/paint/fold.h"

#include <cmath>

#include "engine/draw/line.h"

namespace engine::inside {

namespace {

constexpr Color shadowColor(0.29f, 0.2f, 0.28f), shadeOfPaper(0.85f, 0.6f, 0.35f);

}  // namespace

Vec Fold::Along() const {
  Vec way = carriedTo - corner;
  float length = Length(way);
  return length > 0 ? Vec(-way.y, way.x) / length : Vec();
}

float Fold::Before(Vec point) const {
  Vec along = Along(), from = point - Middle();
  return from.x * along.y - from.y * along.x;
}

Vec Fold::Mirrored(Vec point) const {
  Vec along = Along();
  return point - Vec(along.y, -along.x) * (2 * Before(point));
}

Folded FoldSheet(const draw::Shape& sheet, const Fold& fold) {
  Vec middle = fold.Middle(), ahead = middle + fold.Along();
  if (ahead == middle) return {sheet, {}};
  Folded folded{draw::LeftOf(ahead, middle, sheet), draw::LeftOf(middle, ahead, sheet)};
  for (draw::Vertex& corner : folded.flap) corner.position = fold.Mirrored(corner.position);
  return folded;
}

// Softens the edges, as the cut through an image is not anti-aliased.
void DrawSheet(const draw::Paint& paint, const draw::Shape& shape, std::span<const draw::Mask> masks) {
  draw::Mesh mesh = draw::Fan(shape);
  draw::Soften(mesh);
  draw::Draw(paint, mesh, masks);
}

// The flap rises with the distance from the fold, and its shadow gets wider and fainter. The shadow is drawn as many
// faint copies with different offsets.
void DrawShadow(const draw::Shape& flap, const Fold& fold, draw::Texture texture, float size,
                std::span<const draw::Mask> masks) {
  constexpr int copies = 16;
  constexpr float darkness = 0.3f, height = 0.16f, width = 0.11f;
  for (int i = 0; i < copies; i++) {
    // Spreads the copies evenly, like the seeds of a sunflower.
    float turn = float(i) * 2.4f, out = std::sqrt((float(i) + 0.5f) / copies) * width;
    Vec way(height * 0.35f + std::cos(turn) * out, -height * 0.6f + std::sin(turn) * out);
    draw::Shape shadow = flap;
    for (draw::Vertex& corner : shadow) {
      float away = std::min(fold.Before(corner.position), size);
      corner.position += way * (0.05f * size + away);
      corner.color.a *= darkness * 2 / copies;
    }
    draw::Draw({.picture = texture, .veil = shadowColor}, shadow, masks);
  }
}

void DrawRoundness(const draw::Shape& flap, const Fold& fold, draw::Texture texture, float size,
                   std::span<const draw::Mask> masks) {
  struct Light {
    float from, to;  // distances from the fold, as fractions of `size`
    float alpha, alphaThere;
    Color color;
  };
  const Light lights[] = {
      {0, 0.012f, 0, 0.45f, shadowColor}, {0.012f, 0.04f, 0.45f, 0, shadowColor},
      {0.015f, 0.07f, 0, 0.9f, {}},       {0.07f, 0.2f, 0.9f, 0, {}},
      {0.15f, 1, 0, 0.28f, shadeOfPaper}, {1, 100, 0.28f, 0.28f, shadeOfPaper}};  // a flap may be longer than `size`
  Vec along = fold.Along(), away(along.y, -along.x);
  for (const Light& light : lights) {
    Vec begin = fold.Middle() + away * (light.from * size), end = fold.Middle() + away * (light.to * size);
    draw::Shape band = draw::LeftOf(end, end + along, draw::LeftOf(begin + along, begin, flap));
    for (draw::Vertex& corner : band) {
      float way = (fold.Before(corner.position) / size - light.from) / (light.to - light.from);
      corner.color.a *= light.alpha + (light.alphaThere - light.alpha) * std::clamp(way, 0.f, 1.f);
    }
    if (!band.empty()) draw::Draw({.picture = texture, .veil = light.color}, band, masks);
  }
}

}  // namespace engine::inside
