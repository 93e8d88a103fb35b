// Coloured water lies in layers in glass tubes. Pour it from tube to tube until each tube holds a single colour. The
// water sort is a category of its own, and also appears in the main collection.
#include "game/ads_play_controller.h"
#include "game/game_modes.h"
#include "game/game_record_manager.h"
#include "levels/sorting/WaterSort/water_tube.h"
#include "levels/sorting/tube_finger.h"
#include "levels/sorting/tube_rows.h"
#include "levels/sorting/two_taps.h"
#include "levels/toolkit/guide/mistake_hint.h"
#include "levels/toolkit/props/own_room.h"
#include "services/event_logger.h"
#include "ui/InGameView/in_game_view.h"

namespace {

struct WaterSortController : BaseController {
  using Tube = Ref<TubeScript>;

  Node rack_ = Child("Board"), emptyTube_ = Child("Tube");
  Ref<TubeFinger> finger_ = Child("Finger");

  int currentLevel_ =
      GameData::IndexOf(GameCategoryEnum::WaterSort, FromScene("WaterSort", GameController::CurrentLevelId()));
  const std::string ownRoom_ = FromScene("room", std::string());
  OwnRoom room_;
  // Saves screenshots of all levels instead of starting one.
  const bool takesPictures_ = FromScene("takesPictures", false);

  SortBoard start_;  // the level's first board, kept because a newer level list may be downloaded during the level
  std::vector<SortBoard> steps_;  // the boards before each pour, and the current one last
  SortBoard& Board() { return steps_.back(); }
  std::vector<Tube> tubes_;
  Tube selected_;
  Ref<TwoTaps> moves_;
  bool skipsAnimations_ = false;

  bool isCategory_ = false, hasGuide_ = false;
  Ref<InGameView> buttons_;
  int pours_ = 0, clicks_ = 0;
  int undosLeft_ = 0, replays_ = 0, undos_ = 0, addedSections_ = 0;

  Sequence Play() override {
    SetPlayMode(GameController::CurrentGameCategory());
    if (ownRoom_.empty()) Child("Backgrounds").Child((currentLevel_ - 1) % 4).Show();
    else room_ = {object, ownRoom_};
    if (takesPictures_) co_return co_await ScreenshotForEveryLevel();
    const SortBoard board(LevelDataItem().tubeData);
    // The guide can't show more than one pour
    const bool isWonByOnePour = board.tubes.size() == 2 && board.CanMove(0, 1);
    hasGuide_ = isCategory_ && currentLevel_ == 1 && isWonByOnePour &&
                !UserData::GetCategoryLevelFinished(GameController::CurrentCategoryId(), LevelDataItem().id);
    ChooseLevel(currentLevel_);
    if (hasGuide_) finger_->PointAt(tubes_[0]);
    if (GameController::IsTestGame()) LetChooseLevel();

    moves_ = TakeMoves();
    co_await Until([this] { return CheckAllWaterSortFinish(); });
    moves_.Remove();
    co_await FinishAfter(ClearAway());
  }

  void SetPlayMode(GameCategoryEnum category) {
    MainCamera()->SetBackground("#4B4B4B");
    SoundMgr::PlayLevelBGM("watersort_bgm");
    isCategory_ = category == GameCategoryEnum::WaterSort;
    if (isCategory_) ShowButtons();
    else if (category != GameCategoryEnum::CalmoGame) GameController::LogUnsupported("WaterSort", category);
  }

  Sequence ClearAway() {
    co_await Until([this] { return std::ranges::all_of(tubes_, [](Tube tube) { return tube->IsAtRest(); }); });
    if (!ownRoom_.empty()) room_.Cheer();
    co_await 1.1s;
    ReportFinish();
  }

  void WhenDestroyed() override {
    if (!isCategory_) SoundMgr::PlayBGM();
  }

  // ---- Moves. Taps on a tube that pours or is being filled wait until it is at rest

