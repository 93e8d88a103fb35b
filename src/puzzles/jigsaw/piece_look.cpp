#include "puzzles/jigsaw/piece_look.h"

#include "engine/bodies/convex.h"
#include "engine/draw/sprite.h"
#include "engine/geometry.h"

namespace Jigsaw {

namespace {

constexpr Color shade(0.24f, 0.13f, 0.2f), light(1, 1, 0.96f), gold(1, 0.84f, 0.36f);
constexpr Vec toLight(-0.6, 0.8);
constexpr float thinnest = 0.007f, bevel = 0.065f, blur = 0.06f;  // in board units

// Bezier curves from a corner of the piece to the top of a tab: shoulder, neck, head. The other half is mirrored.
struct Curve {
  Vec bend, secondBend, to;
  int steps;
};
constexpr Curve halfTab[] = {{{-0.55, 0}, {-0.32, -0.075}, {-0.18, -0.05}, 3},
                             {{-0.09, -0.03}, {-0.1, 0.05}, {-0.16, 0.11}, 4},
                             {{-0.27, 0.22}, {-0.17, 0.345}, {0, 0.345}, 6}};

// One side of a piece: x runs along it, y points outwards. The last corner is left out, as the next side begins with
// it.
std::vector<Vec> PointsOf(Rim rim) {
  std::vector<Vec> points = {{-cellWidth / 2, 0}};
  if (rim == Rim::Flat) return points;
  for (const auto& [bend, secondBend, to, steps] : halfTab) {
    const Vec from = points.back();
    for (int i = 1; i <= steps; i++) points.push_back(BezierCurve(from, bend, secondBend, to, float(i) / float(steps)));
  }
  for (size_t i = points.size() - 2; i > 0; i--) points.push_back({-points[i].x, points[i].y});
  if (rim == Rim::Blank)
    for (Vec& point : points) point.y = -point.y;
  return points;
}

struct Shape {
  // `outwards`: adding it to its corner moves both adjacent edges outwards by one unit
  std::vector<Vec> corners, outwards;
  std::vector<std::uint32_t> triangles;
};

Shape MakeShape(int maskId) {
  Shape shape{OutlineOf(maskId)};
  const std::vector<Vec>& corners = shape.corners;
  auto rightOf = [](Vec way) { return Vec(way.y, -way.x) / Length(way); };
  for (size_t i = 0, count = corners.size(); i < count; i++) {
    const Vec before = rightOf(corners[i] - corners[(i + count - 1) % count]);
    const Vec after = rightOf(corners[(i + 1) % count] - corners[i]);
    shape.outwards.push_back((before + after) / (1 + Dot(before, after)));
  }
  for (const std::vector<Vec>& triangle : inside::ConvexPieces(corners, 3))
    for (Vec corner : triangle)
      shape.triangles.push_back(std::uint32_t(std::ranges::find(corners, corner) - corners.begin()));
  return shape;
}

// Builds a mesh from rings that run along the outline of a piece.
class Rings {
 public:
  Rings(Node node, int maskId) : at_(inside::Object::Must(node).World()), shape_(ShapeOf(maskId)) {}

  draw::Mesh mesh;

  // Adds a ring at this distance outside the outline. Calls paint(vertex, point on the piece, outward vector).
  void Add(float outside, auto paint) {
    const auto count = std::uint32_t(shape_.corners.size()), first = std::uint32_t(mesh.vertices.size());
    for (std::uint32_t i = 0; i < count; i++) {
      const Vec point = shape_.corners[i] + shape_.outwards[i] * outside;
      paint(mesh.vertices.emplace_back(at_.Point(point)), point, shape_.outwards[i]);
      if (first == 0) continue;
      const std::uint32_t here = first + i, next = first + (i + 1) % count;
      for (std::uint32_t corner : {here, next, next - count, here, next - count, here - count})
        mesh.triangles.push_back(corner);
    }
  }
  void Add(float outside, Color color) {
    Add(outside, [color](draw::Vertex& vertex, Vec, Vec) { vertex.color = color; });
  }
  void FillFirst() { mesh.triangles.insert(mesh.triangles.end(), shape_.triangles.begin(), shape_.triangles.end()); }

 private:
  static const Shape& ShapeOf(int maskId) {
    static std::array<Shape, maskCount> shapes;
    if (shapes[maskId].corners.empty()) shapes[maskId] = MakeShape(maskId);
    return shapes[maskId];
  }

