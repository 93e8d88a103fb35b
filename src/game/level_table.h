// How each level begins: the rows of LevelTable.json. They go by names, so a new one needs no compiler.
#ifndef GAME_LEVEL_TABLE_H
#define GAME_LEVEL_TABLE_H

#include "data/game_data.h"

namespace LevelTable {

// Makes a level's scene, after the camera and the light have been put where its row wants them. One without a row is
// played in the scene of its name, and all is as usual. Nothing, and an error, if there is no scene.
Node Create(std::string_view level);
Node Create(std::string_view level, int currentLevel);  // with another board than its row names
Node Create(GameCategoryEnum category, std::string_view levelId);

// Some categories have a file for each level. Its number stands in the level's id, after six letters: "Level_12".
std::optional<int> NumberIn(std::string_view levelId);

std::string SceneOf(std::string_view level);  // that it is played in

// The level that plays a scene, by the name of either; "" if no row does. Several may share one: it is the first.
std::string KindOf(std::string_view name);

// What a category does in its own way
enum class Gallery { None, Records, Jigsaws, FoldedPapers };
struct Mode {
  bool hasOwnOverlay = false, hasOwnMusic = false;
  Gallery gallery{};
  std::string winSound;
  RECORD(hasOwnOverlay, hasOwnMusic, gallery, winSound)
};
Mode ModeOf(GameCategoryEnum);

bool HasHint(std::string_view level);                     // its solution can be looked up
std::optional<Color> TitleColor(std::string_view level);  // over it; nothing: the usual one
std::optional<Color> TitleColor(GameCategoryEnum);
void ResetCamera();  // as every level finds it

}  // namespace LevelTable
#endif
