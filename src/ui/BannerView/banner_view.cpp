// What lies behind the banner at the lower edge, for as long as that shows.
#include "engine/messages.h"
#include "game/services.h"
#include "game/view.h"

struct BannerView : View {
  Ref<Area> rectBanner_ = Child("Strip");
  Lasting listener_ = Listen<bool>("ShowBanner", {this, &BannerView::OnBannerLoaded});

  void Show() override {
    rectBanner_->SetSize({.y = Global::BannerHeight()});
    OnBannerLoaded(Global::IsBannerActive);
  }

  void OnBannerLoaded(bool) { rectBanner_.Show(Global::IsBannerActive); }
};
COMPONENT(BannerView);
