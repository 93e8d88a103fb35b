// A balloon rises through a sky full of grumpy things. Push them aside with the shield: one touch, and it pops. But a
// bubble around it takes the first hit, and comes back after a while. A category of its own, and one short climb in the
// main collection.
#include "foundation/singleton.h"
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
constexpr float boardAbove = 7;  // the foot of its group
constexpr float inSight = 20;    // from the balloon
constexpr const char* bgColors[] = {"#6FA4D8", "#63C48F", "#5E7D9D", "#E49F92", "#9981C1"};

// Where the last balloon has popped. Whoever tries that course again sets out from there, and has a bubble more often.
struct LastTry : Singleton<LastTry> {
  std::string levelId;
  int group = 0;
  bool isPastHalf = false;  // of that group
  int pops = 0;
  int PopsIn(const std::string& id) const { return id == levelId ? pops : 0; }
};

Color TintOf(int group) { return bgColors[group % std::ssize(bgColors)]; }

// On the balloon
struct DefendBallonCollisionController : Component {
  Ref<Collider> skin_ = object.Get<Collider>();
  Callback<> collisionCallback_;

  void SetBallCollisionCallback(Callback<> callback) { collisionCallback_ = std::move(callback); }

  void WhenMet(Ref<Collider> other) override {
    if (other.Name() == shieldName || !skin_->IsEnabled()) return;
    other.Destroy();
    collisionCallback_();
  }

  void SetWhole(bool isWhole) {
    skin_->SetEnabled(isWhole);
    object.Show(isWhole);
  }
};
COMPONENT(DefendBallonCollisionController);

struct DefendBallonController : BaseController {
  Node root_ = Child("Course"), pieces_ = Child("Pieces"), sights_ = Child("Sights"), things_ = Child("Things");
  Node bank_ = Child("Bank");
  Node bubble_ = Child("Bubble"), boom_ = Child("Boom"), flash_ = Child("Flash"), guide_ = Child("Guide");
  Ref<DefendBallonCollisionController> balloon_ = Child("Balloon");
  Ref<CirleDragScript> shield_ = Child(shieldName);
  Ref<Particles> hearts_ = Child("Hearts");
  Ref<InGameView> inGameView_;  // only in the category
  const Ref<LastTry> lastTry_ = LastTry::Instance();

  const GameCategoryEnum category_ = GameController::CurrentGameCategory();
  const std::vector<GameData::RiseUpLevel> levels_ = GameData::riseUpLevelList();
  const Groups groups_ = Groups::Load();
  int currentLevel_ = FromScene("currentLevel", 1);
  bool takesPictures_ = FromScene("takesPictures", false);  // of all courses, and nobody plays
  Course course_;
  int levelCount_ = 1;   // of groups
  int firstGroup_ = 0;   // those before it were passed in an earlier try
  float headStart_ = 0;  // so was that much of the only group
  Sequence climb_;
  bool isStarted_ = false;
  float movedDistance_ = 0;
  Seconds afraidUntil_{};
  std::vector<Node> stages_;
  int reviveTimes_ = 0;
  Tween bursting_;      // of the bubble
  Lasting standstill_;  // after a hit

  Sequence Play() override {
    if (takesPictures_) co_return co_await ScreenshotForEveryLevel();
    SetPlayMode();
    if (currentLevel_ < 1 || currentLevel_ > std::ssize(levels_)) {
      LogError("There is no course " + std::to_string(currentLevel_) + " of the balloon");
      co_await NextFrame;
      co_return GameController::GoHome();
    }
    UpdateLevel(levels_[currentLevel_ - 1]);
    movedDistance_ = float(firstGroup_ * groupHeight) + headStart_;
    ShowStages();
    UpdateSlider();
    balloon_->SetBallCollisionCallback({this, [this] { bubble_.IsShown() ? BurstBubble() : Pop(); }});
    shield_->Init();
    shield_->SetTouchDownAndTouchUpCallback({this, &DefendBallonController::SetOut}, {});
    ShowGuideView();
  }

