// Stickers are dragged onto a suitcase, until all lie wholly on it and none on another. No level plays this yet.
#ifndef STOCK_LEVELS_SUITCASE_STICKERS_H
#define STOCK_LEVELS_SUITCASE_STICKERS_H

#include "levels/toolkit/carry/picker.h"

// A sticker is red while it touches another.
class StickerCollisionDetector : public Component {
 public:
  bool Overlaps() const;

 private:
  void AfterMoves(Seconds) override;
  bool isRed_ = false;
  Tween tinting_;
};

// The scene has a "Suitcase" and, before it, "Stickers". Each has a collider, and the stickers "sticker" in their
// names.
class SuitcaseTearStickerController : public BaseController {
 public:
  Sequence Play() override;
  bool IsOnSuitCase(Node sticker) const { return CornersOnSuitcase(sticker) > 0; }  // at least in part

 private:
  Sequence PutDown(Node sticker);
  void CheckItem(Node sticker) const;
  bool CheckAllSticked() const;
  bool IsWhollyOn(Node sticker) const;
  size_t CornersOnSuitcase(Node sticker) const;

  Node suitcase_ = Child("Suitcase"), stickers_ = Child("Stickers");
  Ref<Picker> picker_ = object.Add<Picker>();
  bool areAllSticked_ = false;
};

#endif
