// Draws the pieces of a sheet: a coloured front, a pale back, the print, rounded creases and shadows.
#ifndef PUZZLES_FOLD_PAPER_H
#define PUZZLES_FOLD_PAPER_H

#include "engine/draw/drawable.h"
#include "foundation/res_manager.h"
#include "puzzles/fold/sheet.h"

namespace Fold {

struct Print {
  Color front;
  ResManager::Sprite picture, pattern;
  std::vector<ResManager::Sprite> masks;  // for each area, the part of the print that is on the area's back
  std::vector<Shape> covers;              // parts of the front that show the print only as a watermark
  std::vector<Segment> creases;
  std::vector<bool> isWorn;  // for each crease, whether it is visible on the front
  std::vector<bool> isOpen;  // for each crease, whether it is also visible on flaps that lie on it
  float ink = 0;             // opacity of the print on the front outside `covers`; grows with the last folds
  float glow = 0;
};

// A flap that is turning. At 0 degrees it lies where it was, at 180 it is folded over.
struct Turn {
  Segment crease;
  float angle = 180;

  float Height(Vec landing) const;
  Vec Seen(Vec landing) const;
};

class Paper : public Drawable {
 public:
  void Lay(const Print&, Pieces, std::optional<Turn> = {});  // keeps a reference to the Print

 private:
  void Draw(const DrawStyle&) override;
  Rect Area() const override { return Rect::Around({}, {sheetSize, sheetSize}); }
  void DrawShadow(const Piece&, const DrawStyle&) const;
  void DrawFront(const Piece&, const DrawStyle&) const;
  void DrawMarks(const Piece&, const DrawStyle&) const;
  void DrawPattern(const Piece&, const DrawStyle&) const;
  void DrawBack(const Piece&, const DrawStyle&) const;
  void Fill(const Shape&, Color, const DrawStyle&) const;
  Shape InWorld(Shape, Color) const;

  const Print* print_ = nullptr;
  Pieces pieces_;
  std::optional<Turn> turn_;
};

}  // namespace Fold
#endif
