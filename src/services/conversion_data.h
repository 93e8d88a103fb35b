// The ad through which a player came, in more detail than AdjustSDK knows it. Nothing asks the service for news yet:
// until Init is called, what was told at an earlier start holds.
#ifndef SERVICES_CONVERSION_DATA_H
#define SERVICES_CONVERSION_DATA_H

#include <map>

#include "foundation/singleton.h"

namespace MonetizationAppsFlyer {

struct AppsFlyerConversionInfo {
  std::string UserCategory = "Organic", AFChannel, CampaignID, MediaSource, AFSiteId, Campaign, IsFirstLaunch = "true";
};

// Whoever wants to know of a new category listens to "UserCategoryChanged", which brings it.
class MonetizationAppsFlyerManager : public SingletonClass<MonetizationAppsFlyerManager> {
 public:
  MonetizationAppsFlyerManager();
  void Init(std::string appsflyerKey, std::string iosAppID, std::string abGroup);
  void onConversionDataSuccess(const std::string& conversionData);
  void Track(std::string_view eventName, const std::map<std::string, std::string>& eventValues) const;

  const AppsFlyerConversionInfo& Info() const { return conversionInfo_; }
  bool IsADUser() const { return conversionInfo_.UserCategory != "Organic"; }
  bool IsFirstLaunch() const { return conversionInfo_.IsFirstLaunch == "true"; }
  const std::string& AppsflyerDeviceId() const { return appsflyerDeviceId_; }

 private:
  AppsFlyerConversionInfo conversionInfo_;
  std::string appsflyerDeviceId_;
};

}  // namespace MonetizationAppsFlyer
#endif
