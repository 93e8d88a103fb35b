/*
 * Splits each shape into triangles, gives every triangle a brightness, and cuts the shape's marks
 * along the same triangles so that their shading matches. Cut runs the steps: Net makes the
 * triangles, Lights shades them, and AddIfSeen drops what lies behind shapes or marks already
 * handled. One random sequence runs through all shapes, so the same input gives the same facets,
 * while a change to one shape can alter the facets of those behind it.
 */
#include "cut.h"

#include <cmath>
#include <random>
#include <set>
#include <span>

#include "engine/bodies/convex.h"
#include "engine/draw/cut.h"

namespace facets {
namespace {

using engine::Color, engine::inside::AreaOf;

constexpr Vec toLight(-0.55, -0.83);
constexpr float leastArea = 0.4;

// Random numbers that are the same on every machine, unlike those of the standard distributions.
struct RandomNumbers {
  std::minstd_rand numbers;
  float operator()() { return float(numbers() % 2001) / 1000 - 1; }  // -1 to 1
};

// Each edge that passes the point's height on one side of it flips the answer. A point in a hole
// is flipped by both the outer edge and the hole, and so ends up outside; the direction of the
// outlines doesn't matter. A corner at exactly the point's height counts as below, so it isn't
// counted twice.
bool IsInside(Vec point, std::span<const Outline> outlines) {
  bool isInside = false;
  for (const Outline& outline : outlines)
    for (Vec from = outline.back(); Vec to : outline) {
      if ((from.y > point.y) != (to.y > point.y) && (Side(from, to, point) > 0) == (to.y > from.y))
        isInside = !isInside;
      from = to;
    }
  return isInside;
}

// The vector from the point to the nearest place on any outline, holes included. Its length is the
// depth inside the shape. The first outline must not be empty.
Vec WayToEdge(Vec point, const Shape& shape) {
  Vec shortest = shape.outlines[0][0] - point;
  for (const Outline& outline : shape.outlines)
    for (Vec from = outline.back(); Vec to : outline) {
      const Vec way = NearestOnSegment(std::exchange(from, to), to, point) - point;
      if (Length(way) < Length(shortest)) shortest = way;
    }
  return shortest;
}

Vec MiddleOf(const Outline& corners) {
  Vec sum;
  for (Vec corner : corners) sum += corner;
  return sum / float(corners.size());
}

// ---- Triangles

// Triangulates a shape: points on its edge and inside it, joined by lines that don't cross.
class Net {
 public:
  // The outlines go in first, as fixed lines that later ones may not cross. Sprinkle must come
  // before Join, which can only connect points that exist.
  Net(const Shape& shape, RandomNumbers& random) : shape_(shape) {
    for (const Outline& outline : shape.outlines) {
      const size_t first = points_.size();
      points_.insert(points_.end(), outline.begin(), outline.end());
      for (size_t i = 0; i < outline.size(); i++)
        lines_.insert(std::minmax(first + i, first + (i + 1) % outline.size()));
    }
    Sprinkle(random);
    Join();
  }

  // Looks for three points that are all joined. With a < b < c, each triangle is found once. Those
  // whose middle is in a hole or outside the shape are dropped, as are those that surround another
  // point, since smaller triangles fill them.
  std::vector<Outline> Triangles() const {
    std::vector<Outline> triangles;
    for (auto [a, b] : lines_)
      for (size_t c = b + 1; c < points_.size(); c++) {
        if (!lines_.contains({a, c}) || !lines_.contains({b, c})) continue;
        Outline triangle{points_[a], points_[b], points_[c]};
        // All triangles get a positive area. AddIfSeen drops anything below leastArea, and Within
        // needs the inside on the same side of every edge.
        if (AreaOf(triangle) < 0) std::ranges::reverse(triangle);
        auto isWithin = [&](Vec point) {
          return !std::ranges::count(triangle, point) && IsInside(point, {&triangle, 1});
        };
        if (IsInside(MiddleOf(triangle), shape_.outlines) && std::ranges::none_of(points_, isWithin))
          triangles.push_back(triangle);
      }
    return triangles;
  }

