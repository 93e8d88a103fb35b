// When the game was installed, and which version ran last.
#ifndef DATA_DATA_MANAGER_H
#define DATA_DATA_MANAGER_H

namespace DataManager {

void Start();                         // notes this start; after an update all lists are fetched anew
float GetProgress();                  // 1 when that is done
inline bool isNewInstall = false;     // this is the first start
inline bool isNewVersionApp = false;  // the first one of this version

int GetInstallDays();  // 0 on the first day
void ClearSaveData();  // the game is as new

}  // namespace DataManager

#endif
