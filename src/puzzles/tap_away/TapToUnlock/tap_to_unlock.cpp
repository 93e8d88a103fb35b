// The tap-away puzzle: a tapped block flies off in the direction of its arrow. The player clears the board before the
// moves run out; a hammer and a bomb help. It is a category of its own, and four levels of the main collection.
#include "foundation/singleton.h"
#include "game/ads_play_controller.h"
#include "game/game_modes.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/reminder.h"
#include "puzzles/tap_away/TapToUnlock/tap_manager.h"
#include "services/event_logger.h"
#include "ui/InGameView/in_game_view.h"

namespace {

using TapAway::TapManager;
using Prop = TapManager::Prop;

constexpr int boardsInARoom = 6, movesForAnAd = 5;

auto& StockOf(Prop prop) { return prop == Prop::Hammer ? UserData::TapAwayHammerCount : UserData::TapAwayBombCount; }

// A singleton, because the level may end before the ad does. The player then has the hammer or bomb in the next level.
struct PropAds : Singleton<PropAds> {
  Sequence Earn(Prop prop, Callback<> whenPaid) {
    const REWARDED_PLACE place = prop == Prop::Hammer ? REWARDED_PLACE::TapAway_Hammer : REWARDED_PLACE::TapAway_Bomb;
    if (!co_await AdsPlayController::StartPlayRewarded(place)) co_return;
    StockOf(prop) = 1;
    whenPaid();
  }
};

struct TapToUnlockController : BaseController {
  Ref<TapManager> board_ = Child("Board");
  Node rooms_ = Child("Rooms");
  Ref<InGameView> inGameView_;

  const GameCategoryEnum curCategory_ = GameController::CurrentGameCategory();
  const bool isCategory_ = curCategory_ == GameCategoryEnum::TapAway;
  const std::string currentLevelId_ = FromScene("TapAway", GameController::CurrentLevelId());
  const std::vector<std::string> levelIdList_ = GameData::tapAwayLevelList();
  int currentLevel_ = GameData::IndexOf(GameCategoryEnum::TapAway, currentLevelId_);

  int remindingSteps_ = TapAway::spareMoves;
  bool isHaveGuide_ = false, isRunOutStep_ = false, isAllSuccess_ = false;
  Lasting guide_;
  Sequence waitResult_;
  int useBombCount_ = 0, useHammerCount_ = 0, addMovesCount_ = 0;

  Sequence Play() override {
    SetPlayMode();
    if (!StartBlock()) co_return;
    board_->TapCallback({this, &TapToUnlockController::CountMove});
    board_->TapAwaySuccess({this, &TapToUnlockController::Succeed});
    board_->onStrike = {this, [](Prop prop) { StockOf(prop) = 0; }};
    board_->PropUseFinished({this, [this] { Arm(Prop::None); }});

    isHaveGuide_ = isCategory_ && currentLevel_ == 1 &&
                   !UserData::GetCategoryLevelFinished(GameController::CurrentCategoryId(), levelIdList_[0]);
    if (isHaveGuide_) guide_ = ShowTapGuide(Child("Guide"), {0.34, 0.424}, 0.3f);
    if (GameController::IsTestGame()) LetChooseLevel();
    Lasting reminder = Remind([this] { return NextMove{board_->DueTurner()}; });
    co_await Until([this] { return isAllSuccess_; });
  }

  void SetPlayMode() {
    SoundMgr::PlayLevelBGM("tap_away_bgm");
    inGameView_ = ViewController::GetView<InGameView>("InGameView");
    if (isCategory_) ShowButtons();
    else if (curCategory_ != GameCategoryEnum::CalmoGame) GameController::LogUnsupported("TapAway", curCategory_);
  }

  void WhenDestroyed() override {
    if (curCategory_ == GameCategoryEnum::CalmoGame) SoundMgr::PlayBGM();
  }

  // ---- The board

  // Shows the current board, and adds a move for each of its pieces to the moves that are left. Returns false if there
  // is no such board.
  bool StartBlock() {
    for (Node room : rooms_.Children())
      room.Show(room.Index() == (currentLevel_ - 1) / boardsInARoom % rooms_.ChildCount());
    const bool isListed = currentLevel_ > 0;
    const std::string id = isListed ? levelIdList_[currentLevel_ - 1] : currentLevelId_;
    const Json* level = isListed ? GameData::tapAwayJsonData().Find(id) : nullptr;
    const std::optional<TapAway::Layout> layout = level ? TapAway::ReadLevel(*level) : std::nullopt;
    if (!layout) return LogError("The tap-away list has no valid board \"" + id + "\""), false;
    board_->LayOut(*layout);
    remindingSteps_ += int(layout->board.pieces.size());
    if (isCategory_) ShowMoves();
    return true;
  }

