// Components for lists and images of screens.
#ifndef STOCK_UI_LISTS_AND_PICTURES_H
#define STOCK_UI_LISTS_AND_PICTURES_H

#include "engine/engine.h"
#include "engine/scroll.h"

// A list that can be pulled past its end to load more items.
class ScrollViewHelper : public ScrollView {
 public:
  Callback<bool> callback1;  // called during a drag; true if the list is pulled far enough
  Callback<> callback2;      // called when the list is released while pulled

 private:
  bool IsPulled() const;
  void HandleDrag(const Finger&) override;
  void HandleDragEnd(const Finger&) override;
};

// Scrolls an item of the list to the centre, as far as possible.
class ScrollViewNevigation : public Component {
 public:
  void Nevigate(Node item) { list_->ScrollTo(item); }
  void NevigateNoAnimation(Node item) { list_->ScrollTo(item, 0s); }

 private:
  Ref<ScrollView> list_ = object.Add<ScrollView>();
};

// Draws one cell of a larger image, such as a jigsaw piece.
class ExtendImage : public Drawable {
 public:
  void SetMask(std::shared_ptr<const inside::Sprite> picture) { mask_ = std::move(picture); }

  static constexpr float width = 220;  // width of the piece including its tabs
  Vec center, offset2;
  float off = 70;  // width of both tabs together
  int culumn = 4;  // number of columns
  Vec vec;         // column and row of the cell

 private:
  void Draw(const DrawStyle&) override;
  bool ReplacesPicture() const override { return bool(mask_); }
  std::shared_ptr<const inside::Sprite> mask_;
};

// Draws a colour gradient with up to five keys over an image.
class ImageGradient : public Drawable {
 public:
  struct Key {
    Color color;
    float time = 0;  // position in the gradient, 0 to 1
  };
  void Show(std::vector<Key> keys, float angle);  // angle in degrees; 0: left to right, 90: upwards

 private:
  void Draw(const DrawStyle&) override;
  bool ReplacesPicture() const override { return !keys_.empty(); }
  std::vector<Key> keys_;
  float angle_ = 0;
};

#endif
