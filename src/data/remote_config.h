// Settings that the server can change without a new version of the game. They arrive with a login. Until then the saved
// ones of an earlier launch hold, or else the defaults below.
#ifndef DATA_REMOTE_CONFIG_H
#define DATA_REMOTE_CONFIG_H

#include "data/common_enum.h"
#include "engine/engine.h"
#include "engine/store/record.h"

namespace QZVClient {

// The members have the same names as in the server's JSON.
struct QZVSwitcherConfig {
  // Versions below this number are published; a store still reviews this one and later ones.
  std::string onlineVersion = "1.0";
  std::string test_cdn = "https://test.content.calmo.example/resources/CalmoPuzzle/";
  std::string cdn = "https://content.calmo.example/resources/CalmoPuzzle/";

  // ---- Analytics
  std::string EventsNeedAddSuffixWhiteList;  // events that are sent once more, with "_A" or "_B" after their name
  double QZLoggerEventProbability = 1;
  bool AutoCheckConnect = true;
  std::string NotificationTime = "20:00:00";

  // ---- Ads. Members with "Release" in their name apply while a store reviews this version.
  bool EnableAdValueCompare = false;  // an interstitial that pays more may replace a rewarded video
  bool RewardAdHasInterval = true;    // rewarded videos also delay the next interstitial
  double Interstitial_Radio_Temp = 1, Play_Interstitial_Radio_Temp = 1;
  int Interstitial_Play_Interval = 45, Rlease_Interstitial_Play_Interval = 45;  // minimum seconds between interstitials
  // Probability of an interstitial, from 0 to 1, at each place. Without effect at present: BackToHome, BackToLevelList,
  // UndoInGame, PlayMore.
  double Play_Interstitial_Radio_BackToHome = 0, Release_Play_Interstitial_Radio_BackToHome = 0;
  double Play_Interstitial_Radio_BackToLevelList = 0, Release_Play_Interstitial_Radio_BackToLevelList = 0;
  double Play_Interstitial_Radio_FinishViewReplay = 0.5, Release_Play_Interstitial_Radio_FinishViewReplay = 0;
  double Play_Interstitial_Radio_CollectionToGame = 0, Release_Play_Interstitial_Radio_CollectionToGame = 0;
  double Play_Interstitial_Radio_ReplayInGame = 0, Release_Play_Interstitial_Radio_ReplayInGame = 0;
  double Play_Interstitial_Radio_UndoInGame = 0, Release_Play_Interstitial_Radio_UndoInGame = 0;
  double Play_Interstitial_Radio_PlayMore = 0.5, Release_Play_Interstitial_Radio_PlayMore = 0;
  double Play_Interstitial_Radio_CompleteViewToPet = 0, Release_Play_Interstitial_Radio_CompleteViewToPet = 0;

  // ---- Values for some players only. The entries of ListABTestKeys and mediaConfig contain members of this struct.
  std::vector<std::string> QZLogWhiteList;  // the only events that our own servers get
  // Overrides by A/B variant: [{"groupName": "A", "RateShowingLevel": 8}, ...]
  Json ListABTestKeys;
  // Overrides by ad source and campaign: {"source#campaign": {"RateShowingLevel": 8}, ...}; "" is any source
  Json mediaConfig;

  int RateShowingLevel = 5;  // the first level after which the player may be asked for a rating, once
  bool OpenTestLog = true;
  int QZLogRatio = 0;  // percentage of players whose events are sent to our own servers
  bool CheckMutedStatus = true;

  // ---- Level lists
  bool OpenLevelListJson_ABTest = false, OpenAdUserLevelListJson_ABTest = false;
  int GameCategoryJson_version = 0, CalmoGameLevelJson_version = 0, PaperFoldLevelList_Version = 0,
      WaterSortLevelList_Version = 0, OneLineLevelList_Version = 0, RiseUpLevelList_Version = 0,
      PolySphereLevelList_Version = 0, TapAwayLevelList_Version = 0, JigsawLevelList_Version = 0,
      TripleMatchData_Version = 0;
  int TapAwayHammerUnlockLevel = 2, TapAwayBombUnlockLevel = 3;

  // ---- Pets and screens
  int CalmoCategoryNoAdsBeforeLevelN = 10;
  bool IsOpenPet_v2 = true;
  bool NoNeedHatch = false;
  int PetClaimCoinCount = 20;
  bool UseNewHomeView_v3 = true;

  // ---- Ads after the button "Next" of the completion screen. NextBtnAdCycleLevel: number of levels from one ad to the
  // next; 0: only one ad; -1: after each level. If UseTime is set, the time since the last ad decides instead.
  bool CompleteViewNextBtnAdModeUseTimeForCalmoCategory = false;
  int NextBtnAdCycleLevel_CalmoGame = 2;
  bool CompleteViewNextBtnAdModeUseTimeForOtherCategory = false;
  int NextBtnAdCycleLevel_PolySphere = 2, NextBtnAdCycleLevel_OneLine = 2, NextBtnAdCycleLevel_TapAway = 2,
      NextBtnAdCycleLevel_PaperFold = 2, NextBtnAdCycleLevel_WaterSort = 2, NextBtnAdCycleLevel_RiseUp = 1,
      NextBtnAdCycleLevel_Jigsaw = 1;
  bool IsOpenPlayAdsMoreThanSeconds = false;
  int PlayAdsMoreThanSeconds = 60;
  int UseNewHomeViewAfterLevelN = 100;

