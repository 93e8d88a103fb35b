/*
 * Converts a picture of triangulated pieces to a flat run of 4-byte values and back, and works out
 * bounding boxes. Writer and Reader mirror each other, so the order of writes and reads must
 * change together. A bad value doesn't interrupt Reader: it clears `isSound`, which
 * DeserializeMeshData checks at the end.
 */
#include "puzzles/polysphere/poly_data.h"

#include <bit>
#include <cmath>

namespace PolySphere {
namespace {

using engine::Vec;

struct Writer {
  std::string bytes;

  // bit_cast accepts only 4-byte values here, hence the casts of sizes at the callers. The lowest
  // byte goes first on any machine: 1 becomes 1, 0, 0, 0.
  template <class... Numbers> void Put(Numbers... numbers) {
    for (std::uint32_t bits : {std::bit_cast<std::uint32_t>(numbers)...})
      for (int shift = 0; shift < 32; shift += 8) bytes += char(bits >> shift);
  }
};

// After the first invalid value, everything is read as 0.
struct Reader {
  std::string_view left;
  bool isSound = true;

  std::uint32_t Whole() {
    isSound = isSound && left.size() >= 4;
    if (!isSound) return 0;
    std::uint32_t bits = 0;
    // Without the cast to uint8_t, a byte from 0x80 on could be sign-extended where char is
    // signed, and overwrite the higher bits.
    for (int i = 0; i < 4; i++) bits |= std::uint32_t(std::uint8_t(left[i])) << 8 * i;
    left.remove_prefix(4);
    return bits;
  }
  // A limit of 0 rejects every number, so a piece without vertices can't have indices.
  std::uint32_t Below(size_t limit) {
    const std::uint32_t number = Whole();
    isSound = isSound && number < limit;
    return isSound ? number : 0;
  }
  // Limits a count by the bytes left, so that a corrupt one can't cause a huge allocation. They
  // still include the count itself: with 88 bytes left and 32 for each item, 0 to 2 pass.
  size_t Count(size_t bytesOfEach) { return Below(left.size() / bytesOfEach + 1); }
  float Real() {
    const float number = std::bit_cast<float>(Whole());
    isSound = isSound && std::isfinite(number);
    return number;
  }
};

}  // namespace

// `vertices` must not be empty, because minmax needs an element. The picture's box starts
// inverted, from 1000 to 0, so the first piece within that range sets its edges.
Vec PolyData::CalculateCenter(const std::vector<Vec>& vertices) {
  const auto [left, right] = std::ranges::minmax(vertices, {}, &Vec::x);
  const auto [top, bottom] = std::ranges::minmax(vertices, {}, &Vec::y);
  boxMinX = std::min(boxMinX, left.x), boxMaxX = std::max(boxMaxX, right.x);
  boxMinY = std::min(boxMinY, top.y), boxMaxY = std::max(boxMaxY, bottom.y);
  return {(left.x + right.x) / 2, (top.y + bottom.y) / 2};
}

std::string SerializeMeshDataArray(const PolyData& picture) {
  Writer file;
  file.Put(std::int32_t(picture.pieces.size()));
  for (const auto& [vertices, triangles, color, center] : picture.pieces) {
    file.Put(std::int32_t(vertices.size()));
    for (Vec vertex : vertices) file.Put(vertex.x, vertex.y);
    file.Put(std::int32_t(triangles.size()));
    for (std::int32_t index : triangles) file.Put(index);
    file.Put(color.r, color.g, color.b, color.a, center.x, center.y);
  }
  file.Put(picture.boxMinX, picture.boxMaxX, picture.boxMinY, picture.boxMaxY);
  return file.bytes;
}

std::optional<PolyData> DeserializeMeshData(std::string_view bytes) {
  // Two counts (8 bytes), a colour (16) and a centre (8).
  constexpr size_t emptyPiece = 32;
  Reader file{bytes};
  PolyData picture;
  picture.pieces.resize(file.Count(emptyPiece));
  for (auto& [vertices, triangles, color, center] : picture.pieces) {
    vertices.resize(file.Count(8));
    // Braces guarantee that x is read before y; the arguments of an ordinary call have no fixed
    // order.
    for (Vec& vertex : vertices) vertex = {file.Real(), file.Real()};
    triangles.resize(file.Count(4));
    if (triangles.size() % 3 != 0) return std::nullopt;
    for (std::int32_t& index : triangles) index = std::int32_t(file.Below(vertices.size()));
    color = {file.Real(), file.Real(), file.Real(), file.Real()};
    center = {file.Real(), file.Real()};
  }
  for (float* edge : {&picture.boxMinX, &picture.boxMaxX, &picture.boxMinY, &picture.boxMaxY}) *edge = file.Real();
  return file.isSound ? std::optional(std::move(picture)) : std::nullopt;
}

}  // namespace PolySphere
