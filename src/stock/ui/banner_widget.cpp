/*
 * Places "BannerRect" at its resting height plus an offset that depends on the banner and the kind
 * of phone. Before the first frame the widget either applies the banner's offset for good or
 * begins to follow the banner. addBannerRect can create the node later, and then applies the
 * current state itself.
 */
#include "stock/ui/banner_widget.h"

#include "stock/data/values_as_text.h"

Node BannerWidget::addBannerRect() {
  if (lifted_) return lifted_;
  const Vec size = object.Add<ScreenRect>()->Size();
  lifted_ = object.Create("BannerRect");
  lifted_.Add<ScreenRect>()->SetSize({size.x, size.y});
  Apply(isPersistent_ || Global::IsBannerActive);
  return lifted_;
}

void BannerWidget::BeforeFirstFrame() {
  if (isPersistent_) Apply(true);
  else banner_ = Global::FollowBanner({this, &BannerWidget::Apply});
}

// Counts from the resting height, not from the current position, so repeated calls don't add up.
void BannerWidget::Apply(bool isBannerShown) {
  const bool isTall = Global::IS_IPHONEX || Global::IsIphoneAndOver10;
  const float height = !isTall                ? bannerAddHeightForShortScreen_
                       : bannerAddHeight_ > 0 ? bannerAddHeight_
                                              : Global::BannerHeight();
  const float otherwise = Global::IsIphoneAndOver10 ? iosAddHeight_ : addHeight_;
  if (lifted_) lifted_.SetLocalPosition({.y = restsAt_ + (isBannerShown ? height : otherwise)});
}
COMPONENT(BannerWidget);
