#include "game/game_controller.h"

#include "data/sr_options.h"
#include "engine/assets/scene.h"
#include "engine/body.h"
#include "engine/messages.h"
#include "engine/random.h"
#include "game/ads_play_controller.h"
#include "game/camera_helper.h"
#include "game/game_record_manager.h"
#include "game/level.h"
#include "game/level_overlay.h"
#include "game/level_reports.h"
#include "game/level_table.h"
#include "game/ui_extension.h"

namespace GameController {

namespace {

// The current level, or the last one
struct Played {
  GameData::GameCategory category;
  std::string levelId;  // stored instead of an index, since the level list may be replaced
  std::int64_t startedAt = 0;
  Node scene;
  bool isTest = false;
  bool isDecided = true;  // won, skipped or left: any later end is ignored
  bool wasFinished = false;
  Awaitable delayedFinish;  // gives testers a second for a screenshot before the completion screen opens
  Lasting standstill;       // keeps a skipped level paused, so that it can't end by itself before the next one starts
} played;

constexpr auto failureScreens = {"GameFailedView", "TapAwayFailedView", "DefendBallonFailedView"};

const GameData::GameCategory* CategoryNamed(std::string_view id) {
  auto found = std::ranges::find(GameData::categoryList(), id, &GameData::GameCategory::categoryId);
  return found == GameData::categoryList().end() ? nullptr : &*found;
}

// ---- Starting a level

void Begin(Node scene) {
  played.scene = scene;
  played.isDecided = false;
  if (Ref<BaseController> level = CurrentGameController()) level->Init();
}

// Makes this the current level, and reports its start. If the category has no such level, opens the home screen and
// returns false.
bool MakeCurrent(const std::string& levelId) {
  if (GameData::IndexOf(CurrentGameCategory(), levelId) == 0) {
    LogError("Unknown level \"" + levelId + "\" in " + CurrentCategoryId());
    GoHome();
    return false;
  }
  if (played.scene || LevelOverlay::Find()) ResetGameState();  // only one level and one overlay at a time
  played.levelId = levelId;
  UserData::SetCurrentCategoryLevelId(CurrentCategoryId(), CurrentLevelId());
  played.startedAt = GetCurrentTimeMillis();
  LevelReports::DoStartGameEvent();
  return true;
}

void SwitchTo(GameCategoryEnum kind) {
  if (CurrentGameCategory() == kind) return;
  const GameData::GameCategory* listed = CategoryNamed(NameOf(kind));
  played.category = listed ? *listed : GameData::GameCategory();
  played.category.categoryId = NameOf(kind);
  played.category.gameCategoryEnumName = kind;
}

void ColorTitle(std::optional<Color> color) {
  Ref<LevelOverlay> overlay = LevelOverlay::Find();
  if (color && overlay) overlay->SetTitleColor(*color);
}

void OfferHintAndCountDown() {
  Ref<LevelOverlay> overlay = LevelOverlay::Find();
  if (!overlay) return;
  auto showHint = [] { ViewController::ShowView("HintView"); };
  if (LevelTable::HasHint(played.levelId))
    overlay->ShowHintBtnWithCategoryAndLevelId(played.category, played.levelId, showHint, false);
  if (CurrentCalmoLevel().levelTime <= 0s || !Global::RemoteConfig().OpenCalmoCountdownFeature) return;
  overlay->StartCalmoCountdownAction();
  overlay->ShowCalmoCountdownUI(true);
}

// ---- Between levels

PictureCamera AsThePlayerSeesIt() {
  Ref<Camera> main = MainCamera();
  bool isFlat = main->FieldOfView() == 0;
  return {.position = main.Position(),
          .angles = main.Angles(),
          .size = isFlat ? main->Size() : main->FieldOfView(),
          .isOrthographic = isFlat};
}

// Saves a picture of the level when it is first won, for level lists that show finished levels.
void KeepPicture(std::optional<PictureCamera> camera) {
  const std::string name = CurrentCategoryId() + "_" + CurrentLevelId();
  const bool isShown = LevelTable::CategorySettings(CurrentGameCategory()).gallery == LevelTable::Gallery::Records;
  if (!isShown || GameRecordManager::CheckTxtIsExists(name)) return;
  PictureCamera from = camera.value_or(AsThePlayerSeesIt());
  GameRecordManager::RecordBefore(name, from.position, from.angles, from.size, from.isUIRecordCamera,
                                  from.isOrthographic);
}

void RecordImageAndToCompleteView(const std::string& picture, std::optional<PictureCamera> camera) {
  AdsPlayController::HideBanner();
  KeepPicture(camera);
  ViewController::ShowView("PetGameCompletedView", true, {picture});
  // ShowView only hides the top screen. If that is a guide, the overlay behind it must be hidden here.
  if (Ref<LevelOverlay> overlay = LevelOverlay::Find()) overlay->Hide("PetGameCompletedView");
  Send("Level_Won");
}

// Owns coroutines and the callbacks of the transition, which must outlive the level.
struct Navigation : Component {
  Sequence Forget() {
    co_await NextFrame;  // waits until the old scene is destroyed
    engine::inside::ForgetScenes();
  }

