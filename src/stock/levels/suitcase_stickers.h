// The player places stickers on a suitcase until all lie completely on it and none overlap. No level uses it yet.
#ifndef STOCK_LEVELS_SUITCASE_STICKERS_H
#define STOCK_LEVELS_SUITCASE_STICKERS_H

#include "levels/toolkit/carry/picker.h"

// Tints a sticker red while it overlaps another.
class StickerCollisionDetector : public Component {
 public:
  bool Overlaps() const;

 private:
  void AfterMoves(Seconds) override;
  bool isRed_ = false;
  Tween tinting_;
};

// The scene needs a "Suitcase" and, in front of it, "Stickers". All need colliders, and the names of stickers contain
// "sticker".
class SuitcaseTearStickerController : public BaseController {
 public:
  Sequence Play() override;
  bool IsOnSuitCase(Node sticker) const { return CornersOnSuitcase(sticker) > 0; }  // at least partly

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
