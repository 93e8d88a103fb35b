// Reads a drawn picture and cuts it into its pieces: each one a small drawing of its own.
//
// Every element with an id is a thing, and those within it are its children. What a drawing can say besides:
//   <svg data-camera="15">      half the height of the view in units, else 9; "screen": one pixel is one unit
//   <g data-pivot="560 1200">   where the thing stands and turns, else the middle of its shapes
//   <g display="none">          hidden at first
//   <g data-sprite="">          no thing, but a sprite that things may change to
//   <g data-like="marks"/>      shows all that is in marks.svg, the middle of that canvas in the middle of this one
//   <defs data-like="interface"/>  knows all that interface.svg defines: href="#greenBig", fill="url(#cream)"
//   <defs><g data-like="Jewelry"/></defs>  lends its things and definitions under its name: href="#Jewelry/Crown"
//   <g data-cut="#vase">        each thing in it shows as much of that drawing as its first shape covers
#ifndef CONTENT_PICTURE_H
#define CONTENT_PICTURE_H

#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/values.h"

namespace content {

// All pictures are drawn on it; points count in pixels from its upper left corner.
constexpr int canvasWidth = 1125, canvasHeight = 2436;
constexpr engine::Vec canvasMiddle = {canvasWidth / 2.0, canvasHeight / 2.0};

// A thing, or a sprite that things may change to.
struct Piece {
  std::string name;    // none: shapes of the parent that lie in front of its other parts
  std::string source;  // "file:line"
  int parent = -1;
  bool isThing = true;
  bool isHidden = false;
  bool isCutOut = false;             // of a larger drawing: others fit into its bays
  std::optional<engine::Vec> pivot;  // on the canvas
  std::string svg;                   // draws its own shapes and no others; empty: it has none
};

struct Picture {
  float pixelsPerUnit = 1;
  std::vector<Piece> pieces;       // parents before their children, what is behind before what is in front
  std::vector<std::string> props;  // the names of other pictures that are part of it
};

// Pictures by their name, for those that show another one.
using Props = std::map<std::string, std::filesystem::path>;

// Throws std::runtime_error with a line for each mistake: "file:line: message".
Picture ReadPicture(const std::filesystem::path&, const Props&);

}  // namespace content
#endif
