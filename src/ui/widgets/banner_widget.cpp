#include "ui/widgets/banner_widget.h"

#include "data/global.h"
#include "engine/messages.h"

void BannerWidget::BeforeFirstFrame() {
  Apply(isPersistent_ || Global::IsBannerActive);
  if (!isPersistent_) whenBannerChanges_ = Listen<bool>("ShowBanner", {this, &BannerWidget::Apply});
}

void BannerWidget::Apply(bool isBannerShown) {
  float height = !Global::IS_IPHONEX    ? bannerAddHeightForShortScreen_
                 : bannerAddHeight_ > 0 ? bannerAddHeight_
                                        : Global::BannerHeight();
  if (lifted_) lifted_.SetLocalPosition({.y = restsAt_ + (isBannerShown ? height : addHeight_)});
}
COMPONENT(BannerWidget);
