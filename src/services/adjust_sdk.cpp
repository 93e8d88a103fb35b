/*
 * Starts the attribution service and keeps what it reports through two callbacks: the device id,
 * and the attribution with its network. Init clears the attribution of this run before Start, so
 * that an early answer isn't wiped out.
 */
#include "services/adjust_sdk.h"

#include "data/global.h"
#include "data/user_data.h"
#include "engine/messages.h"
#include "services/logger_sdk.h"

namespace {

std::optional<AttributionService::Attribution> adjustAttribution;

void KeepDeviceId(const std::string& adid) {
  // An empty id must not replace one that was kept earlier.
  if (adid.empty()) return;
  Log("Adid: " + adid);
  UserData::AdjustAdid = adid;
  QZLogger::QZLoggerSDK::SetAdjustDeviceId(adid);
}

void Keep(const AttributionService::Attribution& changed) {
  adjustAttribution = changed;
  Global::attributedNetwork = changed.network;
  // Sent last, so that listeners who call Attribution() already get the new one.
  Send("AttributionChanged", true);
}

}  // namespace

void AdjustSDK::Init(std::string token, bool isDebug, std::string abGroup, std::string fbAppId) {
  adjustAttribution.reset();
  Global::attributedNetwork.reset();
  The<AttributionService>().Start(
      {.token = std::move(token),
       .isVerbose = isDebug,
       .fbAppId = std::move(fbAppId),
       .callbackParameters = {{"customer_user_id", QZLogger::QZLoggerSDK::GetCustomerUserId()},
                              {"user_group", std::move(abGroup)}}},
      {.sessionReplied = [](std::string adid) { KeepDeviceId(adid); }, .changed = [](auto changed) { Keep(changed); }});
}

const std::optional<AttributionService::Attribution>& AdjustSDK::Attribution() { return adjustAttribution; }
bool AdjustSDK::IsAdUser() { return Global::IsAttributedToAd(); }
