// How a piece is seen: its part of the picture with a soft bevel, and the shadow below it. Both are drawn as triangles
// around the middle of their thing, so they are crisp at any size, and no cut costs any pixels.
#ifndef PUZZLES_JIGSAW_PIECE_LOOK_H
#define PUZZLES_JIGSAW_PIECE_LOOK_H

#include "foundation/res_manager.h"
#include "puzzles/jigsaw/files.h"

namespace Jigsaw {

std::vector<Vec> OutlineOf(int maskId);  // counter-clockwise, in units of the board

// It is read when it is first drawn, and once for all pieces.
struct WholePicture {
  std::string path;
  ResManager::Sprite sprite;
};

// One piece of a picture that is cut into so many each way. With nothing else said it is all of the picture.
struct Cutout {
  std::shared_ptr<WholePicture> picture;
  int side = 1, id = 0, maskId = 0;
};

class PieceShadow : public Drawable {
 public:
  int maskId = 0;

 private:
  void Draw(const Look&) override;
};

class PieceFace : public Drawable {
 public:
  Cutout cutout;
  float flashAlpha = 0;  // 0.5 is the most: a soft gleam

 private:
  void Draw(const Look&) override;
  void DrawPicture(const Look&) const;
  void DrawRim(const Look&) const;
  void DrawFlash(const Look&) const;
  Rect Area() const override { return Rect::Around({}, {localWidth, localWidth}); }
};

}  // namespace Jigsaw
#endif
