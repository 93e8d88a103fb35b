#include "ui/widgets/banner_widget.h"

#include "data/global.h"
#include "engine/messages.h"

void BannerWidget::BeforeFirstFrame() {
  Apply(IsPersistent || Global::IsBannerActive);
  if (!IsPersistent) whenBannerChanges = Listen<bool>("ShowBanner", {this, &BannerWidget::Apply});
}

void BannerWidget::Apply(bool isBannerShown) {
  float height = !Global::IS_IPHONEX    ? bannerAddHeightForShortScreen_
                 : bannerAddHeight_ > 0 ? bannerAddHeight_
                                        : Global::BannerHeight();
  if (BannerRect) BannerRect.SetLocalPosition({.y = restsAt + (isBannerShown ? height : AddHeight)});
}
COMPONENT(BannerWidget);