  void SetPlayMode() {
    SoundMgr::PlayLevelBGM("rise_up_bgm");
    const bool triesAgain = GameController::gameFromWhere == GameController::GameWhere::replay &&
                            lastTry_->PopsIn(GameController::CurrentLevelId()) > 0;
    if (category_ == GameCategoryEnum::CalmoGame) {
      if (triesAgain && lastTry_->isPastHalf) headStart_ = groupHeight / 2.f;
      return;
    }
    if (category_ != GameCategoryEnum::RiseUp) return GameController::LogUnsupported("RiseUp", category_);
    currentLevel_ = std::min(std::max(GameController::CurrentLevelIndex(), 1), int(levels_.size()));
    inGameView_ = ViewController::GetView<InGameView>("InGameView");
    if (!inGameView_) return;
    inGameView_->ShowTitle(false);
    inGameView_->ShowDefendBallonSlider(true);
    inGameView_->ShowControls("ClimbStages");
    inGameView_->SetSkipLevelBtnCallback([] { GameController::SkipLevel(true); });
    if (triesAgain) firstGroup_ = lastTry_->group;
  }

  // ---- The course

  void UpdateLevel(const GameData::RiseUpLevel& level) {
    for (Node piece : root_.Children()) piece.Destroy();
    course_ = {};
    levelCount_ = int(level.levelGroupIdList.size());
    if (category_ == GameCategoryEnum::CalmoGame) levelCount_ = std::min(levelCount_, 1);

    if (firstGroup_ == 0) AddPiece("Start", groundY - headStart_).Child("other/bg").SetColor(TintOf(0));
    else course_.CreateOtherBlock(CreateSky(firstGroup_ - 1));  // its end is still in sight
    for (int i = firstGroup_; i < levelCount_; i++) AddGroup(i, level.levelGroupIdList[i]);
    AddPiece("Finish", FootOf(levelCount_)).Child("other/bg").SetColor(TintOf(levelCount_));
    if (headStart_ > 0) course_.ReviveGame();  // it begins with a clear sky
  }

  float FootOf(int group) const { return levelStartY - headStart_ + float((group - firstGroup_) * groupHeight); }

  void AddGroup(int number, const std::string& id) {
    const float foot = FootOf(number);
    const Node group = CreateSky(number);
    groups_.Fill(group, id, things_);
    course_.AddGroup(group);

    AddPiece("AirBox", foot + boardAbove);
    AddPiece("Board", foot + boardAbove).Child("other/levelNum").Get<Text>()->SetNumber(number + 1);
  }

  // A group without its blocks, and the clouds above it
  Node CreateSky(int number) {
    const Node group = CreatePiece("Group", FootOf(number));
    Decorate(group, sights_.Child(number % sights_.ChildCount()));
    Color tint = TintOf(number);
    group.Child("other/bg").SetColor(tint);

    const Node clouds = AddPiece("Clouds", FootOf(number + 1));
    for (auto [name, alpha] : {std::pair("other/1", tint.a), {"other/2", 0.6f}, {"other/3", 0.5f}})
      clouds.Child(name).SetColor({tint.r, tint.g, tint.b, alpha});
    return group;
  }

