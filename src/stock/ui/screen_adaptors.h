// Adapts scenes to other screen formats than the one they were designed for.
#ifndef STOCK_UI_SCREEN_ADAPTORS_H
#define STOCK_UI_SCREEN_ADAPTORS_H

#include "engine/engine.h"

// Sets scale and offset by screen format: "IOSAdaptorHelper": { "ipadScale": 0.8, "ipadOffset": [0, -40] }
class ScreenAdaptor : public Component {
 public:
  // knowsModels: also recognises tablets with the proportions of a phone
  explicit ScreenAdaptor(bool knowsModels = false);
  Vec Offset() const { return now_.offset; }  // offset for the present screen
  bool IsActiveAndroidPad() const { return knowsAndroidPads_; }
  float GetAdaptionScale() const;  // fraction of the display's width that the game fills when it fills the height

 protected:
  float Scale() const { return now_.scale; }

 private:
  struct Fit {
    float scale;
    Vec offset;
  };
  Fit Choose(bool knowsModels) const;

  const bool knowsAndroidPads_ = FromScene("adaptorAndroidIpad", false);
  const bool onlyAdaptorIOS_ = FromScene("onlyAdaptorIOS", true);  // if true, GetAdaptionScale() is 1
  Fit now_;
};

// KeepSizeScale keeps the size of the frame and scales its contents
enum class AdaptorType { Scale, Size, KeepSizeScale };
class IOSAdaptorHelper : public ScreenAdaptor {
 public:
  IOSAdaptorHelper() { HandleAdaptor(Scale(), Offset()); }
  void HandleAdaptor(float scale, Vec offset);  // relative to the original transform

 private:
  const AdaptorType type_ = FromScene("type", AdaptorType::Scale);
  const bool onlyY_ = FromScene("onlyY", false), onlyX_ = !onlyY_ && FromScene("onlyX", false);
  Ref<ScreenRect> area_ = object.Add<ScreenRect>();
  const Vec oriVector_ = object.Scale(), oriSize_ = area_->Size(), oriPos_ = object.LocalPosition();
};

// Scales and moves everything that a camera shows, by screen format.
class CameraIOSAdaptor : public ScreenAdaptor {
 public:
  CameraIOSAdaptor();
};

#endif
