// What lies behind the banner at the lower edge, for as long as that shows.
#ifndef UI_BANNER_VIEW_BANNER_VIEW_H
#define UI_BANNER_VIEW_BANNER_VIEW_H

#include "game/view.h"

class BannerView : public View {
 public:
  void Show() override;
  void ShowBanner() { onBannerLoaded(true); }  // these don't ask whether there is one
  void HideBanner() { onBannerLoaded(false); }
  void onBannerLoaded(bool flag) { strip_.Show(flag); }
  void xOnGUI();  // for developers: a switch, and behind it a slider that tries other heights

 private:
  void FollowBanner();
  void SetHeight(float);

  Ref<Area> strip_ = Child("Strip");
  Ref<Text> heightText_ = Child("HeightText");
  Lasting whenBannerChanges_;
};

#endif
