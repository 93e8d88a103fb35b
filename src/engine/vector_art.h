// Vector art as data: regions and outlines that were drawn for the game to look up.
#ifndef ENGINE_VECTOR_ART_H
#define ENGINE_VECTOR_ART_H

#include <map>

#include "engine/values.h"

namespace engine {

// Each is closed: its last point leads back to its first. Curves are many short straight lines.
using Outlines = std::vector<std::vector<Vec>>;

// Places are those of the canvas: x grows to the right, y downwards.
struct ArtElement {
  enum class Kind { Group, Path, Circle, Ellipse, Polygon, Rect, Other };
  Kind kind = Kind::Other;
  std::map<std::string, std::string, std::less<>> attributes;
  std::string Get(std::string_view attribute) const;  // "" if it has none
  Outlines outlines;
  Rect area;                      // around them
  std::vector<ArtElement> parts;  // of a group, from back to front
};

struct VectorArt {
  Vec size;                          // of the canvas
  std::vector<ArtElement> elements;  // those at the top, from back to front
};

std::optional<VectorArt> ReadVectorArt(const std::string& svgText);  // nothing, and an error, if it is broken

}  // namespace engine
#endif
