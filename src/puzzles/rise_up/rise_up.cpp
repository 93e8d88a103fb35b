// A balloon rises through a sky full of obstacles, and pops if an obstacle touches it. The player pushes them aside
// with the shield. The game has its own category, and a short course in the main collection.
#include "game/game_config.h"
#include "game/game_modes.h"
#include "game/game_record_manager.h"
#include "puzzles/rise_up/course.h"
#include "puzzles/rise_up/groups.h"
#include "puzzles/rise_up/shield.h"
#include "services/event_logger.h"
#include "ui/InGameView/in_game_view.h"

namespace RiseUp {
namespace {

constexpr float groundY = -9, levelStartY = 4;
constexpr float boardAbove = 7;  // distance from the bottom of a group up to the board with the group's number
constexpr const char* bgColors[] = {"#6FA4D8", "#63C48F", "#5E7D9D", "#E49F92", "#9981C1"};

Color TintOf(int group) { return bgColors[group % std::ssize(bgColors)]; }

// The balloon's component. On a hit, it hides the balloon, destroys the obstacle, and calls the callback.
struct DefendBallonCollisionController : Component {
  Ref<Collider> skin_ = object.Get<Collider>();
  Callback<> collisionCallback_;

  void SetBallCollisionCallback(Callback<> callback) { collisionCallback_ = std::move(callback); }

  void WhenMet(Ref<Collider> other) override {
    if (other.Name() == shieldName || !skin_->IsEnabled()) return;
    other.Destroy();
    SetWhole(false);
    collisionCallback_();
  }

  void SetWhole(bool isWhole) {
    skin_->SetEnabled(isWhole);
    object.Show(isWhole);
  }
};
COMPONENT(DefendBallonCollisionController);

struct DefendBallonController : BaseController {
  Node root_ = Child("Course"), pieces_ = Child("Pieces"), sights_ = Child("Sights"), nodes_ = Child("Things");
  Node bank_ = Child("Bank");
  Node boom_ = Child("Boom"), flash_ = Child("Flash"), guide_ = Child("Guide");
  Ref<DefendBallonCollisionController> balloon_ = Child("Balloon");
  Ref<CirleDragScript> shield_ = Child(shieldName);
  Ref<InGameView> inGameView_;  // empty in the main collection

  const GameCategoryEnum category_ = GameController::CurrentGameCategory();
  const std::vector<GameData::RiseUpLevel> levels_ = GameData::riseUpLevelList();
  const Groups groups_ = Groups::Load();
  const int currentLevel_ =
      GameData::IndexOf(GameCategoryEnum::RiseUp, FromScene("RiseUp", GameController::CurrentLevelId()));
  bool takesPictures_ = FromScene("takesPictures", false);  // takes a picture of each course instead of playing
  Course course_;
  int levelCount_ = 1;  // number of groups
  Sequence climb_;
  bool isStarted_ = false;
  float movedDistance_ = 0;
  int reviveTimes_ = 0;
  Lasting standstill_;  // pauses the game after a hit

  Sequence Play() override {
    if (takesPictures_) co_return co_await ScreenshotForEveryLevel();
    SetPlayMode();
    if (currentLevel_ == 0) {
      LogError("Unknown balloon course");
      co_await NextFrame;
      co_return GameController::GoHome();
    }
    UpdateLevel(levels_[currentLevel_ - 1]);
    balloon_->SetBallCollisionCallback({this, &DefendBallonController::Pop});
    shield_->Init();
    shield_->SetTouchDownAndTouchUpCallback({this, &DefendBallonController::SetOut}, {});
    ShowGuideView();
  }

  void SetPlayMode() {
    SoundMgr::PlayLevelBGM("rise_up_bgm");
    if (category_ == GameCategoryEnum::CalmoGame) return;
    if (category_ != GameCategoryEnum::RiseUp) return GameController::LogUnsupported("RiseUp", category_);
    inGameView_ = ViewController::GetView<InGameView>("InGameView");
    if (!inGameView_) return;
    inGameView_->ShowTitle(false);
    inGameView_->ShowDefendBallonSlider(true);
    inGameView_->SetSkipLevelBtnCallback([] { GameController::SkipLevel(true); });
    UpdateSlider();
  }

  // ---- The course

  void UpdateLevel(const GameData::RiseUpLevel& level) {
    for (Node piece : root_.Children()) piece.Destroy();
    course_ = {};
    levelCount_ = int(level.levelGroupIdList.size());
    if (category_ == GameCategoryEnum::CalmoGame) levelCount_ = std::min(levelCount_, 1);

    AddPiece("Start", groundY).Child("other/bg").SetColor(TintOf(0));
    for (int i = 0; i < levelCount_; i++) AddGroup(i, level.levelGroupIdList[i]);
    AddPiece("Finish", levelStartY + float(levelCount_ * groupHeight)).Child("other/bg").SetColor(TintOf(levelCount_));
  }

  void AddGroup(int number, const std::string& id) {
    const float foot = levelStartY + float(number * groupHeight);
    const Node group = CreatePiece("Group", foot);
    groups_.Fill(group, id, nodes_);
    Decorate(group, sights_.Child(number % sights_.ChildCount()));
    course_.AddGroup(group);
    Color tint = TintOf(number);
    group.Child("other/bg").SetColor(tint);

    AddPiece("AirBox", foot + boardAbove);
    AddPiece("Board", foot + boardAbove).Child("other/levelNum").Get<Text>()->SetNumber(number + 1);
    const Node clouds = AddPiece("Clouds", foot + groupHeight);
    for (auto [name, alpha] : {std::pair("other/1", tint.a), {"other/2", 0.6f}, {"other/3", 0.5f}})
      clouds.Child(name).SetColor({tint.r, tint.g, tint.b, alpha});
  }

