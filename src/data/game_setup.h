// What differs from build to build: keys and names of services, and whether this is a build for testers.
#ifndef DATA_GAME_SETUP_H
#define DATA_GAME_SETUP_H

#include <map>

#include "engine/engine.h"
#include "engine/store/record.h"

namespace QZVGameSetup {

struct GameSetupConfig {
  GameSetupConfig() = default;
  explicit GameSetupConfig(std::string_view configFileName);  // from the package

  std::string ClientName;
  bool InDebugMode = false;
  std::string ApplicationIdentifier;
  std::string SupportAddress;             // players' letters go there
  std::optional<std::string> FacebookId;  // none: that service is not started
  std::string MaxSdkKey;
  std::string MaxInterstitialAdUnitId, MaxRewardedAdUnitId;
  std::string MaxBottomBannerAdUnitId;  // "": there is no banner
  std::string MaxInterstitialAdUnitIdReleaseMode, MaxRewardedAdUnitIdReleaseMode, MaxBottomBannerAdUnitIdReleaseMode;
  std::string AppsFlyerKey, AppsFlyerIOSAppID;
  std::string AdjustToken;
  std::map<std::string, std::string> AdjustEventTokens;  // by the names of events; others are not sent there
  bool EngineUmengEventLoggerType = false;               // its reports are sent, too
  std::string UmengAppKey;

  std::string InstallRecordKey;     // 16 characters that encipher when the game was installed, and which version
  std::vector<std::string> Hosts;   // the servers that it asks; it knows no others
  std::string TrustedCertificates;  // a file of those who vouch for them; "": those that the system trusts
  std::string Base_Url;             // the domain of our own servers
  // Before the domain, they make the host of the user service. The game signs in if that is one of its Hosts.
  std::string UserServiceProductPrefix, UserServiceDevelopPrefix;
  std::string UserServiceKey;  // 16 characters that it shares with that service
  Seconds UserServiceTimeout = 30s;

  RECORD(ClientName, InDebugMode, ApplicationIdentifier, SupportAddress, FacebookId, MaxSdkKey, MaxInterstitialAdUnitId,
         MaxRewardedAdUnitId, MaxBottomBannerAdUnitId, MaxInterstitialAdUnitIdReleaseMode,
         MaxRewardedAdUnitIdReleaseMode, MaxBottomBannerAdUnitIdReleaseMode, AppsFlyerKey, AppsFlyerIOSAppID,
         AdjustToken, AdjustEventTokens, EngineUmengEventLoggerType, UmengAppKey, InstallRecordKey, Hosts,
         TrustedCertificates, Base_Url, UserServiceProductPrefix, UserServiceDevelopPrefix, UserServiceKey,
         UserServiceTimeout)
};

}  // namespace QZVGameSetup

namespace GameSetup {
QZVGameSetup::GameSetupConfig& appConfig();  // of this build
inline bool firebaseIsReady = false;         // the device has all that the AnalyticsService needs
}  // namespace GameSetup

#endif
