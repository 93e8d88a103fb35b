// Reads a picture (an .svg file) and cuts it into pieces, each with an SVG drawing of its own.
//
// Every element with an id becomes a node; elements with an id inside it become its children. Other attributes:
//   <svg data-camera="15">      half the height of the view in units, by default 9; "screen": one pixel is one unit
//   <g data-pivot="560 1200">   the node's position and pivot on the canvas, by default the middle of its shapes
//   <g display="none">          a node that is hidden at first
//   <g data-sprite="">          no node, but a sprite that nodes can change to
//   <g data-like="marks"/>      contains everything in marks.svg; the node's pivot is the middle of that canvas
//   <defs data-like="interface"/>  imports the definitions of interface.svg: href="#greenBig", fill="url(#cream)"
//   <defs><g data-like="Jewelry"/></defs>  imports all of Jewelry.svg, with its name as a prefix: href="#Jewelry/Crown"
//   <g data-cut="#vase">        each child with an id is a part of the drawing #vase: the part inside the child or, if
//                               the child is a group, inside its first shape
#ifndef CONTENT_PICTURE_H
#define CONTENT_PICTURE_H

#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/values.h"

namespace content {

// The size of every picture. Canvas points are in pixels from the upper left corner.
constexpr int canvasWidth = 1125, canvasHeight = 2436;
constexpr engine::Vec canvasMiddle = {canvasWidth / 2.0, canvasHeight / 2.0};

// A node, or a sprite that nodes can change to.
struct Piece {
  std::string name;    // empty: shapes that the parent draws in front of its children
  std::string source;  // "file:line"
  int parent = -1;
  bool isNode = true;
  bool isHidden = false;
  bool isCutOut = false;  // cut out of a larger drawing; its outline follows notches, so that pieces fit together
  std::optional<engine::Vec> pivot;  // on the canvas; by default the middle of the shapes
  std::string svg;  // a document with the node's own shapes, but not its children's; empty if it has none
};

struct Picture {
  float pixelsPerUnit = 1;
  std::vector<Piece> pieces;       // parents before their children, in draw order
  std::vector<std::string> props;  // names of the pictures that this picture includes
};

// The files of all pictures by name, for pictures that include others.
using Props = std::map<std::string, std::filesystem::path>;

// Throws std::runtime_error with a line for each mistake: "file:line: message".
Picture ReadPicture(const std::filesystem::path&, const Props&);

}  // namespace content
#endif
