// Records when the game was installed, and which version ran last.
#ifndef DATA_DATA_MANAGER_H
#define DATA_DATA_MANAGER_H

namespace DataManager {

void Start();                         // records this launch; after an update, all level lists are downloaded again
float GetProgress();                  // 1 once Start has finished, else 0
inline bool isNewInstall = false;     // this is the first launch
inline bool isNewVersionApp = false;  // this is the first launch of this version

int GetInstallDays();  // days since the installation; 0 on the first day
void ClearSaveData();  // deletes the player's progress and the record of the installation

}  // namespace DataManager

#endif
