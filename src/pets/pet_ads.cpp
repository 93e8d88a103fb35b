/*
 * Each reward waits for its rewarded video and is given only if that reports success; otherwise
 * the sequence ends and neither counts nor items change.
 */
#include "pets/pet_ads.h"

#include "data/egg.h"
#include "data/user_data.h"
#include "game/ads_play_controller.h"

Sequence PetAds::ForAnHourOfHatching() {
  if (!co_await AdsPlayController::StartPlayRewarded(REWARDED_PLACE::SKIP_LEVEL)) co_return;
  Egg::Shorten(60 * 60);
  UserData::watchVideoCount = UserData::watchVideoCount + 1;
}

Sequence PetAds::ForItem(std::string name, Callback<> whenPaid) {
  if (!co_await AdsPlayController::StartPlayRewarded(REWARDED_PLACE::Buy_Pet_Item)) co_return;
  UserData::SetPetItemCount(name, UserData::GetPetItemCount(name) + 1);
  whenPaid();
}