  Ref<TwoTaps> TakeMoves() {
    Ref<TwoTaps> moves = object.Add<TwoTaps>();
    moves->parts = rack_;
    moves->liftsParts = true;
    moves->onTap = {this, [this](Node tube) { TapTube(tube.Get<TubeScript>()); }};
    moves->getLifted = [this] { return selected_; };
    moves->isAtRest = [](Node tube) { return tube.Get<TubeScript>()->IsAtRest(); };
    moves->canReceive = [this](Node to) {
      return Board().CanMove(selected_->tubeIndex, to.Get<TubeScript>()->tubeIndex);
    };
    return moves;
  }

  void TapTube(Tube tube) {
    if (Board().IsFinished()) return;
    bool isFilled = !Board().tubes[tube->tubeIndex].kinds.empty();
    Tube from = std::exchange(selected_, nullptr);
    if (!from) {
      if (!isFilled) return;
      Awaitable lift = Select(tube);
      if (hasGuide_) Run(GuideToSecond(lift));
    } else if (from == tube) {
      from->UnSelectedAnimation();
    } else if (Board().CanMove(from->tubeIndex, tube->tubeIndex)) {
      Pour(from, tube);
    } else {
      from->UnSelectedAnimation();
      if (isFilled) Select(tube);
    }
  }

  Awaitable Select(Tube tube) {
    selected_ = tube;
    PlaySound(clicks_++ % 2 ? SoundName("tickbottle_2") : SoundName("tickbottle_1"));
    return tube->SelectedAnimation();
  }

  // Updates the board at once, then starts the animations of both tubes.
  void Pour(Tube from, Tube to) {
    const SortTube giver = Board().tubes[from->tubeIndex];
    steps_.push_back(Board());
    Board().Move(from->tubeIndex, to->tubeIndex);
    if (skipsAnimations_) return;
    Run(from->PullWaterAnimation(to, 100 + 5 * pours_++));  // draws the pouring tube in front of all others
    Run(to->ReceivingWater(giver.TopBand(), giver.Top()));
    if (!hasGuide_) return;
    finger_->Hide();
    from.Get<Collider>()->SetEnabled(true);
  }

  // Applies all queued pours to the board, without animations. Call UpdateTubes afterwards.
  void FinishWaitingPours() {
    skipsAnimations_ = true;
    moves_->AnswerAll();
    skipsAnimations_ = false;
  }

  bool CheckAllWaterSortFinish() { return Board().IsFinished(); }  // the last pour may still be running

  // ---- The board

  const GameData::WaterSortLevel& LevelDataItem() { return GameData::waterSortLevelList().at(currentLevel_ - 1); }

  void StartLevel() {
    steps_ = {start_};
    if (buttons_) buttons_->SetAddTubeBtnEnable(true);
    UpdateTubes();
  }

  void UpdateTubes() {
    for (Tube tube : tubes_) tube.Destroy();
    tubes_.clear();
    if (moves_) moves_->Forget();
    selected_ = nullptr;
    int count = Board().tubes.size();
    for (int i = 0; i < count; i++) tubes_.push_back(rack_.CreateCopy(emptyTube_).Get<TubeScript>());
    LayOutTubes(rack_,
                count <= 8    ? TubeRows{.step = 2.6, .upper = 3.85, .lower = -1.52, .edge = -3.34, .largest = 0.75}
                : count <= 10 ? TubeRows{.step = 2.0, .upper = 3.85, .lower = -1.52, .edge = -3.5, .largest = 0.75}
                              : TubeRows{.step = 1.76, .upper = 3.85, .lower = -1.62, .edge = -3.65, .largest = 0.75},
                Child("Shelves"));
    for (int i = 0; i < count; i++) {
      tubes_[i]->tubeIndex = i;
      tubes_[i]->InitTubeWithData(Board().tubes[i], 5 + 5 * i);
      tubes_[i].Show();
    }
    if (hasGuide_) tubes_[1].Get<Collider>()->SetEnabled(false);
  }

