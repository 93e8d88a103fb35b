// Reads the shapes in SVG files, for game code that needs their coordinates.
#ifndef ENGINE_VECTOR_ART_H
#define ENGINE_VECTOR_ART_H

#include <map>

#include "engine/values.h"

namespace engine {

// Closed polygons: the last point is connected to the first. Curves are approximated by many short lines.
using Outlines = std::vector<std::vector<Vec>>;

// Coordinates are those of the canvas: x grows to the right, y downwards.
struct ArtElement {
  enum class Kind { Group, Path, Circle, Ellipse, Polygon, Rect, Other };
  Kind kind = Kind::Other;
  std::map<std::string, std::string, std::less<>> attributes;
  std::string Get(std::string_view attribute) const;  // "" if it has no such attribute
  Outlines outlines;
  Rect area;                      // bounds of the outlines
  std::vector<ArtElement> parts;  // children of a group, from back to front
};

struct VectorArt {
  Vec size;                          // width and height of the canvas
  std::vector<ArtElement> elements;  // only the top level, from back to front
};

std::optional<VectorArt> ReadVectorArt(const std::string& svgText);  // empty if it is invalid, which also logs an error

}  // namespace engine
#endif
