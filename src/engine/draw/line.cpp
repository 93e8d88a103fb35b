/*
 * Turns lines and shapes into triangle meshes whose soft edges come from vertices that fade to
 * transparent. Line drops repeated points, measures the distance along the rest and hands the
 * whole line, or one part per dash, to a Stroke, which adds rows of vertices from the beginning to
 * the end. Each row is joined to the one before it, so the order of the calls shapes the mesh. Fan
 * and Soften do the same job for filled shapes: one makes the triangles, the other adds a fading
 * rim.
 */
#include "engine/draw/line.h"

#include <cmath>
#include <numbers>

namespace engine::draw {

namespace {

// Points nearer to each other than this count as one, which keeps segment lengths above zero where
// they are divisors.
constexpr float closest = 1e-5f;

Vec LeftHand(Vec way) { return {-way.y, way.x}; }

struct Point {
  Vec place;  // in view space if the view is 3D
  float way;  // distance from the beginning of the line
};

// Builds the mesh of a line, or of one dash, as a strip of rows. Each row has four vertices across the line: two for
// the solid core, and two for the soft edges.
class Stroke {
 public:
  Stroke(Mesh& mesh, const LineStyle& style, float total, float pixel, const View& view)
      : mesh_(mesh), style_(style), view_(view), total_(total), pixel_(pixel) {}

  // Needs at least two points. A ring gets the same corner at its first and last point, so that
  // both ends of the strip coincide.
  void Draw(const std::vector<Point>& points, bool isRing) {
    size_t count = points.size() - 1;  // number of segments; a ring's last point equals its first
    std::vector<Vec> ways(count);
    std::vector<float> lengths(count);
    for (size_t i = 0; i < count; i++) {
      // Directions are taken after the division by depth, so that corners fit what is seen on the
      // screen.
      Vec step = InWindow(points[i + 1]) - InWindow(points[i]);
      // A segment that leads straight away from the camera has no direction on the screen, so any will do.
      ways[i] = Length(step) > 0 ? step / Length(step) : Vec(1, 0);
      lengths[i] = Length(step) * view_.ScaleAt(points[i].place.z);
    }
    // Without this, a dash would be joined to the end of the previous one.
    isFirst_ = true;
    if (isRing) Corner(points[0], ways[count - 1], ways[0], std::min(lengths[count - 1], lengths[0]));
    else Cap(points[0], ways[0], true);
    for (size_t i = 1; i < count; i++) Corner(points[i], ways[i - 1], ways[i], std::min(lengths[i - 1], lengths[i]));
    if (isRing) Corner(points[count], ways[count - 1], ways[0], std::min(lengths[count - 1], lengths[0]));
    else Cap(points[count], ways[count - 1], false);
  }

 private:
  Vec InWindow(Point point) const { return Vec(point.place.x, point.place.y) / view_.ScaleAt(point.place.z); }
  float PixelAt(Point point) const { return pixel_ * view_.ScaleAt(point.place.z); }

  float HalfWidth(float way) const {
    return std::lerp(style_.begin.width, style_.end.width, std::clamp(way / total_, 0.f, 1.f)) / 2;
  }

  // Returns the number of steps of a round corner: as few as still look round.
  int Steps(float angle, Point point) const {
    // An arc may stray from the true circle by about 0.2 pixels. With a half width of 10 pixels
    // the step is 2 * sqrt(0.04) = 0.4, so a quarter circle takes 4 steps.
    float step = 2 * std::sqrt(0.4f * PixelAt(point) / std::max(HalfWidth(point.way), PixelAt(point)));
    return std::clamp(int(std::ceil(angle / step)), 1, 24);
  }

  void Cap(Point point, Vec way, bool isBegin) {
    int steps = Steps(std::numbers::pi_v<float> / 2, point);
    Vec out = isBegin ? -way : way;
    for (int i = 0; i <= steps; i++) {
      // The first cap widens from its tip to the full width, and the last one narrows to its tip,
      // so that rows keep advancing along the line.
      float angle = float(isBegin ? steps - i : i) / float(steps) * std::numbers::pi_v<float> / 2;
      Vec along = out * std::sin(angle), left = LeftHand(way) * std::cos(angle);
      Row(point, along + left, along - left);
    }
  }

