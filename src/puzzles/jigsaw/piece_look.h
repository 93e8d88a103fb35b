// Draws a piece: its part of the picture with a soft bevel, and its shadow. Both are meshes around the node's origin,
// so they are sharp at any size, and the cuts need no textures.
#ifndef PUZZLES_JIGSAW_PIECE_LOOK_H
#define PUZZLES_JIGSAW_PIECE_LOOK_H

#include "foundation/res_manager.h"
#include "puzzles/jigsaw/files.h"

namespace Jigsaw {

std::vector<Vec> OutlineOf(int maskId);  // counter-clockwise around the piece's centre, in board units

// The picture of a puzzle, shared by all pieces. It is loaded when it is first drawn.
struct WholePicture {
  std::string path;
  ResManager::Sprite sprite;
};

// One piece of a picture that is cut into `side` rows and columns. By default it is the whole picture.
struct Cutout {
  std::shared_ptr<WholePicture> picture;
  int side = 1, id = 0, maskId = 0;
};

class PieceShadow : public Drawable {
 public:
  int maskId = 0;

 private:
  void Draw(const DrawStyle&) override;
};

class PieceFace : public Drawable {
 public:
  Cutout cutout;
  float flashAlpha = 0;  // strength of the golden glow, up to 0.5

 private:
  void Draw(const DrawStyle&) override;
  void DrawPicture(const DrawStyle&) const;
  void DrawRim(const DrawStyle&) const;
  void DrawFlash(const DrawStyle&) const;
  Rect Area() const override { return Rect::Around({}, {localWidth, localWidth}); }
};

}  // namespace Jigsaw
#endif
