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

// The kinds of level in the main collection.
// clang-format off
enum class CalmoGameEnum {
  None, DustCollector, ToiletPaper, DollarBill, CountTissuePaper, BubblePop, BalloonPop, BalloonStorage, LightOn,
  PaperToss, ColorBallSort, ColorBallSort2, ColorCandySort, ZipperPull, MowYellow, MowGreen, BlackboardWipe,
  WindowClean, BalloonGuard, CardFlip_Emoji, CardFlip_Animal, CardFlip_Fruit, MilkBottle, NestingDolls, PaperFold_5,
  PaperFold_6, PaperFold_7, PaperFold_8, PaperFold_59, PaperFold_62, PaperFold_63, PaperFold_67, PaperFold_71,
  OneLineDot_5, OneLineDot_16, OneLineDot_28, Butterfly, Keyboard, AmericanShield, Waffles, Lollipop, SketchPuzzle,
  Wood, LionWood, Crab, TreasureMap, Photo, RoomPuzzle, WhackAMole_1, WhackAMole_2, BottleToss, ThreeBottles,
  NailHammer, TicTacToe, Domino_2, Domino_11, Domino_16, Domino_40, Domino_46, Domino_50, ThrowPapers, PaintAdjust,
  LiquidCatSort_1, LiquidCatSort_2, LiquidCatSort_3, LiquidCatSort_4, LiquidCatSort_8, LiquidCatSort_9,
  TangHuLuSort_Fruit1, TangHuLuSort_Fruit2, TangHuLuSort_Fruit3, TangHuLuSort_Fruit13, TangHuLuSort_Fruit38,
  TangHuLuSort_Donut1, TangHuLuSort_Donut2, TangHuLuSort_Donut3, WaterSort, TrashSort, TapAway, TapAway_27, TapAway_69,
  TapAway_127, RotateVase_1, RotateVase_2, RotateVase_3, RotateVase_4, Vase1, Vase2, Vase3, Vase4, Vase5, Vase6, Vase7,
  Vase9, PoolCleaning, PoolCleaning_Green, PoolCleaning_Yellow, PoolCleaning_Pink, PoolCleaning_Lotus, SocksSort,
  SocksSort2, SocksSort3, SocksSort4, MakeUp, GirlsMakeUp, SuitCase, SuitCase1, Kitchen1, Kitchen2, Christmas, Shell,
  JapaneseFood, StudyTool, Fossil, Chocolate, Tool, CrystalJigsaw, MakeUpBox, ConveyorSushi, ConveyorPastry, Fridge,
  Battery, ToyStorage, ComputerStorage, SnackStorage, WardrobeStorage, StampStorage, Jewelry, Electronics,
  KitchenwareStorage, NailArt, Fridge1, BubbleMatch, CDPlayer, FruitStacking, Calculator, Sill, HorsePlate, EgyptPlate,
  PandaPlate, FoxPlate, SuitcaseTearSticker, FridgeTearSticker, CatchDoll, CatchDoll_2, CatchDoll_3, CatchDoll_NoBall,
  NutBoltSort_1, NutBoltSort_2, NutBoltSort_3, Bookworm_CutBracesAndGrindBucktooth, Bookworm_TakeOffMakeup,
  Bookworm_FrameMask_Panda, Bookworm_FrameMask_Bai, Bookworm_FrameMask_MaoMi, Bookworm_FrameMask_RenYu, Bookworm_Blain,
  BellyButtonSpreadWax, BellyButtonBlain, BellyButtonCream, BlackGirlCombHair, Cut_Watermelon, Cut_Cucumber,
  RotateCover, Paint, CleanShoe, CleanLight, CleanSweater, CleanFan, CleanWall, CleanEar, CleanSeaTurtle,
  CleanCatCarpet, CleanPainting, CleanEarphoneBox, PickingMushrooms, PickingMushroomsHard, PickingShells, Pop_1_e1c2a2,
  Pop_2_a08fe7, Pop_3_87ebd7, Pop_4_e7ea96, Pop_6_e0d797, Pop_7_eeabb7, Pop_8_60669d, Pop_9_99efd8, Pop_10_f1cf98,
  BreakMirror, CarpetClean_Rubbishes_1, CarpetClean_Lion, CarpetClean_Round, CarpetClean_Oval, CarpetClean_KaPiBaLa,
  FingerCareer, KitchenWareSort, KitchenWholeCleaning, ThrowKnife, ThrowKnife_Diff, CatBath, CatBrushTeeth,
  FixEyeshadowPalette, FixEyeshadowPaletteCatByStep, Jigsaw_1, Jigsaw_2, Jigsaw_3, Jigsaw_4, Jigsaw_5, Jigsaw_6,
  Jigsaw_8, Jigsaw_25, Jigsaw_37, Jigsaw_50, PokeBubbleWrap, ShuckingCorn, MobilePhoneFilm, SquidGame_Umbrella,
  SquidGame_Candy, SquidGame_SantaClaus, RotateJigsaw, RotateJigsaw_Japan, RotateJigsaw_Paris, TearAPoster, BookSort,
  BookSort1, NumberBookSort, CloseWindow, Vase05_Flower, Vase06_Flower, Vase07_Flower, Vase08_Flower, Vase09_drop,
  Vase10_drop, Vase11_drop, Vase12_drop, Polysphere, Polysphere_332, Polysphere_340, Polysphere_dog,
  Polysphere_doughnut, CardMatch, KeychainSorting, BirdScrewPuzzle, BirdScrewPuzzle_1, ChessBoardCollection,
  CutVegetables, PaperShredder, HexPuzzle_1, HexPuzzle_2, HexPuzzle_3, HexPuzzle_4, HexPuzzle_5, NineGridPuzzle,
  ButterflyPuzzle, MermaidHexPuzzle, NailSalon, NailSalon1, MakeUpMatch_1, MakeUpMatch_2, MakeUpMatch_3,
  MakeUpMatch_New, ElectronicMatch, CutButtons, CircleMaze, BallMaze, HairCare, KapibalaBath, ShootBasketball,
  SheepTapAway, TripleMatch_1, TripleMatch_2, TripleMatch_3, TripleMatch_4, TripleMatch_5, TripleMatch_6, TripleMatch_7,
  TripleMatch_8, TripleMatch_9, TripleMatch_10, RescueAlpaca, AlpacaBath, MakeCake, Bowling, FrogEatMosquito,
  PopBalloons, FlappyJump, Darts, MakePizza, HitBrick, CleanCrystalShoes, Paint2D, JuiceBottle, ChristmasTree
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
  CalmoGameEnum levelEnumName{};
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

using GameData::GameCategoryEnum, GameData::CalmoGameEnum;

#endif
