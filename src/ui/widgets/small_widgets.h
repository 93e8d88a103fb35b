// Small components that a screen's .json file adds to its nodes.
#ifndef UI_WIDGETS_SMALL_WIDGETS_H
#define UI_WIDGETS_SMALL_WIDGETS_H

#include "engine/engine.h"

// Moves its node up by this many pixels while there is a banner: "AboveBanner": { "by": 120 }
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
  void Tilt(int side);  // -1: left, 0: upright, 1: right

  float startX_ = 0;
  int side_ = 0;
  Callback<> left_, right_, stop_;
};

#endif
