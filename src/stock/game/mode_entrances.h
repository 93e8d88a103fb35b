// Functions to enter each game mode. Level numbers begin at 1; the Start functions play the next unplayed level.
#ifndef STOCK_GAME_MODE_ENTRANCES_H
#define STOCK_GAME_MODE_ENTRANCES_H

#include "game/game_controller.h"

namespace GameController {

inline void EnterCalmoGame(int level) { EnterLevel(GameCategoryEnum::CalmoGame, level); }
inline void EnterWaterSort(int level) { EnterLevel(GameCategoryEnum::WaterSort, level); }
inline void EnterTapAway(int level) { EnterLevel(GameCategoryEnum::TapAway, level); }
inline void EnterOneLine(int level) { EnterLevel(GameCategoryEnum::OneLine, level); }
inline void EnterRiseUp(int level) { EnterLevel(GameCategoryEnum::RiseUp, level); }
inline void EnterDomino(int level) { EnterLevel(GameCategoryEnum::Domino, level); }
inline void EnterPolySphere(int level) { EnterLevel(GameCategoryEnum::PolySphere, level); }
inline void EnterJigsaw(int level) { EnterLevel(GameCategoryEnum::Jigsaw, level); }
inline void EnterPaperFold(int level) { EnterLevel(GameCategoryEnum::PaperFold, level); }
inline void EnterTripleMatch(int level) { EnterLevel(GameCategoryEnum::TripleMatch, level); }

inline void StartCalmoGame() { StartNextLevel(GameCategoryEnum::CalmoGame); }
inline void StartWaterSort() { StartNextLevel(GameCategoryEnum::WaterSort); }
inline void StartTapAway() { StartNextLevel(GameCategoryEnum::TapAway); }
inline void StartOneLine() { StartNextLevel(GameCategoryEnum::OneLine); }
inline void StartRiseUp() { StartNextLevel(GameCategoryEnum::RiseUp); }
inline void StartDomino() { StartNextLevel(GameCategoryEnum::Domino); }
inline void StartPolySphere() { StartNextLevel(GameCategoryEnum::PolySphere); }
inline void StartJigsaw() { StartNextLevel(GameCategoryEnum::Jigsaw); }
inline void StartPaperFold() { StartNextLevel(GameCategoryEnum::PaperFold); }
inline void StartTripleMatch() { StartNextLevel(GameCategoryEnum::TripleMatch); }

// Each of these functions replaces the running level by board `number` of one puzzle. The scene, the camera and all
// other settings are those of a level in the main collection.
inline void LoadCalmoPaperFold(int number) { LoadBoard("PaperFold_5", number); }
inline void LoadCalmoJigsaw(int number) { LoadBoard("Jigsaw_1", number); }
inline void LoadCalmoOneLine(int number) { LoadBoard("OneLineDot_5", number); }
inline void LoadCalmoDomino(int number) { LoadBoard("Domino_2", number); }
inline void LoadNutBoltSort(int number) { LoadBoard("NutBoltSort_1", number); }

}  // namespace GameController
#endif