  const inside::Affine at_;
  const Shape& shape_;
};

Color WithAlpha(Color color, float alpha) { return {color.r, color.g, color.b, alpha}; }

// Whether the piece is visible. Most pieces of a long tray aren't, and needn't be drawn.
bool IsInView(Node node) {
  const draw::View& view = draw::ViewOfFrame();
  return view.window.OverlapArea(Rect::Around(view.ToView(node.Position()), node.WorldScale() * (2 * localWidth))) > 0;
}

}  // namespace

std::vector<Vec> OutlineOf(int maskId) {
  std::vector<Vec> corners;
  Vec along(1, 0), out(0, -1);
  for (Rim rim : RimsOf(maskId)) {
    for (Vec point : PointsOf(rim)) corners.push_back(along * point.x + out * (cellWidth / 2 + point.y));
    out = std::exchange(along, -out);
  }
  return corners;
}

void PieceShadow::Draw(const DrawStyle& style) {
  if (!IsInView(object)) return;
  Rings shadow(object, maskId);
  shadow.Add(-blur / 3, WithAlpha(shade, 0.34f * style.color.a));
  shadow.FillFirst();
  shadow.Add(blur, WithAlpha(shade, 0));
  draw::Draw({}, shadow.mesh, style.masks);
}

void PieceFace::Draw(const DrawStyle& style) {
  if (!cutout.picture || !IsInView(object)) return;
  auto& [path, sprite] = *cutout.picture;
  if (!sprite && !(sprite = ResManager::Load<ResManager::Sprite>(path))) return;
  DrawPicture(style);
  if (cutout.side > 1) DrawRim(style);
}

// Antialiases the edge of an uncut picture, which may be rotated. Cut pieces don't need this: DrawRim covers their
// edges.
void PieceFace::DrawPicture(const DrawStyle& style) const {
  const inside::OnTexture picture = inside::OnGpu(*cutout.picture->sprite);
  const Vec middle(float(cutout.id % cutout.side) + 0.5f, float(cutout.id / cutout.side) + 0.5f);
  Rings face(object, cutout.maskId);
  auto add = [&](float outside, float alpha) {
    face.Add(outside, [&](draw::Vertex& vertex, Vec point, Vec) {
      vertex.u = picture.part.x + picture.part.width * (middle.x + point.x / cellWidth) / float(cutout.side);
      vertex.v = picture.part.y + picture.part.height * (middle.y - point.y / cellWidth) / float(cutout.side);
      vertex.color = WithAlpha(style.color, style.color.a * alpha);
    });
  };
  const bool isWhole = cutout.side == 1;
  add(isWhole ? -1.5f * draw::PixelSize() / object.WorldScale().x : 0, 1);
  face.FillFirst();
  if (isWhole) add(0, 0);
  draw::Draw({.picture = picture.texture}, face.mesh, style.masks);
}

// Draws a dark line along the cut, which hides jagged pixels. Inside the line, the bevel is bright on sides that face
// the light, and dark on the others.
void PieceFace::DrawRim(const DrawStyle& style) const {
  const float line = std::clamp(draw::PixelSize() / object.WorldScale().x, thinnest, bevel / 3);
  Rings rim(object, cutout.maskId);
  rim.Add(1.2f * line, WithAlpha(shade, 0));
  rim.Add(-0.2f * line, WithAlpha(shade, 0.5f * style.color.a));
  auto lit = [&](float strength) {
    return [&, strength](draw::Vertex& vertex, Vec, Vec outwards) {
      const float facing = std::clamp(Dot(outwards, toLight), -1.f, 1.f) * strength * style.color.a;
      vertex.color = facing > 0 ? WithAlpha(light, facing) : WithAlpha(shade, -0.55f * facing);
    };
  };
  rim.Add(-1.8f * line, lit(0.55f));
  rim.Add(-bevel, lit(0));
  draw::Draw({}, rim.mesh, style.masks);
  if (flashAlpha > 0) DrawFlash(style);
}

// Draws a golden glow along the cut. Making the whole piece paler would look like the faint guide picture behind it.
void PieceFace::DrawFlash(const DrawStyle& style) const {
  Rings glow(object, cutout.maskId);
  glow.Add(0, WithAlpha(gold, std::min(1.6f * flashAlpha, 1.f) * style.color.a));
  glow.Add(-2 * bevel, WithAlpha(gold, 0));
  draw::Draw({}, glow.mesh, style.masks);
}

}  // namespace Jigsaw