  // ---- The buttons over the level. They do nothing while the guide is shown

  void ShowButtons() {
    buttons_ = ViewController::GetView<InGameView>("InGameView");
    if (!buttons_) return;  // there are no buttons while screenshots are taken
    buttons_->ShowReplayBtn(true);
    buttons_->ShowUndoBtn(true);
    buttons_->ShowAddTubeBtnAction(true);
    buttons_->UpdateUndoCount(undosLeft_);
    buttons_->UpdateWaterSortAddTubeCount(0);
    buttons_->SetReplayBtnCallback({this, &WaterSortController::ReplayLevel});
    buttons_->SetUndoBtnCallback({this, &WaterSortController::UndoAction});
    buttons_->SetAddTubeBtnCallback({this, &WaterSortController::AddASectionOfTube});
    // Once no pour is possible, the replay button shakes as a hint.
    object.Add<MistakeHint>()->whatIsWrong = [this] {
      return Board().IsStuck() ? std::vector<Node>{buttons_->replay} : std::vector<Node>();
    };
  }

  Sequence ReplayLevel() {
    if (hasGuide_) co_return;
    co_await AdsPlayController::StartPlayInterstitial(INTERSTITIAL_PLACE::ReplayInGame);
    StartLevel();
    replays_++;
  }

  // If the player has no undos left, a rewarded ad gives five.
  Sequence UndoAction() {
    if (hasGuide_ || steps_.size() < 2) co_return;
    if (undosLeft_ == 0) {
      if (!co_await AdsPlayController::StartPlayRewarded(REWARDED_PLACE::UNDO)) co_return;
      undosLeft_ = 5;
    }
    buttons_->UpdateUndoCount(--undosLeft_);
    FinishWaitingPours();
    if (steps_.size() > 1) steps_.pop_back();  // a replay during the ad may have left nothing to undo
    UpdateTubes();
    undos_++;
  }

  Sequence AddASectionOfTube() {
    if (hasGuide_ || !co_await AdsPlayController::StartPlayRewarded(REWARDED_PLACE::ADD_TUBE)) co_return;
    FinishWaitingPours();
    for (SortBoard& board : steps_) board.AddSection();
    if (Board().tubes.back().capacity == 4) buttons_->SetAddTubeBtnEnable(false);
    UpdateTubes();
    addedSections_++;
  }

  // Second half of the first level's guide: points at the tube to pour into.
  Sequence GuideToSecond(Awaitable lift) {
    finger_->Hide();
    tubes_[0].Get<Collider>()->SetEnabled(false);
    tubes_[1].Get<Collider>()->SetEnabled(true);
    co_await lift;
    finger_->PointAt(tubes_[1]);
  }

  // ---- Statistics, and functions for testers

  void ReportFinish() {
    EventLogger::LogToAll("FinishWaterSort", {{"level", GameController::CurrentLevelIndex()},
                                              {"levelId", GameController::CurrentLevelId()},
                                              {"retryCount", replays_},
                                              {"backStepsCount", undos_},
                                              {"addTubeCount", addedSections_}});
  }

  void LetChooseLevel() {
    int count = GameData::waterSortLevelList().size();
    Callback<int> choose{this, &WaterSortController::ChooseLevel};
    ViewController::ShowView("TapToUnlockSelectLevelView", false, {currentLevel_, count, choose});
  }

  void ChooseLevel(int level) {
    currentLevel_ = level;
    start_ = SortBoard(LevelDataItem().tubeData);
    StartLevel();
  }

  Sequence ScreenshotForEveryLevel() {
    co_await 0.5s;
    for (size_t level = 1; level <= GameData::waterSortLevelList().size(); level++) {
      ChooseLevel(level);
      co_await NextFrame;
      GameRecordManager::RecordLevel(LevelDataItem().id, {0, level < 3 ? 1.04 : 1.46, -10}, {}, 85, false);
      co_await NextFrame;
    }
  }
};
COMPONENT(WaterSortController);

}  // namespace
