// Conversion data: the ad through which the player came, in more detail than AdjustSDK provides. The data of the last
// start are used until new ones arrive.
#ifndef SERVICES_CONVERSION_DATA_H
#define SERVICES_CONVERSION_DATA_H

#include "foundation/singleton.h"

namespace MonetizationAppsFlyer {

struct AppsFlyerConversionInfo {
  std::string UserCategory = "Organic", AFChannel, CampaignID, MediaSource, AFSiteId, Campaign, IsFirstLaunch = "true";
};

// When new data arrive, sends two messages, each with a flag: "UserCategoryChanged" (whether the category has changed),
// and "UserAppsFlyerConversationDataChanged" (whether the category or the channel has changed, or this is the first
// launch).
class MonetizationAppsFlyerManager : public SingletonClass<MonetizationAppsFlyerManager> {
 public:
  MonetizationAppsFlyerManager();
  void onConversionDataSuccess(const std::string& conversionData);

  const std::string& UserCategory() const { return conversionInfo_.UserCategory; }
  const std::string& AFChannel() const { return conversionInfo_.AFChannel; }
  const std::string& CampaignID() const { return conversionInfo_.CampaignID; }
  const std::string& MediaSource() const { return conversionInfo_.MediaSource; }
  const std::string& AFSiteId() const { return conversionInfo_.AFSiteId; }
  const std::string& Campaign() const { return conversionInfo_.Campaign; }
  bool IsADUser() const { return conversionInfo_.UserCategory != "Organic"; }
  bool IsFirstLaunch() const { return conversionInfo_.IsFirstLaunch == "true"; }
  const std::string& AppsflyerDeviceId() const { return appsflyerDeviceId_; }
  // The data as received, as JSON text.
  const std::optional<std::string>& AppsflyerConversationData() const { return appsflyerConversationData_; }

 private:
  std::optional<std::string> appsflyerConversationData_;
  AppsFlyerConversionInfo conversionInfo_;
  std::string appsflyerDeviceId_;
};

}  // namespace MonetizationAppsFlyer
#endif
