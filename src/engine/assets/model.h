// The mesh of a toy, which the build generates from a few lines in content/toys. Toys are about one unit across and
// face the camera, towards -z; x is right and y is up.
#ifndef ENGINE_ASSETS_MODEL_H
#define ENGINE_ASSETS_MODEL_H

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/values.h"

namespace engine {

// The vertex layout for the GPU: 20 bytes.
struct MeshVertex {
  Vec position;
  std::array<std::int8_t, 3> normal;   // 127 stands for 1
  std::int8_t openness;                // how much light reaches the vertex; 127: all
  std::array<std::uint8_t, 3> colour;  // 255 stands for 1
  std::uint8_t gloss;                  // below 128 the surface is matt, and never tinted
};

struct Mesh {
  std::vector<MeshVertex> vertices;
  std::vector<std::uint16_t> indices;  // three per triangle, counter-clockwise if seen from outside
  int Triangles() const { return int(indices.size() / 3); }
};

struct Model {
  Mesh fine;              // up to 3000 triangles, for toys that are large on the screen
  Mesh plain;             // up to 900 triangles, for smaller toys
  Mesh rough;             // about 100 triangles, for shadows
  std::vector<Vec> hull;  // up to 40 points of its convex hull, for physics
  Vec low, high;          // corners of its bounding box
  float bulk = 0;         // diameter of a ball with the same volume; toys with the same bulk look equally large

  Vec Centre() const { return (low + high) / 2; }
  Vec Size() const { return high - low; }
};

std::string Pack(const Model&);
std::optional<Model> UnpackModel(std::string_view bytes);  // empty if the bytes are broken

namespace inside {

// Returns null and logs an error if the package has no such toy.
std::shared_ptr<const Model> ModelOf(std::string_view name);
void ForgetModels();                       // frees the models that nothing uses
std::vector<std::string> NamesOfModels();  // all in the package, sorted

}  // namespace inside

}  // namespace engine
#endif
