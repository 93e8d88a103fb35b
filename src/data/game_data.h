// The game's tables: categories, their levels in order, props, and some constants.
//
// The tables are filled at the start or when first read, and again when the server has a newer list. References to an
// older list stay valid.
#ifndef DATA_GAME_DATA_H
#define DATA_GAME_DATA_H

#include <map>

#include "engine/engine.h"
#include "engine/store/csv.h"
#include "engine/store/record.h"

namespace GameData {

// The names are used as ids in level lists and in saved progress.
// clang-format off
enum class GameCategoryEnum {
  None, CalmoGame, WaterSort, TapAway, OneLine, RiseUp, Domino, PolySphere, Jigsaw, PaperFold, TripleMatch
};
// clang-format on

// ---- Items that can be chosen, unlocked or bought
enum class ResState { Free, Ad, Cost = 3, Lock, New };

#define RESOURCE(...) RECORD(Order, Name, State, ResType, Cost, __VA_ARGS__)
struct BaseRes {
  int Order = 0;
  std::string Name;
  std::string State = "free";  // "free", "ad" or "cost"
  int ResType = 0;
  int Cost = 0;

  BaseRes(int type = 0) : ResType(type) {}
  virtual ~BaseRes() = default;
  virtual std::string GetIconPath() const { return ""; }
};

// ---- Categories
struct GameCategory : BaseRes {
  std::string categoryId;  // "WaterSort"; "ComingSoon" is a tile without a function
  bool defaultUnlock = false;
  int unLockLevel = 0;  // finishing this level of the main collection, or a later one, unlocks the category
  GameCategoryEnum gameCategoryEnumName{};  // from categoryId; None if there is no such mode
  RESOURCE(categoryId, defaultUnlock, unLockLevel)
};
const std::vector<GameCategory>& categoryList();
std::string GetGameCategorySpriteIcon(std::string_view categoryId);
std::string GetGameCategoryLockSpriteIcon(std::string_view categoryId);

// The ids of a category's levels, in order. Saved progress refers to levels by these ids.
std::vector<std::string> LevelIds(GameCategoryEnum);
// The level's index in LevelIds, from 1; 0 if it isn't there
int IndexOf(GameCategoryEnum, const std::string& levelId);

// ---- The main collection
struct CalmoGameLevel : BaseRes {
  std::string levelId;  // name of the level's row in LevelTable.json
  bool isDiffCompleteImg = false;
  bool isVaseCollection = false;  // the level belongs to the album of vases
  bool playAdWhenNext = false;
  Seconds levelTime{};     // countdown; 0: none
  bool canRevive = false;  // the player can go on after the time is up; always true with a countdown
  CalmoGameLevel() : BaseRes(2) {}
  RESOURCE(levelId, isDiffCompleteImg, isVaseCollection, playAdWhenNext, levelTime, canRevive)
};
const std::vector<CalmoGameLevel>& calmoGameLevelList();
const std::map<std::string, CalmoGameLevel>& CalmoGameLevelsById();  // includes levels that a newer list no longer has
const std::vector<std::string>& vaseCollectionList();
const Json& LevelRows();  // LevelTable.json, which tells how each level starts

// ---- The other modes
struct WaterSortLevel : BaseRes {
  std::string id;
  std::string lanes;                       // tubeData as text: "1,2,1,2;2,1,2,1;0,0,0,0"
  std::vector<std::vector<int>> tubeData;  // the colours in each tube, from the top; 0 is empty
  WaterSortLevel() : BaseRes(5) {}
  RESOURCE(id, lanes)
};
struct RiseUpLevel : BaseRes {
  std::string levelId;
  std::string levelGroup;  // levelGroupIdList as text: "3,5,9"
  std::vector<std::string> levelGroupIdList;
  RiseUpLevel() : BaseRes(7) {}
  RESOURCE(levelId, levelGroup)
};
const std::vector<WaterSortLevel>& waterSortLevelList();
const std::vector<RiseUpLevel>& riseUpLevelList();
const std::vector<std::string>& OneLineLevelList();
const std::vector<std::string>& DominoLevelList();
const std::vector<std::string>& tapAwayLevelList();
const std::vector<std::string>& PolySphereLevelList();
const std::vector<std::string>& JigsawLevelList();
const std::vector<std::string>& PaperFoldLevelList();
const Json& DotPositionJsonData();  // positions of the dots in the one-line levels
const Json& tapAwayJsonData();      // all boards of tap-away, by level id

// ---- Triple match
enum class PropId { Magnet = 1, Undo, Fan, Snowflake, Lightning, Clock };
enum class RushPropId { BarLightning = 1, BarClock };
enum class PropType { Before = 1, Inside };
bool FromJson(const Json&, PropId&);  // accepts a name or a number
bool FromJson(const Json&, RushPropId&);

struct PropData {
  PropId Id{};
  std::string name, Info;
  int defaultCount = 0;  // how many a new player has
  int unlockLevel = 0, value = 0, DiamondCost = 0, RewardCount = 0;
  RECORD(Id, name, Info, defaultCount, unlockLevel, value, DiamondCost, RewardCount)
};
struct RushPropData {
  RushPropId Id{};
  int unlockLevel = 0, value = 0;
  RECORD(Id, unlockLevel, value)
};
struct DataSource_CollectionConfig {
  int Type = 0, Count = 0, Price = 0;
  RECORD(Type, Count, Price)
};

struct DataSource_LevelTable {
  int Level = 0, Time = 0, Coin = 0, Diamond = 0;
  std::vector<std::string> AimType;    // item types that the player must collect
  std::vector<int> AimNum;             // how many of each
  std::vector<std::string> ModelType;  // the other item types on the board
  std::vector<int> ModelNum;
  bool HasReducedDiamond = false;
  DataSource_CollectionConfig CollectionConfig;
  RECORD(Level, Time, Coin, Diamond, AimType, AimNum, ModelType, ModelNum, HasReducedDiamond, CollectionConfig)

