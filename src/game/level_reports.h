// Reports to ourselves and to others when a level is started, finished or skipped. Within the game flow only.
#ifndef GAME_LEVEL_REPORTS_H
#define GAME_LEVEL_REPORTS_H

namespace LevelReports {

inline bool curLevelIsSkipLevel = false;  // the level before was skipped
inline bool curLevelIsReplay = false;

void DoStartGameEvent();  // also begins to count what happens in the level
void DoFinishGameEvent();
void SkipLevel();
void ShowLevelList();

}  // namespace LevelReports
#endif
