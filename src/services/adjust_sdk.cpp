#include "services/adjust_sdk.h"

#include "data/env.h"
#include "data/game_setup.h"
#include "data/global.h"
#include "data/user_data.h"
#include "engine/messages.h"
#include "services/outside.h"

namespace {

void Keep(const AttributionService::Attribution& changed) {
  Global::attributedNetwork = changed.network;
  if (!changed.network.empty()) UserData::AdjustNetwork = changed.network;
  if (!changed.campaign.empty()) UserData::AdjustCampaign = changed.campaign;
  if (!changed.adgroup.empty()) UserData::AdjustAdgroup = changed.adgroup;
  if (!changed.adid.empty()) {
    UserData::AdjustAdid = changed.adid;
    The<OurLogger>().SetAdjustDeviceId(changed.adid);
  }
  Send("AttributionChanged");
}

}  // namespace

void AdjustSDK::Init() {
  const QZVGameSetup::GameSetupConfig& config = GameSetup::appConfig();
  The<AttributionService>().Start({.token = config.AdjustToken,
                                   .userGroup = std::string(NameOf(Env::ABMode())),
                                   .facebookId = config.FacebookId,
                                   .customerUserId = The<OurLogger>().GetCustomerUserId(),
                                   .isDebug = config.InDebugMode},
                                  [](auto changed) { Keep(changed); });
}

bool AdjustSDK::IsAdUser() { return Global::IsAttributedToAd(); }
