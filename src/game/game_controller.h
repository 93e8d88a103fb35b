// Level progression: from a category to a running level, to its end, and on to the next one.
#ifndef GAME_GAME_CONTROLLER_H
#define GAME_GAME_CONTROLLER_H

#include "data/game_data.h"
#include "data/local_data.h"
#include "engine/time.h"

class BaseController;

namespace GameController {

// ---- For levels
GameCategoryEnum CurrentGameCategory();  // CalmoGame is the main collection
std::string CurrentCategoryId();         // "CalmoGame"; "" before the first level
std::string CurrentLevelId();            // id in the level list, such as "Jewelry"
int CurrentLevelIndex();                 // number in the level list, from 1; 0 if a newer list lacks the level
bool IsTestGame();                       // a tester plays: finishing a level isn't saved

void GameWillFinishGame();  // call this when the goal is reached; stops the countdown
// The level is won; `picture` is passed on to the completion screen, which ignores it at present.
void FinishGame(std::string picture = "");

// Camera for the picture of a won level. Only the level lists of one-line and poly-sphere show such pictures.
struct PictureCamera {
  Vec position, angles;
  float size = 9;  // half the view's height in world units; in perspective the field of view
  bool isUIRecordCamera = false, isOrthographic = true;
};
void FinishGame(const PictureCamera&, std::string picture = "");

// Reads a JSON file of the package, as text or as a record. The name may contain folders.
using ::LoadLocalDatasSync;

// ---- For screens: the current level, or the last one
const GameData::GameCategory& CurrentCategory();
const GameData::CalmoGameLevel& CurrentCalmoLevel();  // the level's row in the main collection's list
Node CurrentGameObj();                                // root node of the level's scene
Ref<BaseController> CurrentGameController();
bool CurrentLevelIsFinished();      // the level had already been finished before this win
bool IsLost();                      // whether one of the failure screens is open
std::int64_t StartGameTimestamp();  // Unix seconds

// clang-format off
enum class GameWhere {  // how the player got to the level, for analytics
  None, play, replay, next, levelList, playMore, random, watchVideoUnlock, homeIcon, pet, petGuide, newHomePage
};
// clang-format on
inline GameWhere gameFromWhere{};
inline int curLevelAdCount = 0, curLevelTotalAdCount = 0;  // ads watched during this level
inline int curLevelUseHintsCount = 0;
// Number of the level from which the levels until the next ad are counted; 0: no ad was counted yet
inline int LastLevelPlayAds = 0;
inline int BowlingFinishNumber = 0;      // throws so far in the bowling level, which restarts after each throw
inline bool isCheckMutedStatus = false;  // the home screen has checked whether the device is muted

// ---- For screens: navigation. The first three functions cover the change with a transition.
void EnterGame(const GameData::GameCategory&);  // plays the next level, or opens the level list if all are finished
void DoNextGame(bool isSkipLevel = false);
void SkipLevel(bool isTold = false);  // counts as finished; isTold: the next level's events mention the skip
void DoReplayCurrentGame(bool isFailReplay = false);

void ResetGameState();  // leaves the level, and closes all screens except top views
void ResetEnv();        // resets only cameras, light, time scale and physics step
void ResetGame();       // destroys only the level, and stops its sounds
void SetCurrentCategory(const GameData::GameCategory&);
void StartGameCategory(const GameData::GameCategory&);  // switches to the category, and plays its next level
void SelectLevel(const std::string& levelId);           // plays this level of the current category
void EnterLevel(GameCategoryEnum, int level);  // switches to the category, and plays its level of this number (from 1)
void StartNextLevel(GameCategoryEnum);
// Plays this level of the main collection, without hint and countdown
void LoadCalmoGameLevel(const std::string& levelId);
// Replaces the running level by another board of a puzzle. `like` is a level that uses the same puzzle.
void LoadBoard(std::string_view like, int number);
GameData::GameCategory ChooseCategory();  // the category that DoNextGame continues with

void ShowLevelSelectView();
void BackLevelSelectView();                             // opens the level list from the settings screen
void BackLevelListView();                               // opens the testers' level list
void EnterHome(const std::string& fromWhere = "none");  // UseNewHomeView_v3 chooses between two designs
void GoHome();                                          // leaves the level, and opens the home screen
void SetTestGame(bool);

void OnGameCompleted();  // saves that the level is finished, whether won or skipped

inline std::int64_t GetCurrentTimeMillis() { return UnixSeconds(); }  // returns seconds, despite its name

// ---- Screenshots for testers
inline int screenShotIndex = 1;  // number of this level's screenshots; TestScreenShot only increases it
void TestScreenShot();

}  // namespace GameController
#endif