 private:
  using Line = std::pair<size_t, size_t>;  // indices in points_, the smaller one first

  void Sprinkle(RandomNumbers& random) {
    // Each try draws two random numbers, whether or not the point is kept. Points fall between
    // -110 and 110 on both axes and keep their distance from each other and from the edge.
    for (int tries = 0; tries < 1500; tries++) {
      const Vec point = Vec{random(), random()} * 110;
      auto isNear = [&](Vec other) { return Length(other - point) < facetSize * 0.8f; };
      if (std::ranges::none_of(points_, isNear) && IsInside(point, shape_.outlines) &&
          Length(WayToEdge(point, shape_)) > facetSize * 0.45f)
        points_.push_back(point);
    }
  }

  // Joins close points first, which leaves few thin triangles.
  void Join() {
    std::set<std::pair<float, Line>> all;
    for (size_t b = 0; b < points_.size(); b++)
      for (size_t a = 0; a < b; a++) all.insert({Length(points_[a] - points_[b]), {a, b}});
    // IsFree checks against the lines accepted so far, so a shorter line blocks the longer ones
    // that cross it.
    for (auto [length, line] : all)
      if (IsFree(points_[line.first], points_[line.second])) lines_.insert(line);
  }

  bool IsFree(Vec a, Vec b) const {
    auto crosses = [&](Line line) {
      const Vec c = points_[line.first], d = points_[line.second];
      // Lines cross if the ends of each lie on opposite sides of the other. Lines that share an
      // end give a product of about 0, and so don't count as crossing.
      return Side(a, b, c) * Side(a, b, d) < -1e-3f && Side(c, d, a) * Side(c, d, b) < -1e-3f;
    };
    auto liesOnIt = [&](Vec point) {
      return point != a && point != b && Length(NearestOnSegment(a, b, point) - point) < 0.02f;
    };
    // A line may not pass through a third point, and its middle must be inside the shape, which
    // rules out lines across holes and notches.
    return a != b && std::ranges::none_of(lines_, crosses) && std::ranges::none_of(points_, liesOnIt) &&
           IsInside((a + b) / 2, shape_.outlines);
  }

