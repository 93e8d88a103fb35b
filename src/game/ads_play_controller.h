// Decides whether to show an ad. While an ad runs, the game and its music are paused, and touches are blocked.
#ifndef GAME_ADS_PLAY_CONTROLLER_H
#define GAME_ADS_PLAY_CONTROLLER_H

#include "data/common_enum.h"
#include "services/ad_unit.h"

namespace AdsPlayController {

// Plays a rewarded ad, and calls `startAction` as it begins. Returns true if the player has earned the reward.
//   if (!co_await AdsPlayController::StartPlayRewarded(REWARDED_PLACE::UNDO)) co_return;
Answer<bool> StartPlayRewarded(REWARDED_PLACE place, Callback<> startAction = {});
bool IsRewardedReady();

// Plays an interstitial, an ad that the player didn't ask for, and returns whether one was shown. WhenItIsTime limits
// how often. `saysWhenNotReady`: tells the player if no ad is loaded.
enum class AdFrequency { WhenItIsTime, Always };
Answer<bool> StartPlayInterstitial(INTERSTITIAL_PLACE place, AdFrequency = AdFrequency::WhenItIsTime,
                                   bool saysWhenNotReady = false);
// Whether it is time for an interstitial. Partly random, so two calls may differ. `log`: reports why not.
bool ShouldPlay(INTERSTITIAL_PLACE place, bool log);

void SetInputEnabled(bool enabled);  // turns touches and music off before an ad, and on again after it

// ---- The banner at the bottom of the screen. "ShowBanner" is sent when it appears or disappears.
void TryCreateBanner();
void ShowBanner();
void ShowBannerToPlayers();  // does nothing while a store reviews this version
void HideBanner();
// Shows the banner to players until the handle is destroyed. Tells `makeRoom` whether there is a banner, now and at
// each change.
Lasting KeepBanner(Callback<bool> makeRoom = {});
void DestroyBanner();

// ---- Ad sources
std::shared_ptr<AdUnit> Panel();  // a short breathing exercise in place of an ad, for builds without an ad network
void Init(std::shared_ptr<AdUnit> rewarded, std::shared_ptr<AdUnit> interstitial);

}  // namespace AdsPlayController
#endif
