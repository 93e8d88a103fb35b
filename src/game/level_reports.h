// Analytics events about the current level.
#ifndef GAME_LEVEL_REPORTS_H
#define GAME_LEVEL_REPORTS_H

#include "services/event_logger.h"

namespace LevelReports {

void Report(std::string_view event, EventLogger::Parameters more = {});  // adds the level's number, id and category
void SkipLevel();
void ShowLevelList(std::string_view where);

// ---- Only for GameController

inline bool curLevelIsSkipLevel = false;  // this level's events mention that the previous level was skipped
inline bool curLevelIsReplay = false;

void DoStartGameEvent();  // also resets the level's counters of ads and hints
void DoFinishGameEvent();

}  // namespace LevelReports
#endif