  const Shape& shape_;
  std::vector<Vec> points_;
  std::set<Line> lines_;
};

// Starts from the convex polygon and cuts it along each side of the triangle in turn. The result
// is empty if they don't meet.
Outline Within(const Outline& triangle, const Outline& convex) {
  engine::draw::Shape kept;
  for (Vec corner : convex) kept.emplace_back().position = corner;
  for (Vec from = triangle.back(); Vec to : triangle) kept = engine::draw::LeftOf(std::exchange(from, to), to, kept);
  Outline corners;
  for (const engine::draw::Vertex& corner : kept) corners.push_back(corner.position);
  return corners;
}

// ---- Light

// The brightness of each triangle, from -1 (shade) to 1. The shape slopes down towards its edge, and random variation
// makes neighbouring facets differ.
std::vector<float> Lights(const std::vector<Outline>& triangles, const Shape& shape, RandomNumbers& random) {
  float deepest = 0;
  for (const Outline& triangle : triangles) deepest = std::max(deepest, Length(WayToEdge(MiddleOf(triangle), shape)));
  std::vector<float> lights;
  for (const Outline& triangle : triangles) {
    const Vec way = WayToEdge(MiddleOf(triangle), shape);
    // Facets near the edge slope most, and the deepest ones still slope a little: with a deepest
    // of 10, a depth of 10 gives 1 - 10 / 14, about 0.29. The minimum of 0.01 prevents a division
    // by zero below.
    const float depth = std::max(Length(way), 0.01f), slope = 1 - depth / (deepest * 1.3f + 1);
    lights.push_back(0.12f + slope * (0.75f * Dot(way / depth, toLight) - 0.2f) + 0.2f * random());
  }
  return lights;
}

// Applies a brightness from -1 to 1 to a colour. Light is warm; shade is more saturated and slightly violet, never
// grey.
Color Lit(Color color, float light) {
  auto lit = [&](float own, float inSun, float inShade) {
    // Full light goes halfway to the glare. In shade, weak channels lose more than strong ones,
    // which adds saturation: red at 1 keeps 0.84, while red at 0.5 falls to 0.5 * 0.75 * 0.84 =
    // 0.315.
    return light > 0 ? std::lerp(own, inSun, light * 0.5f) : std::lerp(own, own * (1 + own) / 2 * inShade, -light);
  };
  const float glare = 0.45f + 0.55f * std::max({color.r, color.g, color.b});  // dark colours are lightened less
  return {lit(color.r, glare, 0.84f), lit(color.g, glare * 0.99f, 0.77f), lit(color.b, glare * 0.92f, 0.87f)};
}

// ---- Hidden facets

using Covers = std::vector<std::span<const Outline>>;

// Judges by sample points, 8 for each side, pulled slightly inwards so that they don't lie on a
// shared edge. Different covers may hide different samples. Covers only refer to the outlines,
// which must outlive them.
bool IsHidden(const Outline& part, const Covers& covers) {
  auto isCovered = [&](Vec point) {
    return std::ranges::any_of(covers, [&](auto cover) { return IsInside(point, cover); });
  };
  const Vec middle = MiddleOf(part);
  for (Vec from = part.back(); Vec to : part) {
    for (float along : {0.f, 0.25f, 0.5f, 0.75f})
      for (float outward : {0.99f, 0.5f})
        if (!isCovered(middle + (from + (to - from) * along - middle) * outward)) return false;
    from = to;
  }
  return true;
}

void AddIfSeen(Facet facet, const Covers& covers, std::vector<Facet>& facets) {
  std::erase_if(facet.parts, [&](const Outline& part) {
    // The size is checked first because IsHidden needs corners to work with.
    return part.size() < 3 || AreaOf(part) < leastArea || IsHidden(part, covers);
  });
  if (!facet.parts.empty()) facets.push_back(std::move(facet));
}

}  // namespace

// Works from front to back, so that all shapes that may hide a facet are known when it is added.
std::vector<Facet> Cut(const std::vector<Shape>& shapes) {
  RandomNumbers random;
  std::vector<Facet> facets;
  Covers covers;
  for (auto shape = shapes.rbegin(); shape != shapes.rend(); ++shape) {
    const std::vector<Outline> triangles = Net(*shape, random).Triangles();
    const std::vector<float> lights = Lights(triangles, *shape, random);
    // Marks hide the marks below them and their own shape's facets, but only within this shape.
    // For the shapes behind it, the shape's own outlines are enough.
    Covers painted = covers;
    for (auto mark = shape->marks.rbegin(); mark != shape->marks.rend(); ++mark) {
      const std::vector<Outline> convex = engine::inside::ConvexPieces(mark->outline, mark->outline.size());
      for (size_t i = 0; i < triangles.size(); i++) {
        Facet facet{{}, Lit(mark->color, lights[i])};
        for (const Outline& part : convex) facet.parts.push_back(Within(triangles[i], part));
        AddIfSeen(std::move(facet), painted, facets);
      }
      painted.emplace_back(&mark->outline, 1);
    }
    for (size_t i = 0; i < triangles.size(); i++)
      AddIfSeen({{triangles[i]}, Lit(shape->color, lights[i])}, painted, facets);
    // Added only after the shape's own facets, which it would otherwise hide.
    covers.emplace_back(shape->outlines);
  }
  std::ranges::reverse(facets);
  return facets;
}

}  // namespace facets
