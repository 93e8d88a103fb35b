// What lies behind the banner at the lower edge, for as long as that shows.
#include "engine/messages.h"
#include "game/services.h"
#include "game/view.h"

struct BannerView : View {
  Ref<Area> m_rect_banner = Child("Strip");
  Lasting m_Listener = Listen<bool>("ShowBanner", {this, &BannerView::OnBannerLoaded});

  void Show() override {
    m_rect_banner->SetSize({.y = Global::BannerHeight()});
    OnBannerLoaded(Global::IsBannerActive);
  }

  void OnBannerLoaded(bool) { m_rect_banner.Show(Global::IsBannerActive); }
};
COMPONENT(BannerView);
