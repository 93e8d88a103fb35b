// Reads LevelTable.json, which tells how each level starts: its scene, camera, light and settings.
#ifndef GAME_LEVEL_TABLE_H
#define GAME_LEVEL_TABLE_H

#include "data/game_data.h"

namespace LevelTable {

// Sets up the camera and the light, and creates the level's scene. A level without a row uses the scene of its own
// name, and default settings. If there is no scene, logs an error and returns an empty node.
Node Create(std::string_view level);
// `currentLevel`: number of the board, instead of the one in the level's row
Node Create(std::string_view level, int currentLevel);
Node Create(GameCategoryEnum category, std::string_view levelId);

// The number after the first six characters of a level's id: 12 for "Level_12". For categories with a file per level.
std::optional<int> NumberIn(std::string_view levelId);

std::string SceneOf(std::string_view level);  // name of the scene in which the level is played

// Returns the name of the level that is played in a scene: the first if several share the scene, "" if there is none.
// `name` may also be a level's name: if the level has a row, it is returned unchanged.
std::string LevelOfScene(std::string_view name);

// Settings of a whole category; LevelTable.json explains them
enum class Gallery { None, Records, Jigsaws, FoldedPapers };
struct Mode {
  bool hasOwnOverlay = false, hasOwnMusic = false;
  Gallery gallery{};
  std::string winSound;
  RECORD(hasOwnOverlay, hasOwnMusic, gallery, winSound)
};
Mode CategorySettings(GameCategoryEnum);

bool HasHint(std::string_view level);                     // whether the player can look at its solution
std::optional<Color> TitleColor(std::string_view level);  // empty: the default color
std::optional<Color> TitleColor(GameCategoryEnum);
void ResetCamera();  // resets cameras, light, time scale and physics step to the defaults

}  // namespace LevelTable
#endif
