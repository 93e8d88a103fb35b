// The road of the player: from a category to a running level, to its end, and on to the next one.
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
std::string CurrentLevelId();            // in the main collection the name of its kind
int CurrentLevelIndex();                 // from 1. 0: a newer list lacks it
bool IsTestGame();                       // a tester plays: nothing is kept

void GameWillFinishGame();                  // the goal is reached: the countdown stops
void FinishGame(std::string picture = "");  // won. The completion screen shows that picture, or the level's usual one

// From where the picture is taken that the list of levels shows. Only one-line and poly-sphere keep one.
struct PictureCamera {
  Vec position, angles;
  float size = 9;  // or its field of view
  bool isUIRecordCamera = false, isOrthographic = true;
};
void FinishGame(const PictureCamera&, std::string picture = "");

// A JSON file of the package, as text or as a record. The name may begin with folders.
using ::LoadLocalDatasSync;

// ---- For screens: what is played, or was played last
const GameData::GameCategory& CurrentCategory();
const GameData::CalmoGameLevel& CurrentCalmoLevel();  // its entry in the main collection
Node CurrentGameObj();                                // the running level's scene
Ref<BaseController> CurrentGameController();
bool CurrentLevelIsFinished();      // it had been won before it was won now
bool IsLost();                      // a screen says so
std::int64_t StartGameTimestamp();  // Unix seconds

// clang-format off
enum class GameWhere {                   // from where a level was entered, for the reports
  None, play, replay, next, levelList, playMore, random, watchVideoUnlock, homeIcon, pet, petGuide, newHomePage
};
// clang-format on
inline GameWhere gameFromWhere{};
inline int curLevelAdCount = 0, curLevelTotalAdCount = 0;  // watched to their end in this level
inline int curLevelUseHintsCount = 0;
inline int LastLevelPlayAds = 0;         // the level after which the completion screen has shown its last ad
inline int BowlingFinishNumber = 0;      // throws, until the player goes home
inline bool isCheckMutedStatus = false;  // the home screen has looked whether the device is muted

// ---- For screens: where to go. Only the first three do so behind a black transition, and leave the old level first.
void EnterGame(const GameData::GameCategory&);  // its next level, or the list when all are finished
void DoNextGame(bool isSkipLevel = false);
void SkipLevel(bool isTold = false);  // counts as finished; the reports of the next one may tell of it
void DoReplayCurrentGame(bool isFailReplay = false);

void ResetGameState();  // leaves the level, and closes all screens but the top ones
void ResetEnv();        // of that only the cameras, the light and the clock,
void ResetGame();       // or only the level itself, and all that it has begun
void SetCurrentCategory(const GameData::GameCategory&);
void StartGameCategory(const GameData::GameCategory&);  // makes it the current one, and plays its next level
void SelectLevel(const std::string& levelId);           // of the current category
void EnterLevel(GameCategoryEnum, int level);           // of that one, which becomes the current one
void StartNextLevel(GameCategoryEnum);
void LoadCalmoGameLevel(const std::string& levelId);  // of the main collection, without its hint and its countdown
void LoadBoard(std::string_view like, int number);  // another board of that level's puzzle, in place of what is played
GameData::GameCategory ChooseCategory();            // that "next" goes on with

void ShowLevelSelectView();
void BackLevelSelectView();                             // from the settings
void BackLevelListView();                               // of testers
void EnterHome(const std::string& fromWhere = "none");  // the present one, or the first if a switch says so
void GoHome();                                          // out of the level
void SetTestGame(bool);

void OnGameCompleted();  // the level counts as finished, however that came

inline std::int64_t GetCurrentTimeMillis() { return UnixSeconds(); }  // seconds, whatever its name says

// ---- Pictures for those who make the game
inline int screenShotIndex = 1;  // of this level
void TestScreenShot();

}  // namespace GameController
#endif
