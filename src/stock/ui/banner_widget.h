// Moves the node "BannerRect" with its contents up while the ad banner is shown.
#ifndef STOCK_UI_BANNER_WIDGET_H
#define STOCK_UI_BANNER_WIDGET_H

#include "engine/engine.h"

class BannerWidget : public Component {
 public:
  Node addBannerRect();  // creates "BannerRect" with the screen's size, if the screen has none

 private:
  void BeforeFirstFrame() override;
  void Apply(bool isBannerShown);

  Node lifted_ = object.Child("BannerRect");
  float bannerAddHeight_ = FromScene("bannerAddHeight", 0.f);  // 0: the banner's height
  float bannerAddHeightForShortScreen_ = FromScene("bannerAddHeightForShortScreen", 0.f);
  float addHeight_ = FromScene("addHeight", 0.f);          // offset while there is no banner
  float iosAddHeight_ = FromScene("iosAddHeight", 102.f);  // offset without a banner, on phones with a home indicator
  bool isPersistent_ = FromScene("isPersistent", false);   // acts as if the banner were always shown
  float restsAt_ = lifted_ ? lifted_.LocalPosition().y : 0;
  Lasting banner_;
};

#endif
