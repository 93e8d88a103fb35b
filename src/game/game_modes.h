// What the levels of all modes say.
#ifndef GAME_GAME_MODES_H
#define GAME_GAME_MODES_H

#include "engine/store/enum_names.h"
#include "game/game_controller.h"

namespace GameController {

// For a mode that was begun in a category where it can't be played
inline void LogUnsupported(std::string_view mode, GameCategoryEnum category) {
  LogError(std::string(mode) + "关卡不支持" + std::string(NameOf(category)) +
           "玩法 (this mode can't be played in that category)");
}

}  // namespace GameController
#endif
