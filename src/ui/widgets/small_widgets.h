// Small things that a screen's text gives to its parts.
#ifndef UI_WIDGETS_SMALL_WIDGETS_H
#define UI_WIDGETS_SMALL_WIDGETS_H

#include "engine/engine.h"
#include "engine/scroll.h"

// Another size and place on other screens: "IOSAdaptorHelper": { "ipadScale": 0.8, "ipadOffset": [0, -40] }
class ScreenAdaptor : public Component {
 public:
  explicit ScreenAdaptor(bool knowsModels = false);  // of tablets that are as narrow as phones
  Vec Offset() const { return now_.offset; }         // on this screen
  bool IsActiveAndroidPad() const { return knowsAndroidPads_; }
  float GetAdaptionScale() const;  // how much of the display's width the game takes when it is as high as that

 protected:
  float Scale() const { return now_.scale; }

 private:
  struct Fit {
    float scale;
    Vec offset;
  };
  Fit Choose(bool knowsModels) const;

  const bool knowsAndroidPads_ = FromScene("adaptorAndroidIpad", false);
  const bool onlyAdaptorIOS_ = FromScene("onlyAdaptorIOS", true);  // else also by the display
  Fit now_;
};

enum class AdaptorType { Scale, Size, KeepSizeScale };  // the last one keeps its frame, and scales what is in it
class IOSAdaptorHelper : public ScreenAdaptor {
 public:
  IOSAdaptorHelper() { HandleAdaptor(Scale(), Offset()); }
  void HandleAdaptor(float scale, Vec offset);  // from how it was drawn

 private:
  const AdaptorType type_ = FromScene("type", AdaptorType::Scale);
  const bool onlyY_ = FromScene("onlyY", false), onlyX_ = !onlyY_ && FromScene("onlyX", false);
  Ref<Area> area_ = object.Add<Area>();
  const Vec oriVector_ = object.Scale(), oriSize_ = area_->Size(), oriPos_ = object.LocalPosition();
};

// The same for all that a camera sees.
class CameraIOSAdaptor : public ScreenAdaptor {
 public:
  CameraIOSAdaptor();
};

// It stands higher while there is a banner below it: "AboveBanner": { "by": 120 }
class AboveBanner : public Component {
 public:
  AboveBanner();

 private:
  void Adjust(bool isBannerShown);

  const float by_ = FromScene("by");
  bool isRaised_ = false;
  const Lasting whenBannerChanges_;
};

// A lever that tilts to the side to which it is dragged.
class ImageDrap : public Widget {
 public:
  void SetImageDragCallback(Callback<> left, Callback<> right, Callback<> stop);

 private:
  bool HandlePress(const Finger&) override { return true; }
  bool HandleDragBegin(const Finger&) override;
  void HandleDrag(const Finger&) override;
  void HandleDragEnd(const Finger&) override { Tilt(0); }
  void WhenHidden() override { Tilt(0); }
  void Tilt(int side);  // -1, 0, 1

  float startX_ = 0;
  int side_ = 0;
  Callback<> left_, right_, stop_;
};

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
