// Configuration of this build: keys and names of services, and whether it is a debug build for testers.
#ifndef DATA_GAME_SETUP_H
#define DATA_GAME_SETUP_H

#include <map>

#include "engine/engine.h"
#include "engine/store/record.h"

namespace QZVGameSetup {

struct GameSetupConfig {
  GameSetupConfig() = default;
  explicit GameSetupConfig(std::string_view configFileName);  // reads the JSON file of that name in the package

  std::string ClientName;
  bool InDebugMode = false;
  std::string ApplicationIdentifier;
  std::string SupportAddress;             // e-mail address to which players can write
  std::optional<std::string> FacebookId;  // empty: the Facebook service isn't started
  std::string MaxSdkKey;
  std::string MaxInterstitialAdUnitId, MaxRewardedAdUnitId;
  std::string MaxBottomBannerAdUnitId;  // "": no banner
  std::string MaxInterstitialAdUnitIdReleaseMode, MaxRewardedAdUnitIdReleaseMode, MaxBottomBannerAdUnitIdReleaseMode;
  std::string AppsFlyerKey, AppsFlyerIOSAppID;
  std::string AdjustToken;
  std::map<std::string, std::string> AdjustEventTokens;  // token by event name; other events aren't sent to Adjust
  bool EngineUmengEventLoggerType = false;               // also sends analytics to Umeng
  std::string UmengAppKey;

  std::string InstallRecordKey;     // 16-character key that encrypts the install date and version
  std::vector<std::string> Hosts;   // the only hosts to which the game sends requests
  std::string TrustedCertificates;  // file of certificates to trust for these hosts; "": the system's
  std::string Base_Url;             // the domain of our own servers
  // Prefix + domain is the host of the user service. The game signs in only if Hosts contains it.
  std::string UserServiceProductPrefix, UserServiceDevelopPrefix;
  std::string UserServiceKey;  // 16-character key shared with the user service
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
QZVGameSetup::GameSetupConfig& appConfig();  // the configuration of this build
inline bool firebaseIsReady = false;         // the device has everything that AnalyticsService needs
}  // namespace GameSetup

#endif
