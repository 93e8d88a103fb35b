/*
 * Turns conversion data from JSON text into fields, and announces what changed. The raw text is
 * saved, and the constructor reads it at the next start with the same Read that handles new
 * deliveries.
 */
#include "services/conversion_data.h"

#include "engine/messages.h"
#include "services/local_preferences.h"
#include "services/outside.h"

namespace MonetizationAppsFlyer {

using namespace QZVEventSystem::Utils;

namespace {

constexpr char kLocalConversionData[] = "engine_attribution_conversion_data";
constexpr char kLocalAppsflyerDeviceId[] = "key_engine_attribution_local_device_id";

using Info = AppsFlyerConversionInfo;
constexpr std::pair<const char*, std::string Info::*> members[] = {
    {"af_status", &Info::UserCategory},       {"af_channel", &Info::AFChannel}, {"media_source", &Info::MediaSource},
    {"campaign_id", &Info::CampaignID},       {"af_siteid", &Info::AFSiteId},   {"campaign", &Info::Campaign},
    {"is_first_launch", &Info::IsFirstLaunch}};

// Text that isn't a JSON object gives the defaults: "Organic", and a first launch. In an object, a
// missing is_first_launch means "false" instead.
Info Read(const std::string& conversionData) {
  std::string message;
  auto json = Json::Parse(conversionData, "conversion data", message);
  Info info;
  if (!json || !json->IsObject()) return info;
  info.IsFirstLaunch = "false";
  // Missing and null members keep their defaults. Other values become text, so the number 7 is
  // kept as "7" and true as "true", which IsFirstLaunch() compares with.
  for (auto [name, member] : members)
    if (const Json* said = json->Find(name); said && !said->IsNull())
      info.*member = said->Text() ? *said->Text() : said->ToText();
  return info;
}

}  // namespace

// conversionInfo_ is read from appsflyerConversationData_, so that member must stay declared
// before it.
MonetizationAppsFlyerManager::MonetizationAppsFlyerManager()
    : appsflyerConversationData_(LocalizationHelper::Get<std::optional<std::string>>(kLocalConversionData, {})),
      conversionInfo_(Read(appsflyerConversationData_.value_or(""))),
      appsflyerDeviceId_(LocalizationHelper::Get<std::string>(kLocalAppsflyerDeviceId, "")) {
  // A saved id wins over the service's, so the id stays the same from start to start.
  if (!appsflyerDeviceId_.empty()) return;
  appsflyerDeviceId_ = The<ConversionService>().DeviceId();
  LocalizationHelper::Save(kLocalAppsflyerDeviceId, appsflyerDeviceId_);
}

void MonetizationAppsFlyerManager::onConversionDataSuccess(const std::string& conversionData) {
  // The old fields are kept for the comparisons below.
  const Info before = std::exchange(conversionInfo_, Read(conversionData));
  appsflyerConversationData_ = conversionData;
  LocalizationHelper::Save(kLocalConversionData, conversionData);
  const bool isNewCategory = UserCategory() != before.UserCategory;
  const bool isNews = isNewCategory || AFChannel() != before.AFChannel || IsFirstLaunch();
  Send("UserCategoryChanged", isNewCategory);
  Send("UserAppsFlyerConversationDataChanged", isNews);
}

}  // namespace MonetizationAppsFlyer
