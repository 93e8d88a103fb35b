// The strip behind the ad banner, at the lower edge of the screen.
#include "data/global.h"
#include "game/view.h"

namespace {

struct BannerView : View {
  Ref<ScreenRect> strip_ = Child("Strip");

  void Show() override {
    strip_->SetSize({.y = Global::BannerHeight()});
    banner_ = Global::FollowBanner({this, [this](bool) { strip_.Show(Global::IsBannerActive); }});
  }
};
COMPONENT(BannerView);

}  // namespace