  // What is to be seen far away in this sky takes turns, to the left and to the right, and so do banks of clouds.
  void Decorate(Node group, Node sights) {
    constexpr float asides[] = {-2.4, 2.6, -5.2, 2.2, -2.8, 5.3, -2.1, 2.9, -4.6, 2.4, -2.7, 4.8};
    constexpr float lowest = 3, apart = 3.1;
    constexpr int banks = 8;
    for (int i = 0; i < std::ssize(asides); i++) {
      const Node sight = group.Child("other").CreateCopy(sights.Child(i % sights.ChildCount()));
      sight.SetPosition(group.ToWorld({asides[i], lowest + apart * float(i)}));
      sight.SetOrder(sights.Order());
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
    co_await (perTime * (levelCount_ - firstGroup_) - Seconds(headStart_ / scrollSpeed));
    co_await Until([this] { return balloon_.IsShown(); });  // it may have popped in this very frame
    balloon_->skin_->SetEnabled(false);                     // blocks still fall
    shield_->Unload();
    course_.FinishGame();
    course_.BlowAway(balloon_.Position(), inSight);  // nothing drifts over the party
    ShowFear(false);
    lastTry_->levelId.clear();
    EventLogger::LogToAll("FinishRiseUp", {{"level", GameController::CurrentLevelIndex()},
                                           {"levelId", GameController::CurrentLevelId()},
                                           {"reviveTimes", reviveTimes_}});
    co_await FinishAfter(Deliver());
  }

  // Somebody waits under the rainbow for the letter.
  Sequence Deliver() {
    constexpr Vec underRainbow(-0.7, -0.6);
    const Node rainbow = root_.Child("Finish/other/Rainbow"), letter = balloon_.Child("Envelope");
    for (Node guard : {Node(bubble_), Node(shield_)}) guard.FadeTo(0, 0.3s);
    co_await balloon_.MoveTo(underRainbow, 1.2s, Ease::InOutSine);
    letter.SetParent(object);
    letter.SetOrder(13);
    co_await letter.MoveTo(rainbow.Child("Mouth").Position(), 0.5s, Ease::InOutSine);
    PlaySound("magic");
    rainbow.Child("Eyes").Hide();
    rainbow.Child("Glad").Show();
    hearts_->Play();
    co_await 0.9s;
  }

  void EveryPhysicsStep(Seconds step) override {
    if (!climb_.IsRunning()) return;
    movedDistance_ += scrollSpeed * step.count();
    UpdateSlider();
    if (course_.Threatens(balloon_.Position())) afraidUntil_ = GameTime() + 0.4s;
    ShowFear(GameTime() < afraidUntil_);
  }

  void ShowFear(bool isAfraid) {
    balloon_.Child("Afraid").Show(isAfraid);
    balloon_.Child("Calm").Show(!isAfraid);
  }

  int Passed() const { return int(movedDistance_ / groupHeight); }  // groups

  void ShowStages() {
    if (!inGameView_) return;
    constexpr float apart = 76;
    const Node row = inGameView_.Child("Stages"), flag = row.Child("Flag"), stage = row.Child("Stage");
    const float end = apart / 2 * float(levelCount_);
    flag.SetLocalPosition({.x = end});
    for (int i = 0; i < levelCount_; i++) {
      const Node balloon = row.CreateCopy(stage);
      balloon.SetLocalPosition({.x = apart * float(i) - end});
      balloon.Show();
      stages_.push_back(balloon.Child("Reached"));
    }
  }

  void UpdateSlider() {
    if (!inGameView_) return;
    const int passed = std::min(Passed(), levelCount_ - 1);  // under the rainbow the last one is full
    for (int i = 0; i < std::ssize(stages_); i++) stages_[i].Show(i <= passed);
    inGameView_->UpdateDefendBallLeftAndRightTxt(std::to_string(passed + 1), std::to_string(passed + 2));
    inGameView_->UpdateDefendBallonSliderValue(std::min(movedDistance_ / groupHeight - float(passed), 1.f));
  }

  // ---- A hit

  // As long as it is seen, it protects. After a while there is another one: the more have popped, the sooner.
  void BurstBubble() {
    if (bursting_.IsRunning()) return;
    PlaySound("bubble_pop");
    constexpr float reach = 6;  // the rest still has to be fended off
    course_.BlowAway(balloon_.Position(), reach);
    bubble_.ScaleTo(2.4, 0.5s, Ease::OutQuad);
    bursting_ = bubble_.FadeTo(0, 0.5s).OnEnd({this, [this] { bubble_.Hide(); }});
    constexpr Seconds breaths[] = {4s, 2s, 1s};
    After(breaths[std::min(lastTry_->PopsIn(GameController::CurrentLevelId()), 2)], [this] {
      if (climb_.IsRunning() && !bubble_.IsShown()) BlowBubble();
    });
  }

  void BlowBubble() {
    bubble_.Show();
    bubble_.SetAlpha(1);
    bubble_.ScaleTo(1, 0.4s, Ease::OutBack).From(0.f);
  }

  // The game stands still until the player has chosen.
  void Pop() {
    balloon_->SetWhole(false);
    standstill_ = StopGame();
    lastTry_->pops = lastTry_->PopsIn(GameController::CurrentLevelId()) + 1;
    lastTry_->levelId = GameController::CurrentLevelId();
    lastTry_->group = std::min(Passed(), levelCount_ - 1);
    lastTry_->isPastHalf = movedDistance_ - float(lastTry_->group * groupHeight) >= groupHeight / 2.f;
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
    BlowBubble();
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

  // For those who make the game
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
