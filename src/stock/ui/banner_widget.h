// Lifts "BannerRect", and all that a screen has in it, above the banner whenever one is shown.
#ifndef STOCK_UI_BANNER_WIDGET_H
#define STOCK_UI_BANNER_WIDGET_H

#include "engine/engine.h"

class BannerWidget : public Component {
 public:
  Node addBannerRect();  // for a screen that has none: one as large as the screen itself

 private:
  void BeforeFirstFrame() override;
  void Apply(bool isBannerShown);

  Node lifted_ = object.Child("BannerRect");
  float bannerAddHeight_ = FromScene("bannerAddHeight", 0.f);  // 0: as high as the banner
  float bannerAddHeightForShortScreen_ = FromScene("bannerAddHeightForShortScreen", 0.f);
  float addHeight_ = FromScene("addHeight", 0.f);          // while there is no banner
  float iosAddHeight_ = FromScene("iosAddHeight", 102.f);  // the same on phones with a bar at their lower edge
  bool isPersistent_ = FromScene("isPersistent", false);   // as if there always were one
  float restsAt_ = lifted_ ? lifted_.LocalPosition().y : 0;
  Lasting banner_;
};

#endif
