#include "services/adjust_sdk.h"

#include "data/env.h"
#include "data/game_setup.h"
#include "data/user_data.h"
#include "engine/messages.h"
#include "services/outside.h"

namespace {

std::optional<AttributionService::Attribution> attribution;  // of this start

void Keep(const AttributionService::Attribution& changed) {
  attribution = changed;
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

bool AdjustSDK::IsAdUser() {
  std::string network = attribution ? attribution->network : std::string(UserData::AdjustNetwork);
  return !network.empty() && network != "Organic" && network != "No User Consent";
}
