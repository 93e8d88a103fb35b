/*
 * Builds a model from a recipe. MakeModel gets the toy's pieces from Assemble, wraps them in a
 * Surface and turns that into a fine, a plain and a rough mesh, whose vertices take their normal,
 * light and colour from distances to the pieces. Measure then adds the bounds, hull and bulk. The
 * work is done in toy units, and InGame converts points as they go into the model.
 */
#include "make.h"

#include <numbers>
#include <unordered_map>

#include "assemble.h"
#include "surface.h"

namespace toys {
namespace {

constexpr float perUnit = 100;
constexpr float largestToy = 400;  // a toy that is larger by mistake would fill the memory with its grid

// The game's z axis points away from the viewer.
vec3 InGameAxes(vec3 way) { return {way.x, way.y, -way.z}; }
engine::Vec InGame(vec3 point) {
  point = InGameAxes(point) / perUnit;
  return {point.x, point.y, point.z};
}

// The fraction of light that reaches a point on the surface. Samples the space above it: the more of the toy is there,
// the darker the point.
float Openness(const std::vector<Piece>& pieces, vec3 point, vec3 normal) {
  // The probes reach 7, 12, 17 or 22 far. A probe counts as fully hidden from 3 inside the toy,
  // and not at all from 2 outside. With 10 of the 40 fully hidden, the light is 1 - 1.3 * 10 / 40
  // = 0.675.
  constexpr int probes = 40;
  constexpr float darkest = 0.4f;
  float hidden = 0;
  for (int i = 0; i < probes; i++) {
    const float reach = float(7 + 5 * (i % 4));
    const vec3 probe = point + reach * normalize(1.15f * normal + Direction(i, probes));
    hidden += 1 - glm::smoothstep(-3.f, 2.f, Distance(pieces, probe));
  }
  return std::max(1 - 1.3f * hidden / probes, darkest);
}

// The fourth component is the gloss.
vec4 ColourOf(const Shape& shape) { return {shape.paint->colour, shape.paint->isMatt ? 0.15f : 1}; }

// SkinOf gives no faces to soft paint, so it is blended in here, in the order of the shapes. Right
// on the edge of soft paint, both colours count half.
vec4 ColourAt(const Spot& spot, const Piece& piece) {
  vec4 colour = ColourOf(piece[spot.shape]);
  for (const Shape& later : std::span(piece).subspan(spot.shape))
    if (later.soft > 0)
      colour = mix(ColourOf(later), colour, glm::smoothstep(-later.soft, later.soft, later.Distance(spot.point)));
  return colour;
}

engine::MeshVertex VertexAt(const Spot& spot, const std::vector<Piece>& pieces) {
  const vec3 normal = Normal(pieces[spot.piece], spot.point, 0.6f);
  const glm::i8vec4 light = round(127.f * vec4(InGameAxes(normal), Openness(pieces, spot.point, normal)));
  const glm::u8vec4 colour = round(255.f * ColourAt(spot, pieces[spot.piece]));
  return {InGame(spot.point), {light.x, light.y, light.z}, light.w, {colour.r, colour.g, colour.b}, colour.a};
}

engine::Mesh MeshOf(const Triangles& triangles, const Surface& surface, const std::vector<Piece>& pieces) {
  engine::Mesh mesh;
  // Triangles that share a spot share its vertex. Indices have 16 bits, so a mesh has room for
  // 65536 vertices.
  std::unordered_map<unsigned, std::uint16_t> vertexOf;
  for (unsigned spot : triangles) {
    const auto [vertex, isNew] = vertexOf.try_emplace(spot, mesh.vertices.size());
    if (isNew) mesh.vertices.push_back(VertexAt(surface.Spots()[spot], pieces));
    mesh.indices.push_back(vertex->second);
  }
  return mesh;
}

// Takes the outermost spot in each direction, and skips those closer than 4 to one already kept.
// Needs at least one spot, as the maximum of nothing is undefined.
std::vector<engine::Vec> HullOf(const Surface& surface) {
  constexpr int directions = 40;
  constexpr float apart = 4;
  std::vector<vec3> points;
  for (int i = 0; i < directions; i++) {
    auto outwards = [way = Direction(i, directions)](const Spot& spot) { return dot(spot.point, way); };
    const vec3 outermost = std::ranges::max(surface.Spots(), {}, outwards).point;
    if (std::ranges::all_of(points, [&](vec3 point) { return distance(point, outermost) >= apart; }))
      points.push_back(outermost);
  }
  std::vector<engine::Vec> hull;
  for (vec3 point : points) hull.push_back(InGame(point));
  return hull;
}

// The diameter of a sphere with the toy's volume, in game units. Counts the grid cells inside the toy, so that
// overlapping pieces don't count twice.
float BulkOf(const std::vector<Piece>& pieces, const Bounds& box) {
  constexpr int cells = 24;
  const vec3 cell = box.Size() / float(cells);
  float volume = 0;
  ForEachCell(ivec3(cells), 1, [&](ivec3 at) {
    if (Distance(pieces, box.low + (vec3(at) + 0.5f) * cell) < 0) volume += cell.x * cell.y * cell.z;
  });
  // Solves volume = pi / 6 * diameter^3. A cube of 100 has a volume of 1000000, which gives about
  // 124, or 1.24 game units.
  return std::cbrt(6 * volume / std::numbers::pi_v<float>) / perUnit;
}

void Measure(engine::Model& model, const Surface& surface, const std::vector<Piece>& pieces) {
  Bounds box;
  for (const Spot& spot : surface.Spots()) box.Add(spot.point);
  // InGame flips z, so the highest z becomes the lowest: -10 to 30 turns into -0.3 to 0.1.
  model.low = InGame({box.low.x, box.low.y, box.high.z});
  model.high = InGame({box.high.x, box.high.y, box.low.z});
  model.hull = HullOf(surface);
  model.bulk = BulkOf(pieces, box);
}

}  // namespace

engine::Model MakeModel(const Book& book, const std::string& name) {
  const Recipe& recipe = book.at(name);
  auto need = [&](bool isRight, const std::string& what) {
    if (!isRight) throw Complaint(recipe.where, '"' + name + "\" " + what);
  };

  const std::vector<Piece> pieces = Assemble(book, name);
  for (const Piece& piece : pieces)
    need(Largest(BoxAround(piece).Size()) <= largestToy, "is far too large: a toy is about 100 across");
  const Surface surface(pieces);
  need(!surface.Spots().empty(), "is all cut away");

  auto within = [&](int budget) {
    // The list has three entries for each triangle, hence 3 * budget. A result over the budget
    // ends in a Complaint, not in a mesh that is too large.
    const Triangles triangles = surface.Simplified(budget);
    need(triangles.size() <= 3u * budget, "has too many details for " + std::to_string(budget) + " triangles");
    return MeshOf(triangles, surface, pieces);
  };
  engine::Model model{.fine = within(std::max(fineTriangles, recipe.triangles)),
                      .plain = within(recipe.triangles),
                      .rough = MeshOf(surface.Silhouette(roughTriangles), surface, pieces)};
  Measure(model, surface, pieces);
  return model;
}

}  // namespace toys
