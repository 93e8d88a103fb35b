// Further ad functions: interstitials that ignore the frequency limits, and the ad units for store reviews.
#ifndef STOCK_GAME_REVIEW_ADS_H
#define STOCK_GAME_REVIEW_ADS_H

#include "game/ads_play_controller.h"

namespace AdsPlayController {

inline Answer<bool> StartPlayIncentiveInterstitial(INTERSTITIAL_PLACE place) {
  return StartPlayInterstitial(place, AdFrequency::Always, true);
}

void UpdateAdIds();  // switches to the ad units for store reviews

}  // namespace AdsPlayController
#endif
