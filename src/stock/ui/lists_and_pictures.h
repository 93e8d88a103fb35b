// Small things that a screen's text gives to its lists and pictures.
#ifndef STOCK_UI_LISTS_AND_PICTURES_H
#define STOCK_UI_LISTS_AND_PICTURES_H

#include "engine/engine.h"
#include "engine/scroll.h"

// A list that can be pulled beyond its end, to be given more.
class ScrollViewHelper : public ScrollView {
 public:
  Callback<bool> callback1;  // while it is dragged: is it pulled far enough?
  Callback<> callback2;      // it was let go there

 private:
  bool IsPulled() const;
  void HandleDrag(const Finger&) override;
  void HandleDragEnd(const Finger&) override;
};

// Brings an item of a list into the middle, as far as the list goes.
class ScrollViewNevigation : public Component {
 public:
  void Nevigate(Node item) { list_->ScrollTo(item); }
  void NevigateNoAnimation(Node item) { list_->ScrollTo(item, 0s); }

 private:
  Ref<ScrollView> list_ = object.Add<ScrollView>();
};

// A picture that shows one cell of a larger one, such as a piece of a jigsaw.
class ExtendImage : public Drawable {
 public:
  void SetMask(std::shared_ptr<const inside::Sprite> picture) { mask_ = std::move(picture); }

  static constexpr float width = 220;  // of the drawn piece, with its tabs
  Vec center, offset2;
  float off = 70;  // both tabs together
  int culumn = 4;  // cells in a row
  Vec vec;         // which one: column and row

 private:
  void Draw(const Look&) override;
  bool ReplacesPicture() const override { return bool(mask_); }
  std::shared_ptr<const inside::Sprite> mask_;
};

// Colours that run over a picture, up to five of them.
class ImageGradient : public Drawable {
 public:
  struct Key {
    Color color;
    float time = 0;  // where: 0 to 1
  };
  void Show(std::vector<Key> keys, float angle);  // 0: from left to right, 90: up

 private:
  void Draw(const Look&) override;
  bool ReplacesPicture() const override { return !keys_.empty(); }
  std::vector<Key> keys_;
  float angle_ = 0;
};

#endif
