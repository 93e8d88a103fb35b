// Shows and hides the strip behind the ad banner, whether or not there is a banner.
#ifndef STOCK_UI_BANNER_TUNING_BANNER_TUNING_H
#define STOCK_UI_BANNER_TUNING_BANNER_TUNING_H

#include "engine/engine.h"

namespace BannerView {

inline void onBannerLoaded(Node view, bool flag) { view.Child("Strip").Show(flag); }
inline void ShowBanner(Node view) { onBannerLoaded(view, true); }
inline void HideBanner(Node view) { onBannerLoaded(view, false); }
void xOnGUI(Node view);  // for developers: a switch, and a slider to try other banner heights

}  // namespace BannerView

#endif