  void GoTo(GameData::GameCategory category) {
    ResetGameState();
    SetCurrentCategory(category);
    UserData::SetCurrentBeginCategory(category.categoryId);
    GameCategoryEnum kind = category.gameCategoryEnumName;
    if (UserData::IsCategoryAllFinished(kind)) ShowLevelSelectView();
    else StartNextLevel(kind);
  }

  Sequence DelayFinish(std::string picture, std::optional<PictureCamera> camera) {
    co_await 1s;
    RecordImageAndToCompleteView(picture, camera);
  }

  void GoOn(bool isSkipLevel) {
    ResetGameState();
    BowlingFinishNumber = 0;
    gameFromWhere = GameWhere::next;
    LevelReports::curLevelIsSkipLevel = isSkipLevel;
    StartGameCategory(ChooseCategory());
  }
};
COMPONENT(Navigation);

Navigation* TheNavigation() {
  static const Ref<Navigation> navigation = Scene().Create("GameController").Add<Navigation>();
  return navigation.operator->();
}

// ---- Ending a level

// Only the first end of a level counts. While a failure screen is open, the level can't be won.
void Finish(std::string picture, std::optional<PictureCamera> camera) {
  if (played.isDecided) return;
  GameWillFinishGame();
  if (IsLost()) return;
  OnGameCompleted();
  if (!Global::OpenScreenShot()) return RecordImageAndToCompleteView(picture, camera);
  TestScreenShot();
  played.delayedFinish = TheNavigation()->DelayFinish(picture, camera);
}

}  // namespace

// ---- The current level

GameCategoryEnum CurrentGameCategory() { return played.category.gameCategoryEnumName; }
std::string CurrentCategoryId() { return played.category.categoryId; }
std::string CurrentLevelId() { return played.levelId; }
int CurrentLevelIndex() { return GameData::IndexOf(CurrentGameCategory(), played.levelId); }
bool IsTestGame() { return played.isTest; }
const GameData::GameCategory& CurrentCategory() { return played.category; }
const GameData::CalmoGameLevel& CurrentCalmoLevel() {
  static const GameData::CalmoGameLevel none;
  auto found = GameData::CalmoGameLevelsById().find(played.levelId);
  return found == GameData::CalmoGameLevelsById().end() ? none : found->second;
}
Node CurrentGameObj() { return played.scene; }
Ref<BaseController> CurrentGameController() { return played.scene.Get<BaseController>(); }
bool CurrentLevelIsFinished() { return played.wasFinished; }
std::int64_t StartGameTimestamp() { return played.startedAt; }
bool IsLost() {
  return std::ranges::any_of(failureScreens, [](auto name) { return bool(ViewController::FindView(name)); });
}

void SetTestGame(bool isTest) { played.isTest = isTest; }
void SetCurrentCategory(const GameData::GameCategory& category) { played.category = category; }

// ---- Navigation

void EnterGame(const GameData::GameCategory& category) {
  Navigation* navigation = TheNavigation();
  QZCommon::UIExtension::TransitionsBlack({navigation, [navigation, category] { navigation->GoTo(category); }});
}

void StartGameCategory(const GameData::GameCategory& category) {
  SetCurrentCategory(category);
  StartNextLevel(category.gameCategoryEnumName);
}

void SelectLevel(const std::string& levelId) {
  const GameCategoryEnum category = CurrentGameCategory();
  if (category == GameCategoryEnum::CalmoGame) {
    LoadCalmoGameLevel(levelId);
    UserData::SetLastLevelIndex(CurrentLevelIndex());
    return OfferHintAndCountDown();
  }
  if (!MakeCurrent(levelId)) return;
  const LevelTable::Mode mode = LevelTable::CategorySettings(category);
  if (!mode.hasOwnOverlay) ViewController::ShowView("InGameView");
  ColorTitle(LevelTable::TitleColor(category));
  if (!mode.hasOwnMusic) SoundMgr::PlayBGM();
  Begin(LevelTable::Create(category, played.levelId));
  if (!played.scene && mode.hasOwnOverlay) GoHome();  // without a scene, there is no button to leave the level
}

void EnterLevel(GameCategoryEnum category, int level) {
  SwitchTo(category);
  const std::vector<std::string> ids = GameData::LevelIds(category);
  SelectLevel(1 <= level && level <= std::ssize(ids) ? ids[level - 1] : "");
}

void StartNextLevel(GameCategoryEnum category) { EnterLevel(category, UserData::GetCategoryNextLevel(category)); }

void LoadCalmoGameLevel(const std::string& levelId) {
  SwitchTo(GameCategoryEnum::CalmoGame);
  if (!MakeCurrent(levelId)) return;
  if (Ref<LevelOverlay> overlay = ViewController::ShowView("InGameView").Get<LevelOverlay>()) {
    overlay->ShowTitle(false);
    overlay->ShowSkipLevelBtn(true, true);
    overlay->SetSkipLevelBtnCallback([] { SkipLevel(); });
  }
  ColorTitle(LevelTable::TitleColor(played.levelId));
  SoundMgr::PlayBGM();  // the previous level may have had its own music
  Begin(LevelTable::Create(played.levelId));
}

void LoadBoard(std::string_view like, int number) {
  ResetGame();
  ColorTitle(LevelTable::TitleColor(like));
  Begin(LevelTable::Create(like, number));
}

void DoNextGame(bool isSkipLevel) {
  if (played.isTest) return BackLevelListView();
  Navigation* navigation = TheNavigation();
  QZCommon::UIExtension::TransitionsBlack({navigation, [navigation, isSkipLevel] { navigation->GoOn(isSkipLevel); }});
}

void SkipLevel(bool isTold) {
  if (played.isDecided) return;
  played.standstill = PauseGame();
  LevelReports::SkipLevel();
  OnGameCompleted();
  DoNextGame(isTold);
}

void DoReplayCurrentGame(bool isFailReplay) {
  ResetGameState();
  LevelReports::curLevelIsReplay = isFailReplay;
  gameFromWhere = GameWhere::replay;
  SelectLevel(played.levelId);
}

// Continues with the category that the player started, until all its levels are finished. After that, picks random
// unfinished categories, each once before any is repeated. If none is left, picks any category.
GameData::GameCategory ChooseCategory() {
  const auto& all = GameData::categoryList();
  const GameData::GameCategory* begin = CategoryNamed(UserData::GetCurrentBeginCategory());
  if (!begin) begin = &played.category;
  if (!UserData::IsCategoryAllFinished(begin->gameCategoryEnumName)) return *begin;
  if (const GameData::GameCategory* chosen = CategoryNamed(UserData::GetCurrentRandomCategory())) return *chosen;

  auto pick = [&](auto isFit) -> const GameData::GameCategory* {
    std::vector<const GameData::GameCategory*> fitting;
    for (const GameData::GameCategory& category : all)
      if (isFit(category.gameCategoryEnumName)) fitting.push_back(&category);
    return fitting.empty() ? nullptr : fitting[Random::Int(0, int(fitting.size()))];
  };
  const GameData::GameCategory* picked = pick([&](GameCategoryEnum category) {
    return category != begin->gameCategoryEnumName && !UserData::IsCategoryAllFinished(category) &&
           !UserData::IsRandomChosen(category);
  });
  if (!picked) {
    for (const GameData::GameCategory& category : all) UserData::SetRandomChosen(category.gameCategoryEnumName, 0);
    picked = pick([](GameCategoryEnum category) { return !GameData::LevelIds(category).empty(); });
  }
  if (!picked) return *begin;
  UserData::SetRandomChosen(picked->gameCategoryEnumName, 1);
  UserData::SetCurrentRandomCategory(picked->categoryId);
  return *picked;
}

void ResetGameState() {
  screenShotIndex = 0;
  LevelReports::curLevelIsSkipLevel = LevelReports::curLevelIsReplay = SROptions::IsPalyLastLevel = false;
  ResetEnv();
  ResetGame();
  CameraHelper::CloseUIRecordCamera();
  ViewController::CloseAllView();
}

void ResetEnv() { LevelTable::ResetCamera(); }

void ResetGame() {
  // Ignores a win from now on: destroying the level drops the object that the player holds, which could win the level.
  played.isDecided = true;
  if (Ref<BaseController> level = CurrentGameController()) level->Release();
  if (played.scene) played.scene.Destroy();
  GameRecordManager::Release();
  ResetIgnoredCollisions();
  played.delayedFinish.Stop();
  played.standstill.Stop();
  SoundMgr::StopSound();
  Run(TheNavigation()->Forget());
}

// ---- Back to the level lists

void ShowLevelSelectView() {
  ViewController::ShowView("LevelSelectView", false, {GameData::LevelIds(CurrentGameCategory()).size()});
}

void BackLevelSelectView() {
  BowlingFinishNumber = 0;
  if (played.isTest) return EnterHome();
  ShowLevelSelectView();
  LevelReports::ShowLevelList("clickSetting");
}

void BackLevelListView() {
  ResetGameState();
  if (ResManager::IsExist("LevelListView")) ViewController::ShowView("LevelListView");
  else ShowLevelSelectView();  // not every build has the testers' list
}

void EnterHome(const std::string& fromWhere) {
  enum Tab { Play, Calmo };
  bool isCalmo = CurrentGameCategory() == GameCategoryEnum::CalmoGame || CurrentCategoryId().empty();
  BowlingFinishNumber = 0;
  if (Global::RemoteConfig().UseNewHomeView_v3)
    ViewController::ShowView("HomeView_v2", false, {int(isCalmo ? Calmo : Play), fromWhere});
  else ViewController::ShowView("HomeView");
}

void GoHome() {
  ResetGameState();
  EnterHome();
}

// ---- The end of a level

void GameWillFinishGame() {
  ViewController::CloseView("TimeUpView");  // its button "GiveUp" would lose a level that is already won
  if (Ref<LevelOverlay> overlay = LevelOverlay::Find()) overlay->EndCalmoCountdown();
}

void FinishGame(std::string picture) { Finish(std::move(picture), std::nullopt); }
void FinishGame(const PictureCamera& camera, std::string picture) { Finish(std::move(picture), camera); }

// The order matters: each step reads what the previous ones have saved.
void OnGameCompleted() {
  if (std::exchange(played.isDecided, true) || played.isTest || played.category.categoryId.empty()) return;
  const std::string category = CurrentCategoryId(), level = CurrentLevelId();
  played.wasFinished = UserData::GetCategoryLevelFinished(category, level);
  if (UserData::GetCurrentRandomCategory() == category) UserData::SetCurrentRandomCategory("");
  LevelReports::DoFinishGameEvent();
  UserData::SetCategoryLastLevel(category, CurrentLevelIndex());
  if (!UserData::GetLevelUnlockCategoryLevelId(category, level))
    UserData::SetLevelUnlockCategoryLevelId(category, level);
  if (!played.wasFinished) {
    UserData::SetCategoryLevelFinished(category, level);
    UserData::SetCategoryLevel(category, UserData::GetCategoryLevel(category) + 1);
  }
  if (CurrentGameCategory() != GameCategoryEnum::CalmoGame) return;
  const int reached = CurrentLevelIndex();
  for (const GameData::GameCategory& other : GameData::categoryList())
    if (other.unLockLevel <= reached && !UserData::GetGameCategoryUnlock(other.categoryId))
      UserData::SetGameCategoryUnlock(other.categoryId);
}

// ---- Screenshots for testers

void TestScreenShot() {
  if (!played.levelId.empty() && Global::OpenScreenShot()) screenShotIndex++;
}

}  // namespace GameController
