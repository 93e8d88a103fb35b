// A log message that the levels of all puzzle modes use.
#ifndef GAME_GAME_MODES_H
#define GAME_GAME_MODES_H

#include "engine/store/enum_names.h"
#include "game/game_controller.h"

namespace GameController {

// Logs that a puzzle mode was started in a category that it doesn't support.
inline void LogUnsupported(std::string_view mode, GameCategoryEnum category) {
  LogError(std::string(mode) + "关卡不支持" + std::string(NameOf(category)) +
           "玩法 (this mode can't be played in that category)");
}

}  // namespace GameController
#endif
