#include "engine/draw/cut.h"

#include <cmath>

namespace engine::draw {

namespace {

// Positive if the point is to the left of the line.
float Side(Vec from, Vec to, Vec point) {
  return (to.x - from.x) * (point.y - from.y) - (to.y - from.y) * (point.x - from.x);
}

void KeepLeft(Vec from, Vec to, Shape& shape) {
  static std::vector<float> sides;
  static Shape kept;
  sides.clear(), kept.clear();
  bool isAllLeft = true;
  for (const Vertex& corner : shape) {
    sides.push_back(Side(from, to, corner.position));
    if (sides.back() < 0) isAllLeft = false;
  }
  if (isAllLeft) return;
  for (size_t i = 0; i < shape.size(); i++) {
    size_t next = i + 1 < shape.size() ? i + 1 : 0;
    if (sides[i] >= 0) kept.push_back(shape[i]);
    if ((sides[i] > 0 && sides[next] < 0) || (sides[i] < 0 && sides[next] > 0))
      kept.push_back(Between(shape[i], shape[next], sides[i] / (sides[i] - sides[next])));
  }
  shape = kept;
  if (shape.size() < 3) shape.clear();
}

// The outline of a mask, counter-clockwise and without duplicate corners. `inner` is a little smaller and `outer` a
// little larger; between the two, the mask fades out.
struct Frame {
  std::vector<Vec> inner, outer, away;
  size_t size() const { return inner.size(); }
};

Frame FrameOf(std::span<const Vertex> shape, float softness) {
  std::vector<Vec> corners;
  float area = 0;
  for (const Vertex& corner : shape) {
    Vec flat(corner.position.x, corner.position.y);
    if (corners.empty() || Length(flat - corners.back()) > 1e-5f) corners.push_back(flat);
  }
  while (corners.size() > 1 && Length(corners.front() - corners.back()) <= 1e-5f) corners.pop_back();
  for (size_t i = 2; i < corners.size(); i++) area += Side(corners[0], corners[i - 1], corners[i]);
  if (area < 0) std::reverse(corners.begin(), corners.end());

  Frame frame;
  if (corners.size() < 3 || area == 0) return frame;
  for (size_t i = 0; i < corners.size(); i++) {
    Vec before = corners[i] - corners[i ? i - 1 : corners.size() - 1];
    Vec after = corners[i + 1 < corners.size() ? i + 1 : 0] - corners[i];
    before = before / Length(before), after = after / Length(after);
    // The miter vector: how far the corner moves if both of its sides move outwards by 1. At sharp corners its length
    // is limited.
    Vec away = Vec(before.y + after.y, -before.x - after.x);
    away = away / std::max(1 + Dot(before, after), 0.3f);
    frame.away.push_back(away);
    frame.inner.push_back(corners[i] - away * (softness / 2));
    frame.outer.push_back(corners[i] + away * (softness / 2));
  }
  return frame;
}

}  // namespace

Vertex Between(const Vertex& a, const Vertex& b, float way) {
  auto mix = [way](float from, float to) { return from + (to - from) * way; };
  return {a.position + (b.position - a.position) * way,
          mix(a.u, b.u),
          mix(a.v, b.v),
          {mix(a.color.r, b.color.r), mix(a.color.g, b.color.g), mix(a.color.b, b.color.b), mix(a.color.a, b.color.a)},
          mix(a.rim, b.rim)};
}

Shape LeftOf(Vec from, Vec to, std::span<const Vertex> shape) {
  Shape left(shape.begin(), shape.end());
  KeepLeft(from, to, left);
  return left;
}

std::optional<std::pair<Shape, Shape>> CutSheet(std::span<const Vertex> shape, Vec from, Vec to) {
  float length = Length(to - from), most = 0, least = 0;
  if (length == 0) return {};
  for (const Vertex& corner : shape) {
    float distance = Side(from, to, corner.position) / length;
    most = std::max(most, distance), least = std::min(least, distance);
  }
  constexpr float thinnest = 1e-4f;  // if one part would be narrower than this, the line counts as missing the shape
  if (most < thinnest || -least < thinnest) return {};
  return std::pair(LeftOf(from, to, shape), LeftOf(to, from, shape));
}

void CutToMask(std::vector<Piece>& pieces, const Mask& mask, bool needsPicture, float softness) {
  if (needsPicture) softness = 0;  // the picture has soft edges of its own
  Frame frame = FrameOf(mask.shape, softness);
  std::vector<Piece> kept;
  auto keep = [&](Shape&& shape, const Piece& from, bool asks) {
    if (!shape.empty()) kept.push_back({std::move(shape), from.needsPicture || asks});
  };
  for (Piece& piece : pieces) {
    if (frame.size() == 0) {
      if (mask.isHole) kept.push_back(std::move(piece));
      continue;
    }
    Shape inside = piece.shape;
    for (size_t i = 0, next = 1; i < frame.size(); i++, next = (i + 1) % frame.size()) {
      // The part of the piece outside this side of the mask, bounded by the miter lines through the side's two corners.
      Shape beyond = piece.shape;
      KeepLeft(frame.inner[next], frame.inner[i], beyond);
      if (beyond.empty()) continue;
      KeepLeft(frame.inner[i], frame.inner[i] + frame.away[i], beyond);
      if (!beyond.empty()) KeepLeft(frame.inner[next] + frame.away[next], frame.inner[next], beyond);
      if (!inside.empty()) KeepLeft(frame.inner[i], frame.inner[next], inside);
      if (beyond.empty()) continue;

      if (softness > 0) {
        Shape edge = beyond;
        KeepLeft(frame.outer[i], frame.outer[next], edge);
        float side = Length(frame.inner[next] - frame.inner[i]);
        for (Vertex& corner : edge) {
          float out = std::clamp(-Side(frame.inner[i], frame.inner[next], corner.position) / side / softness, 0.f, 1.f);
          corner.color.a *= mask.isHole ? out : 1 - out;
        }
        keep(std::move(edge), piece, false);
      }
      if (!mask.isHole) continue;
      KeepLeft(frame.outer[next], frame.outer[i], beyond);
      keep(std::move(beyond), piece, false);
    }
    if (!mask.isHole || needsPicture) keep(std::move(inside), piece, needsPicture);
  }
  pieces = std::move(kept);
}

}  // namespace engine::draw
