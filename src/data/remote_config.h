// What can be changed without a new version of the game. A login brings it; until then these values hold.
#ifndef DATA_REMOTE_CONFIG_H
#define DATA_REMOTE_CONFIG_H

#include "data/common_enum.h"
#include "engine/engine.h"
#include "engine/store/record.h"

namespace QZVClient {

// Its members are named as in the server's text.
struct QZVSwitcherConfig {
  std::string onlineVersion = "1.0";  // the newest version that players have; a later one is still being reviewed
  std::string test_cdn = "https://test.content.calmo.example/resources/CalmoPuzzle/";
  std::string cdn = "https://content.calmo.example/resources/CalmoPuzzle/";

  // ---- Reports
  std::string EventsNeedAddSuffixWhiteList;  // these are also sent with the player's variant in their name
  double QZLoggerEventProbability = 1;
  bool AutoCheckConnect = true;
  std::string NotificationTime = "20:00:00";

  // ---- Ads. "Release" stands for versions that are being reviewed.
  bool EnableAdValueCompare = false;  // an interstitial that pays more may stand in for a rewarded video
  bool RewardAdHasInterval = true;    // a rewarded video, too, puts the next interstitial off
  double Interstitial_Radio_Temp = 1, Play_Interstitial_Radio_Temp = 1;
  int Interstitial_Play_Interval = 45, Rlease_Interstitial_Play_Interval = 45;  // seconds, at least
  // How likely one is, by its place
  double Play_Interstitial_Radio_BackToHome = 0, Release_Play_Interstitial_Radio_BackToHome = 0;
  double Play_Interstitial_Radio_BackToLevelList = 0, Release_Play_Interstitial_Radio_BackToLevelList = 0;
  double Play_Interstitial_Radio_FinishViewReplay = 0.5, Release_Play_Interstitial_Radio_FinishViewReplay = 0;
  double Play_Interstitial_Radio_CollectionToGame = 0, Release_Play_Interstitial_Radio_CollectionToGame = 0;
  double Play_Interstitial_Radio_ReplayInGame = 0, Release_Play_Interstitial_Radio_ReplayInGame = 0;
  double Play_Interstitial_Radio_UndoInGame = 0, Release_Play_Interstitial_Radio_UndoInGame = 0;
  double Play_Interstitial_Radio_PlayMore = 0.5, Release_Play_Interstitial_Radio_PlayMore = 0;
  double Play_Interstitial_Radio_CompleteViewToPet = 0, Release_Play_Interstitial_Radio_CompleteViewToPet = 0;

  // ---- Values for some players only: lists of members of this record
  std::vector<std::string> QZLogWhiteList;  // events that our own log gets
  Json ListABTestKeys;                      // [{"groupName": "A", "RateShowingLevel": 8}, ...]
  Json mediaConfig;                         // {"source#campaign": {"RateShowingLevel": 8}, ...}; "" is any source

  int RateShowingLevel = 5;  // from this level on the player is asked for a rating, once
  bool OpenTestLog = true;
  int QZLogRatio = 0;  // of a hundred players, whose events our own log gets
  bool CheckMutedStatus = true;

  // ---- Lists of levels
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

  // ---- After how many levels "next" shows an ad; -1: after each
  bool CompleteViewNextBtnAdModeUseTimeForCalmoCategory = false;  // by the clock instead
  int NextBtnAdCycleLevel_CalmoGame = 2;
  bool CompleteViewNextBtnAdModeUseTimeForOtherCategory = false;
  int NextBtnAdCycleLevel_PolySphere = 2, NextBtnAdCycleLevel_OneLine = 2, NextBtnAdCycleLevel_TapAway = 2,
      NextBtnAdCycleLevel_PaperFold = 2, NextBtnAdCycleLevel_WaterSort = 2, NextBtnAdCycleLevel_RiseUp = 1,
      NextBtnAdCycleLevel_Jigsaw = 1;
  bool IsOpenPlayAdsMoreThanSeconds = false;
  int PlayAdsMoreThanSeconds = 60;
  int UseNewHomeViewAfterLevelN = 100;

  float PetStatusReduceRate = 0.7f;  // how fast pets get hungry, thirsty and dirty
  bool CompleteViewShowPetBtn = false;
  float LevelTimeRatio = 1, ReviveTimeRatio = 0.1f;  // of a level's time
  bool OpenCalmoCountdownFeature = true;
  bool CompleteViewShowNewPetBtn = true;

  // ---- What some levels ask for
  int PickMushroomHardTargetNum = 3, PickShellsHardTargetNum = 3, ShootBasketballTargetNum = 3,
      FrogEatMosquitoTargetNum = 15, FlappyJumpTargetNum = 5;
  bool ShowClaimEggViewAfterAds = false;
  bool CompleteViewPlayAdsAfterAnimation = false;
  bool ShowComingSoon = false;

  void KeepWithinBounds();  // a slip of the server would else take the player's coins, or fill the memory

  // What the record says for one variant of the game, or null
  const Json* GetCurrentABTestConfig(AB_MODE_TYPE) const;
  bool UpdateConfigWithABTestConfig(AB_MODE_TYPE);  // false: it says nothing for that one
  // Applies what is meant for players who came that way. The answer is its name, if there is any.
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
  std::optional<QZVSwitcherConfig> switchers_config{std::in_place};  // unsaid, all is as usual
  RECORD(switchers_config)
};

}  // namespace QZVClient

#endif
