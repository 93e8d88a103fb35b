// Small things that a screen's text gives to its parts.
#ifndef UI_WIDGETS_SMALL_WIDGETS_H
#define UI_WIDGETS_SMALL_WIDGETS_H

#include "engine/engine.h"

// It stands higher while there is a banner below it: "AboveBanner": { "by": 120 }
class AboveBanner : public Component {
 public:
  AboveBanner();

 private:
  void Adjust(bool isBannerShown);

  const float by_ = FromScene("by");
  bool isRaised_ = false;
  const Lasting banner_;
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

#endif
