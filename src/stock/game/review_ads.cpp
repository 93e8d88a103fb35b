/*
 * Copies the release-mode ids of the banner, interstitial and rewarded ads over the current ids in
 * the shared app config.
 */
#include "stock/game/review_ads.h"

#include "data/game_setup.h"

void AdsPlayController::UpdateAdIds() {
  QZVGameSetup::GameSetupConfig& config = GameSetup::appConfig();
  config.MaxBottomBannerAdUnitId = config.MaxBottomBannerAdUnitIdReleaseMode;
  config.MaxInterstitialAdUnitId = config.MaxInterstitialAdUnitIdReleaseMode;
  config.MaxRewardedAdUnitId = config.MaxRewardedAdUnitIdReleaseMode;
}
