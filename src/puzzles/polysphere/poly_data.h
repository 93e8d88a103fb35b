// The file of a poly-sphere level: a flat picture in pieces. The build writes it, the level reads it.
#ifndef PUZZLES_POLYSPHERE_POLY_DATA_H
#define PUZZLES_POLYSPHERE_POLY_DATA_H

#include <cstdint>

#include "engine/values.h"

namespace PolySphere {

// Places are those of the picture, 0 to 1000, where y grows downwards.
struct CustomMeshData {
  std::vector<engine::Vec> vertices;    // seen from its centre
  std::vector<std::int32_t> triangles;  // three vertices each
  engine::Color fillColor;
  engine::Vec center;
  bool operator==(const CustomMeshData&) const = default;
};

struct PolyData {
  std::vector<CustomMeshData> pieces;
  float boxMinX = 1000, boxMaxX = 0, boxMinY = 1000, boxMaxY = 0;
  bool operator==(const PolyData&) const = default;

  // The middle of the box around a piece's corners. The picture's box grows until it holds them.
  engine::Vec CalculateCenter(const std::vector<engine::Vec>& vertices);
};

// Numbers of four bytes, the lowest first. The count of pieces; of each its vertices and its indices, both after their
// count, its colour and its centre; then the box.
std::string SerializeMeshDataArray(const PolyData&);
std::optional<PolyData> DeserializeMeshData(std::string_view bytes);  // nothing if anything in it is wrong

}  // namespace PolySphere
#endif
