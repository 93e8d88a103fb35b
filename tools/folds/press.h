// Prints motifs and masks.
#ifndef FOLDS_PRESS_H
#define FOLDS_PRESS_H

#include <cairo.h>

#include <memory>

#include "puzzles/fold/sheet.h"

namespace folds {

// Which drawing, and where on the sheet: in its pixels
struct Motif {
  std::string name;
  engine::Vec middle;
  float size = 0;
};

// A clear square that stands for the whole sheet
class Plate {
 public:
  explicit Plate(int pixels);

  void Print(const std::string& drawings, const Motif&);  // throws if they have none of that name
  void FillAround(const std::vector<Fold::Shape>&);

  std::vector<engine::Vec> InkedPoints() const;  // of a grid, in the world
  std::string ToPng() const;

 private:
  void EvenOut();

  int pixels_;
  std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> surface_;
  std::unique_ptr<cairo_t, decltype(&cairo_destroy)> pen_;
};

}  // namespace folds
#endif