  void Corner(Point point, Vec before, Vec after, float shortest) {
    Vec left = LeftHand(before), nextLeft = LeftHand(after);
    float cosine = std::clamp(Dot(before, after), -1.f, 1.f);
    // Its length is sqrt(2 / (1 + cosine)): 1 for a straight line, 1.41 for a right angle. The
    // lower limit of 0.01 prevents a division by zero when the line turns back.
    Vec middle = (left + nextLeft) / std::max(1 + cosine, 0.01f);  // where the edges of both segments meet
    // Below about 14 degrees, one shared row is enough.
    if (cosine > 0.97f) return Row(point, middle, -middle);

    // If the inner edges would meet beyond the end of a short segment, the segments simply overlap.
    bool isInside = Length(middle) * HalfWidth(point.way) < shortest;
    bool turnsLeft = Dot(left, after) > 0;
    // The inner side stays at one point while the outer side sweeps around the corner. In case of
    // an overlap that point is the centre of the line, and full rows before and after the arc
    // complete the segments.
    Vec inner = isInside ? middle * (turnsLeft ? 1 : -1) : Vec();
    if (!isInside) Row(point, left, -left);
    float angle = std::acos(cosine);
    int steps = Steps(angle, point);
    for (int i = 0; i <= steps; i++) {
      float turned = angle * float(i) / float(steps) * (turnsLeft ? 1 : -1);
      Vec outer = (left * std::cos(turned) + LeftHand(left) * std::sin(turned)) * (turnsLeft ? -1 : 1);
      if (turnsLeft) Row(point, inner, outer);
      else Row(point, outer, inner);
    }
    if (!isInside) Row(point, nextLeft, -nextLeft);
  }

  void Row(Point point, Vec left, Vec right) {
    float half = HalfWidth(point.way), fraction = std::clamp(point.way / total_, 0.f, 1.f), soft = PixelAt(point) / 2;
    const Color &a = style_.begin.color, &b = style_.end.color;
    Color color(std::lerp(a.r, b.r, fraction), std::lerp(a.g, b.g, fraction), std::lerp(a.b, b.b, fraction),
                std::lerp(a.a, b.a, fraction));
    // At half a pixel wide, `half` is 0.25 and `soft` 0.5, so the alpha is halved.
    if (half < soft) color.a *= half / soft;  // lines thinner than a pixel get paler instead
    Color clear = color;
    clear.a = 0;
    float core = std::max(half - soft, 0.f), edge = half + soft;
    auto first = std::uint32_t(mesh_.vertices.size());
    mesh_.vertices.push_back({point.place + left * edge, fraction, 0, clear});
    mesh_.vertices.push_back({point.place + left * core, fraction, 0, color});
    mesh_.vertices.push_back({point.place + right * core, fraction, 1, color});
    mesh_.vertices.push_back({point.place + right * edge, fraction, 1, clear});
    // The offsets were added in view space, so a 3D line turns its width to the camera.
    if (view_.is3D)
      for (Vertex& corner : std::span(mesh_.vertices).last(4)) corner.position = view_.ToWorld(corner.position);
    // Joins the four vertices to those of the previous row with three quads. This relies on
    // nothing else being added to the mesh between rows.
    if (!isFirst_)
      for (std::uint32_t i = first - 4; i < first - 1; i++)
        mesh_.triangles.insert(mesh_.triangles.end(), {i, i + 1, i + 5, i, i + 5, i + 4});
    isFirst_ = false;
  }

