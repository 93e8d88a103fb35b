// Sizes for other screens than the one that a scene was drawn for.
#ifndef STOCK_UI_SCREEN_ADAPTORS_H
#define STOCK_UI_SCREEN_ADAPTORS_H

#include "engine/engine.h"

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

#endif