  float PetStatusReduceRate = 0.7f;  // factor for how fast pets get hungry, thirsty and dirty, and lose closeness
  bool CompleteViewShowPetBtn = false;
  float LevelTimeRatio = 1, ReviveTimeRatio = 0.1f;  // countdown and extra time, as fractions of the level's time
  bool OpenCalmoCountdownFeature = true;
  bool CompleteViewShowNewPetBtn = true;

  // ---- Goals of single levels
  int PickMushroomHardTargetNum = 3, PickShellsHardTargetNum = 3, ShootBasketballTargetNum = 3,
      FrogEatMosquitoTargetNum = 15, FlappyJumpTargetNum = 5;
  bool ShowClaimEggViewAfterAds = false;
  bool CompleteViewPlayAdsAfterAnimation = false;
  bool ShowComingSoon = false;

  void KeepWithinBounds();  // limits values, so that a mistake on the server can't take coins or break levels

  // The entry of ListABTestKeys for an A/B variant, or null
  const Json* GetCurrentABTestConfig(AB_MODE_TYPE) const;
  bool UpdateConfigWithABTestConfig(AB_MODE_TYPE);  // applies that entry; returns whether there is one
  // Applies the entry of mediaConfig that matches the ad network and campaign that the player came from. Returns the
  // entry's key, or empty if none matches.
  std::optional<std::string> UpdateConfigWithMediaConfig(std::string_view mediaSource, std::string_view campaign);

  RECORD(onlineVersion, test_cdn, cdn, EventsNeedAddSuffixWhiteList, QZLoggerEventProbability, AutoCheckConnect,
         NotificationTime, EnableAdValueCompare, RewardAdHasInterval, Interstitial_Radio_Temp,
         Play_Interstitial_Radio_Temp, Interstitial_Play_Interval, Rlease_Interstitial_Play_Interval,
         Play_Interstitial_Radio_BackToHome, Release_Play_Interstitial_Radio_BackToHome,
         Play_Interstitial_Radio_BackToLevelList, Release_Play_Interstitial_Radio_BackToLevelList,
         Play_Interstitial_Radio_FinishViewReplay, Release_Play_Interstitial_Radio_FinishViewReplay,
         Play_Interstitial_Radio_CollectionToGame, Release_Play_Interstitial_Radio_CollectionToGame,
         Play_Interstitial_Radio_ReplayInGame, Release_Play_Interstitial_Radio_ReplayInGame,
         Play_Interstitial_Radio_UndoInGame, Release_Play_Interstitial_Radio_UndoInGame,
         Play_Interstitial_Radio_PlayMore, Release_Play_Interstitial_Radio_PlayMore,
         Play_Interstitial_Radio_CompleteViewToPet, Release_Play_Interstitial_Radio_CompleteViewToPet, QZLogWhiteList,
         ListABTestKeys, mediaConfig, RateShowingLevel, OpenTestLog, QZLogRatio, CheckMutedStatus,
         OpenLevelListJson_ABTest, OpenAdUserLevelListJson_ABTest, GameCategoryJson_version, CalmoGameLevelJson_version,
         PaperFoldLevelList_Version, WaterSortLevelList_Version, OneLineLevelList_Version, RiseUpLevelList_Version,
         PolySphereLevelList_Version, TapAwayLevelList_Version, JigsawLevelList_Version, TripleMatchData_Version,
         TapAwayHammerUnlockLevel, TapAwayBombUnlockLevel, CalmoCategoryNoAdsBeforeLevelN, IsOpenPet_v2, NoNeedHatch,
         PetClaimCoinCount, UseNewHomeView_v3, CompleteViewNextBtnAdModeUseTimeForCalmoCategory,
         NextBtnAdCycleLevel_CalmoGame, CompleteViewNextBtnAdModeUseTimeForOtherCategory,
         NextBtnAdCycleLevel_PolySphere, NextBtnAdCycleLevel_OneLine, NextBtnAdCycleLevel_TapAway,
         NextBtnAdCycleLevel_PaperFold, NextBtnAdCycleLevel_WaterSort, NextBtnAdCycleLevel_RiseUp,
         NextBtnAdCycleLevel_Jigsaw, IsOpenPlayAdsMoreThanSeconds, PlayAdsMoreThanSeconds, UseNewHomeViewAfterLevelN,
         PetStatusReduceRate, CompleteViewShowPetBtn, LevelTimeRatio, ReviveTimeRatio, OpenCalmoCountdownFeature,
         CompleteViewShowNewPetBtn, PickMushroomHardTargetNum, PickShellsHardTargetNum, ShootBasketballTargetNum,
         FrogEatMosquitoTargetNum, FlappyJumpTargetNum, ShowClaimEggViewAfterAds, CompleteViewPlayAdsAfterAnimation,
         ShowComingSoon)
};

struct QZVRemoteConfig {
  // If a reply has no such member, all settings get their default values
  std::optional<QZVSwitcherConfig> switchers_config{std::in_place};
  RECORD(switchers_config)
};

}  // namespace QZVClient

#endif
