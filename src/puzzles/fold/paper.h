// How pieces of a sheet look: a coloured front, a pale back, the print, a rounded crease and a shadow.
#ifndef PUZZLES_FOLD_PAPER_H
#define PUZZLES_FOLD_PAPER_H

#include "engine/draw/drawable.h"
#include "foundation/res_manager.h"
#include "puzzles/fold/sheet.h"

namespace Fold {

struct Print {
  Color front;
  ResManager::Sprite picture, pattern;
  std::vector<ResManager::Sprite> masks;  // what the back of each area shows of it
  std::vector<Shape> covers;              // there the front has only a watermark of it
  std::vector<Segment> creases;
  std::vector<bool> isWorn;  // the front shows this crease,
  std::vector<bool> isOpen;  // and flaps that lie on it are marked by it
  float ink = 0;             // elsewhere it gains its colours, as the flaps close around it
  float glow = 0;
};

// A flap on its way: it lies flat at 0 degrees, and on the sheet at 180.
struct Turn {
  Segment crease;
  float angle = 180;

  float Height(Vec landing) const;
  Vec Seen(Vec landing) const;
};

class Paper : public Drawable {
 public:
  void Lay(const Print&, Pieces, std::optional<Turn> = {});  // the print must last

 private:
  void Draw(const Look&) override;
  Rect Area() const override { return Rect::Around({}, {sheetSize, sheetSize}); }
  void DrawShadow(const Piece&, const Look&) const;
  void DrawFront(const Piece&, const Look&) const;
  void DrawMarks(const Piece&, const Look&) const;
  void DrawPattern(const Piece&, const Look&) const;
  void DrawBack(const Piece&, const Look&) const;
  void Fill(const Shape&, Color, const Look&) const;
  Shape InWorld(Shape, Color) const;

  const Print* print_ = nullptr;
  Pieces pieces_;
  std::optional<Turn> turn_;
};

}  // namespace Fold
#endif
