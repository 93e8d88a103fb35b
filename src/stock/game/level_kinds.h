// The levels of the main collection as numbers. The game itself uses their names.
#ifndef STOCK_GAME_LEVEL_KINDS_H
#define STOCK_GAME_LEVEL_KINDS_H

#include "data/game_data.h"

namespace GameData {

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

inline CalmoGameEnum levelEnumName(const CalmoGameLevel& level) {
  return ValueNamed<CalmoGameEnum>(level.levelId).value_or(CalmoGameEnum::None);
}

}  // namespace GameData

using GameData::CalmoGameEnum;

#endif
