// Decides whether an ad is shown, and takes care of the game meanwhile: its touches, its music and its countdown.
#ifndef GAME_ADS_PLAY_CONTROLLER_H
#define GAME_ADS_PLAY_CONTROLLER_H

#include "data/common_enum.h"
#include "services/ad_unit.h"

namespace AdsPlayController {

// A video that the player has asked for. True: it was watched to its end, so there is the reward.
//   if (!co_await AdsPlayController::StartPlayRewarded(REWARDED_PLACE::UNDO)) co_return;
Answer<bool> StartPlayRewarded(REWARDED_PLACE place, Callback<> startAction = {});
bool IsRewardedReady();

// One that comes by itself, not too often. It answers also when none was shown: then with false.
enum class Often { WhenItIsTime, Always };
Answer<bool> StartPlayInterstitial(INTERSTITIAL_PLACE place, Often = Often::WhenItIsTime,
                                   bool saysWhenNotReady = false);
bool ShouldPlay(INTERSTITIAL_PLACE place, bool log);  // it is time for one

void SetInputEnabled(bool enabled);  // of the game, around an ad

// ---- The banner at the lower edge. Whoever draws it, or makes room for it, listens to "ShowBanner".
void TryCreateBanner();
void ShowBanner();
void ShowBannerToPlayers();  // none to the store that reviews this version
void HideBanner();
// Shows the banner to players until the handle is destroyed. `makeRoom` is told whether there is a banner: now, and at
// each change.
Lasting KeepBanner(Callback<bool> makeRoom = {});
void DestroyBanner();

// ---- Where ads come from
std::shared_ptr<AdUnit> Panel();  // a moment to breathe, where there are no ads
void Init(std::shared_ptr<AdUnit> rewarded, std::shared_ptr<AdUnit> interstitial);

}  // namespace AdsPlayController
#endif
