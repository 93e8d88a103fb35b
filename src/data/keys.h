// The keys of the player's saved data. Never change these texts, or existing saved games lose their data. "{0}" stands
// for a category's id or an item's name, "{1}" for a level's id.
#ifndef DATA_KEYS_H
#define DATA_KEYS_H

namespace GameConfig::KEY {

// One entry per category: id 2 turns this into CurrentCategoryLevelID_2. Constexpr arrays at
// namespace scope have internal linkage, so several source files can include them without clashing
// definitions.
constexpr char CURRENT_CATEGORY_LEVEL_ID[] = "CurrentCategoryLevelID_{0}";
// Both ids are part of the key, so the same level id in two categories gets two entries. Category
// 2 and level 15 give CurrentLevelStartedCategoryLevelID_2_15; swapping the ids would address a
// different entry.
constexpr char CURRENT_LEVEL_STARTED_LEVEL_ID[] = "CurrentLevelStartedCategoryLevelID_{0}_{1}";
constexpr char CURRENT_LEVEL_UNLOCK_LEVEL_ID[] = "LevelUnlockedCategoryLevelID_{0}_{1}";
constexpr char CATEGORY_LEVEL[] = "CategoryLevel_{0}";
constexpr char CATEGORY_LAST_LEVEL[] = "CategoryLastLevel_{0}";
constexpr char CANPLAY_LEVEL[] = "CanPlayLevel_{0}";
// Without a placeholder, a single entry serves all categories. Its text differs from the
// constant's name: look for LevelId in the saved data.
constexpr char CURRENT_LEVEL_Id[] = "LevelId";
// This text and the next two also begin with CategoryLevel. A search for entries of CATEGORY_LEVEL
// by prefix must therefore include the underscore, or it finds these lists too.
constexpr char CATEGORY_LEVEL_FINISHED_LIST[] = "CategoryLevelFinishedList_{0}";
constexpr char CATEGORY_LEVEL_ROLLED_LIST[] = "CategoryLevelRolledList_{0}";
constexpr char CATEGORY_LEVEL_HINTED_LIST[] = "CategoryLevelHintedList_{0}";
constexpr char GAME_CATEGORY_UNLOCK[] = "game_category_unlock_{0}";
constexpr char RES_UNLOCK[] = "res_unlock_{0}";
constexpr char CATCH_DOLL_UNLOCK[] = "Catch_doll_unlock_{0}";
constexpr char CATCH_DOLL_LATESTNAME[] = "CatchDollLatestName";
constexpr char VASE_UNLOCK[] = "Vase_unlock_{0}";
constexpr char VASE_LATESTNAME[] = "VaseLatestName";
constexpr char POP_UNLOCK[] = "Pop_unlock_{0}";
constexpr char POP_LATESTNAME[] = "PopLatestName";
constexpr char HOME_MODEL_START_STORY_FINISH[] = "home_model_start_story_finish_{0}";
constexpr char LEVEL_FINISHED_LIST[] = "Level_Finished_List";
constexpr char REPLAY_LEVEL_FINISHED_LIST[] = "Replay_Level_Finished_List";
constexpr char MODEL_LEVEL_FINISHED_LIST[] = "Model_Level_Finished_List";
constexpr char MODEL_LEVEL_STARTED[] = "Model_Level_Started_{0}";
constexpr char GOAL_FINISHED_LIST[] = "Goal_Finished_List";
constexpr char GOAL_STEP_COMPLETE_COUNT[] = "Goal_STEP_COMPLETE_COUNT_{0}";
constexpr char GOAL_MODEL_COMPLETE_COUNT[] = "Goal_MODEL_COMPLETE_COUNT_{0}";
constexpr char Goal_WATCHAD_COMPLETE_COUNT[] = "Goal_WATCHAD_COMPLETE_COUNT";
constexpr char FIRST_INSTALL_DATE[] = "FirstInstallDate";
constexpr char FIRST_INSTALL_VERSION[] = "FirstInstallVersion";
constexpr char LAST_INSTALL_VERSION[] = "LastInstallVersion";
constexpr char LAST_PLAY_DATE[] = "LastPlayDate";
constexpr char BGM_ON[] = "MusicOn";
constexpr char SOUND_ON[] = "SoundOn";
constexpr char VIBRATE_ON[] = "VibrateOn";
constexpr char MONEY[] = "Money";
constexpr char PromisedCoins[] = "PromisedCoins";
constexpr char Pet_PlayGamesCount[] = "PlayGamesCount";
constexpr char Pet_WatchVideoCount[] = "WatchVideoCount";
constexpr char TotalGetMoney[] = "User_K_User_Current_TotalGetMoney";
// Each downloadable list has a version entry of its own, so one list can be updated without
// touching the others. Domino has none, because its row in lists.cpp names no download.
constexpr char GameCategory_Version[] = "GameCategory_Version";
constexpr char CalmoLevelList_Version[] = "CalmoLevelList_Version";
constexpr char PaperFoldLevelList_Version[] = "PaperFoldLevelList_Version";
constexpr char WaterSortLevelList_Version[] = "WaterSortLevelList_Version";
constexpr char OneLineLevelList_Version[] = "OneLineLevelList_Version";
constexpr char RiseUpLevelList_Version[] = "RiseUpLevelList_Version";
constexpr char PolySphereLevelList_Version[] = "PolySphereLevelList_Version";
constexpr char TapAwayLevelList_Version[] = "TapAwayLevelList_Version";
constexpr char JigsawLevelList_Version[] = "JigsawLevelList_Version";
constexpr char TripleMatchData_Version[] = "TripleMatchData_Version";
constexpr char HasUnlockTapAwayHammer[] = "User_K_HasUnlockTapAwayHammer";
constexpr char TapAway_HAMMER_COUNT[] = "TapAway_HammerCount";
constexpr char HasUnlockTapAwayBomb[] = "User_K_HasUnlockTapAwayBomb";
constexpr char TapAway_BOMB_COUNT[] = "TapAway_BombCount";
constexpr char OneLine_Tip_COUNT[] = "OneLine_TipCount";
constexpr char HasTapRandomBtn[] = "User_K_HasTapRandomBtn";
constexpr char TOTAL_AD_COUNT[] = "TotalAdCount";
constexpr char START_INT_AD_COUNT[] = "StartIntAdCount";
constexpr char START_AD_AD_VALUE[] = "StartWatchVideoAdValue";
constexpr char HasShownRate[] = "User_K_User_Current_HasShownRate";
constexpr char HasShowPetNotification[] = "User_K_User_Current_HasShowPetNotification";
constexpr char HasNotificationAuthority[] = "User_K_User_Current_HasNotificationAuthority";
constexpr char hasShowCalmoFirstLevelGuide[] = "User_K_User_Current_hasShowCalmoFirstLevelGuide";
constexpr char hasShowFirstLevelGuide[] = "User_K_User_Current_hasShowFirstLevelGuide";
constexpr char IsOpenPetNotification[] = "User_K_User_Current_IsOpenPetNotification";
constexpr char RiseUpHasShowGuide[] = "Rise_up_show_guide_view";
constexpr char OpenTextLogForRelease[] = "OpenTextLogForRelease";
constexpr char UserIsAllocationQZLogTask[] = "User_Is_Allocation_QZLog_Task";
constexpr char UserIsExecuteQZLog[] = "User_Is_Execute_QZLog";
// The capitals are uneven in these four texts: network and campaign are lower case, Adgroup and
// Adid are not. Keep each letter as it is.
constexpr char ADJUST_ATTRIBUTION_NETWORK[] = "Attribution.network";
constexpr char ADJUST_ATTRIBUTION_CAMPAIGN[] = "Attribution.campaign";
constexpr char ADJUST_ATTRIBUTION_ADGROUP[] = "Attribution.Adgroup";
constexpr char ADJUST_ATTRIBUTION_ADID[] = "Attribution.Adid";
constexpr char HATCH_BEGIN_TIME[] = "Begin_Hatch_Time";
// GetNextEggID takes the last egg's id as a place in the egg table: empty means the first egg
// comes next, a known id the egg after it, and an unknown id no egg.
constexpr char LAST_EGG_ID[] = "Last_Egg_ID";
// Once this is below 1, GetNextEggID refills it and the needed number from the next egg's row, for
// example both with 5. Until then neither changes, so counting goes on for the egg it began with.
constexpr char GAIN_EGG_REMAIN_LEVEL_NUM[] = "Gain_Egg_Remain_Level_Num";
constexpr char GAIN_EGG_NEED_LEVEL_NUM[] = "Gain_Egg_NEED_Level_Num";
constexpr char EGG_HATCH_REDUCE_TIME[] = "Egg_Hatch_Reduce_Time";
constexpr char IS_SPEED_UP_GUIDE_COMPLETED[] = "Is_Speed_Up_Guide_Completed";
constexpr char EGG_ITEM_COUNT[] = "Egg_Item_COUNT_{0}";
constexpr char HATCH_GUIDE_STEP[] = "Hatch_Guide_Step";
// No underscore precedes the placeholder: id 7 gives IsRandomChosen7.
constexpr char IS_RANDOM_CHOSEN[] = "IsRandomChosen{0}";
constexpr char CURRENT_RANDOM_CATEGORY[] = "CurrentRandomCategory";
constexpr char CURRENT_BEGIN_CATEGORY[] = "CurrentBeginCategory";
// Holds the pets as JSON text from SaveUserPetInfo until WritePetFile has put the same text into
// the pet file. While it is there and readable, LoadUserPetInfo takes it instead of the file,
// which may be older. Removing it early could lose the latest change.
constexpr char UNWRITTEN_PETS[] = "UnwrittenPets";
// DeleteUserPetInfo sets this even when it keeps the pets because the saved progress was damaged.
constexpr char HAS_DELETED_OLDPETDATA[] = "HasDeletedOldPetData";
constexpr char LAST_PAGE_INDEX[] = "LastPageIndex";
constexpr char LAST_LEVEL_INDEX[] = "LastLevelIndex";
constexpr char HAS_ENTER_CALMOGAME_FIRST[] = "HasEnterCalmoGameFirst";
constexpr char TripleMatchHasSetPropData[] = "TripleMatchSetPropData";
constexpr char TripleMatchPropDataDefaultCount[] = "TripleMatchPropData_{0}";

}  // namespace GameConfig::KEY
#endif
