// What lies behind the banner at the lower edge, for as long as that shows.
#include "data/global.h"
#include "engine/messages.h"
#include "game/view.h"

namespace {

struct BannerView : View {
  Ref<Area> strip_ = Child("Strip");
  Lasting whenBannerChanges_;

  void Show() override {
    whenBannerChanges_ = Listen<bool>("ShowBanner", {this, [this](bool) { FollowBanner(); }});
    strip_->SetSize({.y = Global::BannerHeight()});
    FollowBanner();
  }
  void FollowBanner() { strip_.Show(Global::IsBannerActive); }
};
COMPONENT(BannerView);

}  // namespace
