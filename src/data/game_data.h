// The tables of the game: categories, the levels of each in their order, props, and a few fixed values.
//
// They are filled when the game starts, or when somebody first asks, and again when a newer list has come from the net.
// What somebody still reads of an older one stays as it is.
#ifndef DATA_GAME_DATA_H
#define DATA_GAME_DATA_H

#include <map>

#include "engine/engine.h"
#include "engine/store/csv.h"
#include "engine/store/record.h"

namespace GameData {

// Their names are ids in lists and in saved progress.
// clang-format off
enum class GameCategoryEnum {
  None, CalmoGame, WaterSort, TapAway, OneLine, RiseUp, Domino, PolySphere, Jigsaw, PaperFold, TripleMatch
};
// clang-format on

// ---- What can be chosen, unlocked or bought
enum class ResState { Free, Ad, Cost = 3, Lock, New };

#define RESOURCE(...) RECORD(Order, Name, State, ResType, Cost, __VA_ARGS__)
struct BaseRes {
  int Order = 0;
  std::string Name;
  std::string State = "free";  // or "ad", "cost"
  int ResType = 0;
  int Cost = 0;

  BaseRes(int type = 0) : ResType(type) {}
  virtual ~BaseRes() = default;
  virtual std::string GetIconPath() const { return ""; }
};

// ---- Categories
struct GameCategory : BaseRes {
  std::string categoryId;  // "WaterSort"; "ComingSoon" is a tile that leads nowhere yet
  bool defaultUnlock = false;
  int unLockLevel = 0;                      // the level of the main collection that opens it
  GameCategoryEnum gameCategoryEnumName{};  // what the id says; None if it says none
  RESOURCE(categoryId, defaultUnlock, unLockLevel)
};
const std::vector<GameCategory>& categoryList();
std::string GetGameCategorySpriteIcon(std::string_view categoryId);
std::string GetGameCategoryLockSpriteIcon(std::string_view categoryId);

// The ids of a category's levels, in their order, as they are kept in the player's progress.
std::vector<std::string> LevelIds(GameCategoryEnum);
int IndexOf(GameCategoryEnum, const std::string& levelId);  // its place there, from 1. 0: it isn't listed

// ---- The main collection
struct CalmoGameLevel : BaseRes {
  std::string levelId;  // the name of its kind
  bool isDiffCompleteImg = false;
  bool isVaseCollection = false;  // the level belongs to the album of vases
  bool playAdWhenNext = false;
  Seconds levelTime{};     // of its countdown; 0: it has none
  bool canRevive = false;  // always, if it has a countdown
  CalmoGameLevel() : BaseRes(2) {}
  RESOURCE(levelId, isDiffCompleteImg, isVaseCollection, playAdWhenNext, levelTime, canRevive)
};
const std::vector<CalmoGameLevel>& calmoGameLevelList();
const std::map<std::string, CalmoGameLevel>& CalmoGameLevelsById();  // also those that a newer list has dropped
const std::vector<std::string>& vaseCollectionList();
const Json& LevelRows();  // how each level begins, as LevelTable.json says it

// ---- The other modes
struct WaterSortLevel : BaseRes {
  std::string id;
  std::string lanes;                       // "1,2,1,2;2,1,2,1;0,0,0,0"
  std::vector<std::vector<int>> tubeData;  // for each tube its slots from the top, 0 is empty
  WaterSortLevel() : BaseRes(5) {}
  RESOURCE(id, lanes)
};
struct RiseUpLevel : BaseRes {
  std::string levelId;
  std::string levelGroup;  // "3,5,9"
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
const Json& DotPositionJsonData();  // where the dots of the one-line levels lie
const Json& tapAwayJsonData();      // the whole text of the tap-away list

// ---- Triple match
enum class PropId { Magnet = 1, Undo, Fan, Snowflake, Lightning, Clock };
enum class RushPropId { BarLightning = 1, BarClock };
enum class PropType { Before = 1, Inside };
bool FromJson(const Json&, PropId&);  // a name or a number
bool FromJson(const Json&, RushPropId&);

struct PropData {
  PropId Id{};
  std::string name, Info;
  int defaultCount = 0;  // what the player owns at first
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
  std::vector<std::string> AimType;    // the types of item to collect
  std::vector<int> AimNum;             // and how many of each
  std::vector<std::string> ModelType;  // what else lies about
  std::vector<int> ModelNum;
  bool HasReducedDiamond = false;
  DataSource_CollectionConfig CollectionConfig;
  RECORD(Level, Time, Coin, Diamond, AimType, AimNum, ModelType, ModelNum, HasReducedDiamond, CollectionConfig)

  // Each type of item gets a number, and Sequence says in which order the items fall: "0,2,1,0". In the first level
  // those to collect come first, in all others the order is left to chance.
  void RefreshData();
  std::string Sequence;
  std::vector<std::string> Target_Item_Ids, Model_Item_Ids;

  const CsvRow* GetItemConfig(std::string_view number) const;  // the item of a number in Sequence
  static const CsvRow* FindWithId(std::string_view itemType);
  static const CsvRow* FindScaleWithPrefabId(std::string_view prefab);
  int GetAllCount() const;  // of what else lies about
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
float BaseScale();  // of its things on this screen

// ---- Fixed values
bool IsNoBannerLevel(std::string_view categoryId, std::string_view levelId);
inline int PageIndex = 0;  // on which the list of levels opens

constexpr float toolMoveXSpeed = 1.25f, toolMoveYSpeed = 1.25f;  // tools run ahead of the finger, so that they are seen
constexpr std::string_view hangoverModelName = "hangoverModel", blainModelName = "blainModel",
                           bookwormModelName = "bookwormModel", EarPierceGirlModelName = "earPierceGirlModel",
                           VagrantModelName = "vagrantModel", BlackGirlModelName = "blackGirlModel",
                           HairyFaceGirlModelName = "hairyFaceGirlModel", MermaidModelName = "mermaidModel",
                           SpriteModelName = "spriteModel", BellyButtonModelName = "bellyButtonModel";

// ---- Filling them, with the text of a list
// False: it is no such list, or one from the server that nobody could play. Then all stays as it was.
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
