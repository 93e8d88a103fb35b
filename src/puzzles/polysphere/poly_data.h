// The file of a poly-sphere level: a 2D picture in pieces. The build writes it, the level reads it.
#ifndef PUZZLES_POLYSPHERE_POLY_DATA_H
#define PUZZLES_POLYSPHERE_POLY_DATA_H

#include <cstdint>

#include "engine/values.h"

namespace PolySphere {

// Positions are in the picture's coordinates, from 0 to 1000. y points down.
struct CustomMeshData {
  std::vector<engine::Vec> vertices;    // relative to `center`
  std::vector<std::int32_t> triangles;  // three vertex indices for each triangle
  engine::Color fillColor;
  engine::Vec center;
  bool operator==(const CustomMeshData&) const = default;
};

struct PolyData {
  std::vector<CustomMeshData> pieces;
  float boxMinX = 1000, boxMaxX = 0, boxMinY = 1000, boxMaxY = 0;
  bool operator==(const PolyData&) const = default;

  // Returns the centre of the vertices' bounding box, and extends the picture's bounding box (boxMinX to boxMaxY) to
  // contain them.
  engine::Vec CalculateCenter(const std::vector<engine::Vec>& vertices);
};

// Little-endian, 4 bytes per value: the number of pieces; for each piece its vertex count, vertices, index count,
// indices, colour and centre; then the picture's bounding box.
std::string SerializeMeshDataArray(const PolyData&);
std::optional<PolyData> DeserializeMeshData(std::string_view bytes);  // empty if any value is invalid

}  // namespace PolySphere
#endif