  // Fills the members below. Each item type gets a number; Sequence is the order in which the items fall: "0,2,1,0". It
  // is random, except in level 1, where the items to collect come first.
  void RefreshData();
  std::string Sequence;
  std::vector<std::string> Target_Item_Ids, Model_Item_Ids;

  const CsvRow* GetItemConfig(std::string_view number) const;  // the item type with this number in Sequence
  static const CsvRow* FindWithId(std::string_view itemType);
  static const CsvRow* FindScaleWithPrefabId(std::string_view prefab);
  int GetAllCount() const;  // number of items that needn't be collected
};

struct TripleMatch : BaseRes {
  std::vector<GameData::PropData> PropData;
  std::vector<GameData::RushPropData> RushPropData;
  int Diamond = 0, Coin = 0;
  int Lives = 0, LivesThresholdValue = 0, LivesCd = 0, LivesCount = 1;
  int ReviveSpaceDiamond = 0, ReviveTimeDiamond = 0, ReviveTime = 0, AdReviveTime = 0;
  std::vector<DataSource_LevelTable> LevelDataSource;
  TripleMatch() : BaseRes(9) {}
  RESOURCE(PropData, RushPropData, Diamond, Coin, Lives, LivesThresholdValue, LivesCd, LivesCount, ReviveSpaceDiamond,
           ReviveTimeDiamond, ReviveTime, AdReviveTime, LevelDataSource)
};
const TripleMatch& tripleMatchData();
const std::vector<DataSource_LevelTable>& tripleMatchLevelList();
const PropData* GetPropData(std::string_view name);
float BaseScale();  // scale of the items for this device's screen

// ---- Constants and the like
bool IsNoBannerLevel(std::string_view categoryId, std::string_view levelId);
inline int PageIndex = 0;  // the page that the level list opens with

// A tool moves farther than the finger by this factor, so that the finger doesn't hide the tool.
constexpr float toolMoveXSpeed = 1.25f, toolMoveYSpeed = 1.25f;
constexpr std::string_view hangoverModelName = "hangoverModel", blainModelName = "blainModel",
                           bookwormModelName = "bookwormModel", EarPierceGirlModelName = "earPierceGirlModel",
                           VagrantModelName = "vagrantModel", BlackGirlModelName = "blackGirlModel",
                           HairyFaceGirlModelName = "hairyFaceGirlModel", MermaidModelName = "mermaidModel",
                           SpriteModelName = "spriteModel", BellyButtonModelName = "bellyButtonModel";

// ---- Filling the tables

// Each function reads the text of a list. It returns false, and changes nothing, if the text is invalid, or if a list
// from the server has levels that can't be played.
enum class From { Package, Server };
bool BindGameCategoryData(std::string_view json, From = From::Package);
bool BindCalmoGameData(std::string_view json, From = From::Package);
bool BindWaterSortLevelData(std::string_view json, From = From::Package);
bool BindRiseUpLevelData(std::string_view json, From = From::Package);
bool BindDotLevelData(std::string_view json, From = From::Package);
bool BindTapAwayLevelData(std::string_view json, From = From::Package);
bool BindPolySphereLevelData(std::string_view json, From = From::Package);
bool BindJigsawLevelData(std::string_view json, From = From::Package);
bool BindPaperFoldLevelData(std::string_view json, From = From::Package);
bool BindDominoLevelData(std::string_view json, From = From::Package);
bool BindTripleMatchLevelData(std::string_view json, From = From::Package);
bool BindDotPosData(std::string_view json);
bool GetNoBannerLevelData(std::string_view json);

}  // namespace GameData

using GameData::GameCategoryEnum;

#endif