  // ---- Moves

  void CountMove() {
    guide_.Stop();
    if (isAllSuccess_) return;
    if (remindingSteps_ > 0) {
      remindingSteps_--;
      ShowMoves();
      After(0.1s, [this] { board_->CheckBlocks(); });
    }
    if (remindingSteps_ == 0 && !std::exchange(isRunOutStep_, true)) waitResult_ = CheckIsRunOutStep();
  }

  void ShowMoves() {
    if (inGameView_) inGameView_->SetTapAwayRemainingSteps(remindingSteps_);
  }

  // If only one block is left, waits for it to stop: the last move may have cleared the board.
  Sequence CheckIsRunOutStep() {
    if (board_->GetRemindingItem() <= 1) co_await Until([this] { return !board_->IsAnyMoving(); });
    ShowTapAwayFailView();
  }

  void ShowTapAwayFailView() {
    ViewController::ShowView("TapAwayFailedView", false, {Callback<>(this, &TapToUnlockController::AddMoves)});
  }

  void AddMoves() {
    remindingSteps_ = movesForAnAd;
    isRunOutStep_ = false;
    addMovesCount_++;
    ShowMoves();
  }

  // ---- The end

  void Succeed(bool isLast) {
    if (!isLast) return;
    isAllSuccess_ = true;
    waitResult_.Stop();
    ViewController::CloseView("TapAwayFailedView");  // several blocks may still have been flying when the moves ran out
    Run(FinishAfter(ClearAway()));
  }

  Sequence ClearAway() {
    co_await 0.5s;
    EventLogger::LogToAll("FinishTapAway", {{"level", GameController::CurrentLevelIndex()},
                                            {"levelId", GameController::CurrentLevelId()},
                                            {"addMovesCount", addMovesCount_},
                                            {"useBombCount", useBombCount_},
                                            {"useHammerCount", useHammerCount_},
                                            // Despite its name, true if the moves ran out.
                                            {"isMovesEnough", isRunOutStep_}});
    board_.Hide();
  }

  // ---- The buttons of the category

  void ShowButtons() {
    const auto& config = Global::RemoteConfig();
    if (currentLevel_ >= config.TapAwayHammerUnlockLevel && !UserData::HasUnlockTapAwayHammer) {
      UserData::HasUnlockTapAwayHammer = true;
      UserData::TapAwayHammerCount = 1;
    }
    if (currentLevel_ >= config.TapAwayBombUnlockLevel && !UserData::HasUnlockTapAwayBomb) {
      UserData::HasUnlockTapAwayBomb = true;
      UserData::TapAwayBombCount = 1;
    }
    inGameView_->SetTitleColor("#6A80BC");
    inGameView_->ShowReplayNutBtn(true, true);
    inGameView_->SetReplayBtnCallback({this, &TapToUnlockController::UpdateBlocks});
    inGameView_->SetHammerBtnCallback({this, [this] { TakeProp(Prop::Hammer); }});
    inGameView_->SetBombBtnCallback({this, [this] { TakeProp(Prop::Bomb); }});
    Arm(Prop::None);
  }

  Sequence UpdateBlocks() {
    if (isHaveGuide_) co_return;
    waitResult_.Stop();  // a board that is replayed can't be lost any more
    co_await AdsPlayController::StartPlayInterstitial(INTERSTITIAL_PLACE::ReplayInGame);
    if (isAllSuccess_) co_return;
    isRunOutStep_ = false;
    StartBlock();
  }

  // Without a hammer or bomb in stock, the player has to watch an ad first.
  void TakeProp(Prop prop) {
    if (isAllSuccess_) return;
    if (StockOf(prop) == 0) return Run(PropAds::Instance()->Earn(prop, {this, [=, this] { TakeProp(prop); }}));
    (prop == Prop::Hammer ? useHammerCount_ : useBombCount_)++;
    Arm(prop);
  }

  void Arm(Prop prop) {
    board_->armed = prop;
    inGameView_->ShowHammerBtnAction(prop == Prop::None);
    inGameView_->ShowBombBtnAction(prop == Prop::None);
    inGameView_->UpdateTapAwayHammerCount(UserData::TapAwayHammerCount);
    inGameView_->UpdateTapAwayBombCount(UserData::TapAwayBombCount);
    inGameView_->ShowHammerOrBombTxt(prop != Prop::None, prop == Prop::Hammer);
  }

  // ---- For testers

  void LetChooseLevel() {
    const Callback<int> choose{this, [this](int level) { currentLevel_ = level, StartBlock(); }};
    ViewController::ShowView("TapToUnlockSelectLevelView", false, {currentLevel_, int(levelIdList_.size()), choose});
  }
};
COMPONENT(TapToUnlockController);

}  // namespace
