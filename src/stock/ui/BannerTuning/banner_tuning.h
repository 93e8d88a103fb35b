// The strip behind the banner, for whoever doesn't ask whether there is one.
#ifndef STOCK_UI_BANNER_TUNING_BANNER_TUNING_H
#define STOCK_UI_BANNER_TUNING_BANNER_TUNING_H

#include "engine/engine.h"

namespace BannerView {

inline void onBannerLoaded(Node view, bool flag) { view.Child("Strip").Show(flag); }
inline void ShowBanner(Node view) { onBannerLoaded(view, true); }
inline void HideBanner(Node view) { onBannerLoaded(view, false); }
void xOnGUI(Node view);  // for developers: a switch, and behind it a slider that tries other heights

}  // namespace BannerView

#endif
