// Reports to ourselves and to others of the level that is played.
#ifndef GAME_LEVEL_REPORTS_H
#define GAME_LEVEL_REPORTS_H

#include "services/event_logger.h"

namespace LevelReports {

void Report(std::string_view event, EventLogger::Parameters more = {});  // which level it is goes with it
void SkipLevel();
void ShowLevelList(std::string_view where);

// ---- Within the game flow only

inline bool curLevelIsSkipLevel = false;  // the level before was skipped
inline bool curLevelIsReplay = false;

void DoStartGameEvent();  // also begins to count what happens in the level
void DoFinishGameEvent();

}  // namespace LevelReports
#endif
