// More about ads: one that somebody has asked for, and those of a version that is being reviewed.
#ifndef STOCK_GAME_REVIEW_ADS_H
#define STOCK_GAME_REVIEW_ADS_H

#include "game/ads_play_controller.h"

namespace AdsPlayController {

inline Answer<bool> StartPlayIncentiveInterstitial(INTERSTITIAL_PLACE place) {
  return StartPlayInterstitial(place, Often::Always, true);
}

void UpdateAdIds();  // from now on ads come from the units for reviews

}  // namespace AdsPlayController
#endif
