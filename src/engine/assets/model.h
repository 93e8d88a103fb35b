// A toy as the game loads it, also without a screen. The build makes it of its few lines in content/toys.
// Lengths are in units, and a toy is about one across. x is right and y is up; it faces -z, where the camera stands.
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

// Laid out for the graphics card: 20 bytes.
struct MeshVertex {
  Vec position;
  std::array<std::int8_t, 3> normal;   // 127 is 1
  std::int8_t openness;                // how much light reaches the place; 127: all of it
  std::array<std::uint8_t, 3> colour;  // 255 is 1
  std::uint8_t gloss;                  // below 128 it is matt, and never tinted
};

struct Mesh {
  std::vector<MeshVertex> vertices;
  std::vector<std::uint16_t> indices;  // three for each triangle, counter-clockwise as it is seen from outside
  int Triangles() const { return int(indices.size() / 3); }
};

struct Model {
  Mesh fine;              // up to 3000 triangles, for a toy that is seen large
  Mesh plain;             // up to 900, for one among many
  Mesh rough;             // about 100, for its shadow
  std::vector<Vec> hull;  // up to 40 of its outermost points, for its body
  Vec low, high;          // the corners of the box around it
  float bulk = 0;         // the width of a ball that is as voluminous: toys of one bulk look equally large

  Vec Centre() const { return (low + high) / 2; }
  Vec Size() const { return high - low; }
};

std::string Pack(const Model&);
std::optional<Model> UnpackModel(std::string_view bytes);  // nothing: they are broken

namespace inside {

// Null, and an error, if the package has no such toy
std::shared_ptr<const Model> ModelOf(std::string_view name);
void ForgetModels();                       // those that nobody uses are read again at the next call
std::vector<std::string> NamesOfModels();  // of all in the package, in the order of the alphabet

}  // namespace inside

}  // namespace engine
#endif