  Mesh& mesh_;
  const LineStyle& style_;
  const View& view_;
  float total_, pixel_;
  bool isFirst_ = true;
};

// Finds the place at a distance by binary search, so `way` must increase along the line. Distances
// beyond the ends return the end points.
Point PointAt(const std::vector<Point>& line, float way) {
  auto after = std::ranges::lower_bound(line, way, {}, &Point::way);
  if (after == line.begin()) return line.front();
  if (after == line.end()) return line.back();
  const Point &a = after[-1], &b = *after;
  return {a.place + (b.place - a.place) * ((way - a.way) / (b.way - a.way)), way};
}

std::vector<Point> Part(const std::vector<Point>& line, float from, float to) {
  std::vector<Point> part{PointAt(line, from)};
  // Leaves out points that almost coincide with a cut, because they would make segments without a
  // usable direction.
  for (auto next = std::ranges::upper_bound(line, from + closest, {}, &Point::way);
       next != line.end() && next->way < to - closest; ++next)
    part.push_back(*next);
  part.push_back(PointAt(line, to));
  return part;
}

struct Edge {
  std::uint32_t from, to;
  // Ignores the direction, since neighbouring triangles run along a shared edge in opposite ways.
  std::pair<std::uint32_t, std::uint32_t> Key() const { return std::minmax(from, to); }
};

// Returns the edges that belong to only one triangle, counter-clockwise.
std::vector<Edge> OuterEdges(const Mesh& mesh) {
  std::vector<Edge> edges, outer;
  for (size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
    std::uint32_t a = mesh.triangles[i], b = mesh.triangles[i + 1], c = mesh.triangles[i + 2];
    Vec ab = mesh.vertices[b].position - mesh.vertices[a].position;
    // Reverses clockwise triangles, so that the outside is always to the right of an edge. Soften
    // depends on this.
    if (Dot(LeftHand(ab), mesh.vertices[c].position - mesh.vertices[a].position) < 0) std::swap(b, c);
    edges.insert(edges.end(), {{a, b}, {b, c}, {c, a}});
  }
  std::ranges::sort(edges, {}, &Edge::Key);
  for (size_t i = 0; i < edges.size(); i++) {
    bool isShared = (i > 0 && edges[i].Key() == edges[i - 1].Key()) ||
                    (i + 1 < edges.size() && edges[i].Key() == edges[i + 1].Key());
    if (!isShared) outer.push_back(edges[i]);
  }
  return outer;
}

}  // namespace

Mesh Line(std::span<const Vec> points, const LineStyle& style, float pixel, const View& view) {
  Mesh mesh;
  std::vector<Point> line;
  auto add = [&line](Vec place) {
    float step = line.empty() ? 0 : Length(place - line.back().place);
    if (line.empty()) line.push_back({place, 0});
    else if (step > closest) line.push_back({place, line.back().way + step});
  };
  for (Vec point : points) add(view.is3D ? view.ToView(point) : Vec(point.x, point.y));
  // If the caller has already repeated the first point, `add` skips this one.
  if (style.isClosed && line.size() > 2) add(line.front().place);
  if (line.size() < 2) return mesh;
  float total = line.back().way;
  // Three different points and the repeated first one are the least that make a ring; anything
  // shorter is drawn as an open line.
  bool isRing = style.isClosed && line.size() > 3;
  Stroke stroke(mesh, style, total, pixel, view);
  if (style.dashes <= 0) {
    stroke.Draw(line, isRing);
    return mesh;
  }

  // Closes a ring without a seam: rounds the number of dashes, and repeats the points for a dash that crosses the end.
  float dashes = isRing ? std::max(std::round(style.dashes), 1.f) : style.dashes, step = total / dashes;
  for (size_t i = 1, count = line.size(); isRing && i < count; i++)
    line.push_back({line[i].place, line[i].way + total});
  // Moving by a whole dash looks the same, so only the fraction counts; -0.25 becomes 0.75.
  float moved = style.travelled - std::floor(style.travelled);
  // An open line starts one dash early, for the dash that is just entering: with `moved` 0.75 and
  // `dashed` 0.5 it covers -0.25 to 0.25 steps, and is cut to begin at 0.
  for (int i = isRing ? 0 : -1; float(i) < dashes; i++) {
    float begin = (float(i) + moved) * step, end = begin + step * style.dashed;
    if (!isRing) begin = std::max(begin, 0.f), end = std::min(end, total);
    if (end - begin < pixel / 4) continue;
    // Makes room for the round caps: a dash of length 10 and width 4 gets a strip of 6 and two
    // caps of 2. The factor 0.95 leaves some length between the caps of very short dashes.
    float cap = std::min(std::max(style.begin.width, style.end.width), (end - begin) * 0.95f) / 2;
    stroke.Draw(Part(line, begin + cap, end - cap), false);
  }
  return mesh;
}

// All triangles share the first vertex, which is why the shape must be convex. Fewer than three
// vertices give no triangles.
Mesh Fan(std::span<const Vertex> shape) {
  Mesh mesh{{shape.begin(), shape.end()}, {}};
  for (std::uint32_t i = 2; i < shape.size(); i++) mesh.triangles.insert(mesh.triangles.end(), {0, i - 1, i});
  return mesh;
}

// Surrounds the mesh with a rim, `pixel` wide, that fades out. Triangles must share vertices by
// index; equal positions alone don't make an edge an inner one.
void Soften(Mesh& mesh, float pixel) {
  const std::vector<Edge> outer = OuterEdges(mesh);
  struct Rim {
    Vec away;
    int sides = 0;
    std::uint32_t copy = 0;
  };
  std::vector<Rim> rims(mesh.vertices.size());
  for (const Edge& edge : outer) {
    Vec way = mesh.vertices[edge.to].position - mesh.vertices[edge.from].position;
    way = way / std::max(Length(way), closest);
    for (std::uint32_t end : {edge.from, edge.to}) rims[end].away -= LeftHand(way), rims[end].sides++;
  }
  for (size_t i = 0; i < rims.size(); i++) {
    if (rims[i].sides == 0) continue;
    Vec away = rims[i].away;
    // Dividing `away` by this moves both sides outwards by one unit
    float corner = std::max(Dot(away, away) / 2, 0.3f);
    Vertex copy = mesh.vertices[i];
    copy.position += away * (pixel / corner);
    copy.color.a = 0;
    rims[i].copy = std::uint32_t(mesh.vertices.size());
    mesh.vertices.push_back(copy);
  }
  for (const Edge& edge : outer) {
    std::uint32_t from = rims[edge.from].copy, to = rims[edge.to].copy;
    mesh.triangles.insert(mesh.triangles.end(), {edge.from, edge.to, to, edge.from, to, from});
  }
}

}  // namespace engine::draw