  // Adds the background of a group: distant sights, alternately to the left and to the right, and banks of clouds.
  void Decorate(Node group, Node sights) {
    constexpr float asides[] = {-2.4, 2.6, -5.2, 2.2, -2.8, 5.3, -2.1, 2.9, -4.6, 2.4, -2.7, 4.8};
    constexpr float lowest = 3, apart = 3.1;
    constexpr int banks = 8;
    for (int i = 0; i < std::ssize(asides); i++) {
      const Node sight = group.Child("other").CreateCopy(sights.Child(i % sights.ChildCount()));
      sight.SetPosition(group.ToWorld({asides[i], lowest + apart * float(i)}));
      sight.SetOrder(sights_.Order());
    }
    for (int i = 0; i < banks; i++) {
      const Node bank = group.Child("other").CreateCopy(bank_);
      bank.SetPosition(group.ToWorld({0, (float(i) + 1) * groupHeight / (banks + 1)}));
      bank.SetScale({.x = i % 2 ? 1.f : -1.f});
      bank.Show();
    }
  }

  Node CreatePiece(std::string_view name, float height) {
    const Node piece = root_.CreateCopy(pieces_.Child(name));
    piece.SetPosition({0, height});
    return piece;
  }

  Node AddPiece(std::string_view name, float height) {
    const Node piece = CreatePiece(name, height);
    course_.CreateOtherBlock(piece);
    return piece;
  }

  // ---- The climb

  void ShowGuideView() {
    if (UserData::RiseUpHasShowGuide) return;
    UserData::RiseUpHasShowGuide = true;
    guide_.CreateFrom("LevelGuide");
    guide_.MoveTo({2, 0.21}, 0.8s, Ease::InOutSine).From({-2, 0.21}).ThereAndBack(Looping);
  }

  void SetOut() {
    if (std::exchange(isStarted_, true)) return;
    guide_.Destroy();
    course_.StartMove();
    climb_ = StartDefendBallon();
  }

  Sequence StartDefendBallon() {
    co_await (perTime * levelCount_);
    // If the balloon has popped in this very frame, waits until the player continues
    co_await Until([this] { return balloon_.IsShown(); });
    balloon_->skin_->SetEnabled(false);  // loose blocks still fall, and must not hit the balloon any more
    shield_->Unload();
    course_.FinishGame();
    EventLogger::LogToAll("FinishRiseUp", {{"level", GameController::CurrentLevelIndex()},
                                           {"levelId", GameController::CurrentLevelId()},
                                           {"reviveTimes", reviveTimes_}});
    shield_.FadeTo(0, 0.5s);
    balloon_.MoveTo({.y = -0.4}, 1.2s, Ease::InOutSine);  // into the rainbow
    co_await FinishAfter(0s);
  }

  void EveryPhysicsStep(Seconds step) override {
    if (!climb_.IsRunning()) return;
    movedDistance_ += scrollSpeed * step.count();
    UpdateSlider();
  }

  void UpdateSlider() {
    if (!inGameView_) return;
    const int passed = int(movedDistance_ / groupHeight);
    inGameView_->UpdateDefendBallLeftAndRightTxt(std::to_string(passed + 1), std::to_string(passed + 2));
    inGameView_->UpdateDefendBallonSliderValue(movedDistance_ / groupHeight - float(passed));
  }

  // ---- A hit. The game is paused until the player has chosen.

  void Pop() {
    standstill_ = PauseGame();
    PlaySound("balloon_pop");
    ShowPop(true);
    boom_.ScaleTo(1.5, 0.6s, Ease::OutCirc).From(0.5f).InRealTime();
    flash_.FadeTo(0, 0.3s).From(1.f).InRealTime();
    ViewController::ShowView(GameConfig::UI::DEFEND_BALLON_FAILED_VIEW, true,
                             {{this, &DefendBallonController::Continue}, {this, &DefendBallonController::GameFailed}});
  }

  void ShowPop(bool isShown) {
    boom_.Show(isShown);
    flash_.Show(isShown);
  }

  void Continue() {
    course_.ReviveGame();
    balloon_->SetWhole(true);
    ShowPop(false);
    standstill_.Stop();
    reviveTimes_++;
  }

  void GameFailed() {
    ShowPop(false);
    standstill_.Stop();
    climb_.Stop();
    course_.GameFailed(10);
    shield_->Unload();
    if (inGameView_) ViewController::CloseView(inGameView_);
    ViewController::ShowView("GameFailedView");
  }

  // A tool for developers: takes a picture of each course.
  Sequence ScreenshotForEveryLevel() {
    co_await 0.5s;
    for (const GameData::RiseUpLevel& level : levels_) {
      UpdateLevel(level);
      co_await 1.5s;
      GameRecordManager::RecordLevel("RiseUp_" + level.levelId, {0, 1.04, -10}, {}, 85, false);
      co_await AtEndOfFrame;
    }
  }
};
COMPONENT(DefendBallonController);

}  // namespace
}  // namespace RiseUp
