/*
 * Steers the game from code: it begins levels, opens screens, restarts the game and tells how the
 * current level stands. Whatever is called first among the functions that start something runs
 * Install(), which sets up a new player with a temporary data folder, once per process. The
 * functions that act on or ask about the current level don't do this, so they need an earlier
 * start. Levels are begun through GameController, so that winning, losing and replaying work as in
 * the game.
 */
#include "play/game.h"

#include <charconv>
#include <filesystem>

#include "data/pet_data.h"
#include "data/server_config.h"
#include "engine/assets/package.h"
#include "engine/run/posted.h"
#include "engine/store/files.h"
#include "foundation/engine_main_thread_dispatcher.h"
#include "foundation/res_manager.h"
#include "game/ads_play_controller.h"
#include "game/level.h"
#include "game/level_table.h"
#include "game/start.h"
#include "game/start_gate.h"
#include "game/start_setup.h"
#include "services/launch_control.h"

namespace play {

namespace {

// Shared by all callbacks made from words, so it tells how many calls there were, not which
// callback was called.
int calls = 0;

std::any ToValue(const std::string& word) {
  int number = 0;
  if (word == "callback") return Callback<>([] { calls++; });
  if (word == "answer") return Callback<bool>([](bool) { calls++; });
  auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
  // Only a word that is a number to its last letter becomes one: "12" is a number, "12a" stays
  // text.
  return error == std::errc() && end == word.data() + word.size() ? std::any(number) : std::any(word);
}

struct NewPlayer {
  std::string folder = std::filesystem::temp_directory_path() / "calmo-XXXXXX";
  NewPlayer() {
    // mkdtemp replaces the X's in the string itself, so "folder" is the real name when the
    // destructor removes it. The data folder must be set before the steps below, which may already
    // read or save data.
    if (mkdtemp(folder.data())) engine::UseDataFolder(folder);
    Global::LoadLocalConfig = true;
    GameLauncher::ClassifyScreen();
    SoundMgr::Init();
    AdsPlayController::Init(AdsPlayController::Panel(), nullptr);
    ConfigManager::Instance()->FetchAndFillOnlineData();
    UserData::SetHasDeletedOldPet();  // as at the game's first start; without this, a "restart" would remove the pets
  }
  ~NewPlayer() {
    // Work still running could write to the folder, so it has to end before the folder is removed.
    FinishBackgroundWork();
    EngineSetting::Reopen();  // nothing is written to the folder after this
    std::filesystem::remove_all(folder);
  }
};

// The static object is made on the first call only and lasts until the process ends, which is when
// its folder is removed.
void Install() { static const NewPlayer player; }

bool Enter(std::string_view category, const std::string& levelId) {
  auto found = std::ranges::find(GameData::categoryList(), category, &GameData::GameCategory::categoryId);
  if (found == GameData::categoryList().end())
    return LogError("Unknown category \"" + std::string(category) + "\""), false;
  // The category has to be chosen before the level, as SelectLevel() is given only the level's id.
  GameController::SetCurrentCategory(*found);
  UserData::SetCurrentBeginCategory(category);
  GameController::gameFromWhere = GameController::GameWhere::levelList;
  GameController::SelectLevel(levelId);
  return bool(GameController::CurrentGameObj());
}

// A level that isn't in the main collection yet is appended to the list for this play, so that it begins and ends like
// any other.
bool EnterMainCollection(const std::string& level) {
  if (!std::ranges::count(Levels(), level)) {
    LogWarning(level + " isn't in the game yet: add it to content/tables/CalmoGame_Level.json");
    // Changes a loaded copy of the table and binds the result as the game's list; the file itself
    // stays as it is.
    Json list = ResManager::Load<Json>("CalmoGame_Level.json");
    list["Levels"].Add(Json::Object())["levelId"] = level;
    GameData::BindCalmoGameData(list.ToText());
  }
  return Enter("CalmoGame", level);
}

}  // namespace

// Accepts the name of a level's scene, of a level not yet in the table, or of a plain scene. The
// table is asked first; otherwise the scene is created to see whether it has a controller. Without
// one it simply stays on the screen.
bool Start(const std::string& name) {
  Install();
  if (std::string kind = LevelOfScene(name); !kind.empty()) return EnterMainCollection(kind);
  Node scene = Scene().CreateFrom(name);
  if (scene && !inside::IsInPackage(name + ".json"))
    LogWarning(name + ".json is missing: the nodes of " + name + ".svg have no components");
  if (!scene.Get<BaseController>()) return bool(scene);
  scene.Destroy();  // a scene with rules is a level, and must be started as one
  return EnterMainCollection(name);
}

bool StartInCategory(const std::string& category, const std::string& levelId) {
  Install();
  return Enter(category, levelId);
}

void RestartLevel() { GameController::DoReplayCurrentGame(); }

// Takes the level off the saved list of won ones, so that IsWon() tells about the next play and
// not an earlier one.
void ForgetWin() {
  const std::string category = GameController::CurrentCategoryId();
  std::vector<std::string> won = UserData::GetCategoryLevelFinishedList(category);
  std::erase(won, GameController::CurrentLevelId());
  UserData::SetCategoryLevelFinishedList(category, won);
}

bool Open(const std::string& screen, const std::vector<std::string>& words) {
  Install();
  // Places without a word get an empty value; words after the sixth are ignored.
  auto value = [&](size_t place) { return place < words.size() ? ToValue(words[place]) : std::any(); };
  return bool(ViewController::ShowView(screen, false, {value(0), value(1), value(2), value(3), value(4), value(5)}));
}

// Takes down what a launch has built, without saving or reloading anything. The singletons are
// destroyed so that the next use makes new ones, and the values that outlive them are set back by
// hand.
void Kill() {
  GameController::ResetGameState();
  for (const char* screen : {"BannerView", "DebugPanel", "AdForm"})
    ViewController::CloseTopView(ViewController::FindTopView(screen));
  GameLauncher::Instance().Destroy();
  SDKManager::Instance().Destroy();
  QZVEngineLaunch::QZVAppLaunchControl::Instance().Destroy();
  EngineMainThreadDispatcher::Instance()->DelayLaunch = false;
  GameSetup::ResetSetup();
  AdsPlayController::Init(nullptr, nullptr);
}

void RestartGame() {
  Install();
  Kill();
  // Work of the old launch must end before the store is opened again, or it could reach into the
  // new one.
  FinishBackgroundWork();
  EngineSetting::Reopen();
  // The pets are also held in memory; emptied here, they can't pass from one launch to the next
  // unsaved.
  GameData::UserPetInfo() = {};
  // Asking for the destroyed singleton creates it, and with it the new launch begins.
  GameLauncher::Instance();
}

bool IsStarted() { return ViewController::FindTopView("BannerView") && !ViewController::FindTopView("SplashView"); }

void LetTimePass(std::chrono::seconds time) {
  // The clock jumps ahead and then runs on with the game's own time: 10 s after a jump of an hour,
  // it shows an hour and 10 s more than at the call.
  SetWallClock([then = UnixMilliseconds() + time / 1ms, since = TimeSinceStart()] {
    return then + std::llround((TimeSinceStart() - since) / 1ms);
  });
}

std::string RunningLevel() {
  // The level's object may still exist behind the completion screen, so that screen counts as the
  // end of the level.
  bool isRunning = GameController::CurrentGameObj() && !ViewController::FindView("PetGameCompletedView");
  return isRunning ? GameController::CurrentLevelId() : "";
}

std::vector<std::string> Levels() {
  Install();
  return GameData::LevelIds(GameCategoryEnum::CalmoGame);
}

std::string LevelOfScene(const std::string& name) { return LevelTable::LevelOfScene(name); }
std::string SceneOf(const std::string& level) { return LevelTable::SceneOf(level); }
bool HasHint(const std::string& level) { return LevelTable::HasHint(level); }

bool IsWon() {
  return UserData::GetCategoryLevelFinished(GameController::CurrentCategoryId(), GameController::CurrentLevelId());
}

bool IsOver() { return IsWon() || GameController::IsLost(); }

std::string StraySound() {
  using enum SoundMgr::LoopState;
  SoundMgr::LoopState state = SoundMgr::StateOfLoop();
  bool isOver = ViewController::FindView("PetGameCompletedView") || GameController::IsLost();
  // An orphaned loop is wrong at any time, a held one only when the level is over, since during
  // play something may rightly be holding it.
  bool isStray = state == Orphaned || (state == Held && isOver);
  return isStray ? std::string(SoundMgr::LoopSoundPlayer().CurrentClip().Name()) : "";
}

int TimesCalled() { return calls; }

}  // namespace play
