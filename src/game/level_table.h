// How each kind of level begins: the rows of LevelTable.json.
#ifndef GAME_LEVEL_TABLE_H
#define GAME_LEVEL_TABLE_H

#include "data/game_data.h"

namespace LevelTable {

// Makes a level's scene, after the camera and the light have been put where its row wants them. Nothing, and an error,
// if there is no row or no scene.
Node Create(CalmoGameEnum kind);
Node Create(CalmoGameEnum kind, int currentLevel);  // with another board than its row names
Node Create(GameCategoryEnum category, std::string_view levelId);

std::string SceneOf(CalmoGameEnum kind);  // that it is played in; "" if there is no row

// The kind that plays a scene, by the name of either; None if there is none. Several may share one: it is the first.
CalmoGameEnum KindOf(std::string_view name);

bool HasHint(CalmoGameEnum);                     // its solution can be looked up
std::optional<Color> TitleColor(CalmoGameEnum);  // over it; nothing: the usual one
void ResetCamera();                              // as every level finds it

}  // namespace LevelTable
#endif
