// Draws the motifs that are printed on sheets, and the masks of their areas.
#ifndef FOLDS_PRESS_H
#define FOLDS_PRESS_H

#include <cairo.h>

#include <memory>

#include "puzzles/fold/sheet.h"

namespace folds {

// The name of a drawing, and its place on the sheet in sheet pixels
struct Motif {
  std::string name;
  engine::Vec middle;
  float size = 0;
};

// A transparent square image that stands for the whole sheet
class Plate {
 public:
  explicit Plate(int pixels);

  void Print(const std::string& drawings, const Motif&);  // throws if `drawings` doesn't contain the motif
  void FillAround(const std::vector<Fold::Shape>&);

  std::vector<engine::Vec> InkedPoints() const;  // the points of a grid where the image is opaque, in world space
  std::string ToPng() const;

 private:
  void EvenOut();

  int pixels_;
  std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> surface_;
  std::unique_ptr<cairo_t, decltype(&cairo_destroy)> pen_;
};

}  // namespace folds
#endif
