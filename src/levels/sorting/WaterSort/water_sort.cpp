// Coloured water stands in layers. Pour it from tube to tube until each holds a single colour.
// A category of its own, and one level of the main collection.
#include "game/ads_play_controller.h"
#include "game/game_record_manager.h"
#include "levels/sorting/WaterSort/water_tube.h"
#include "levels/sorting/tube_finger.h"
#include "levels/sorting/tube_rows.h"
#include "services/event_logger.h"
#include "ui/InGameView/in_game_view.h"

struct WaterSortController : BaseController {
  using Tube = Ref<TubeScript>;

  Node tube_parent_trans = Child("Board"), waterTube_prefab = Child("Tube");
  Ref<TubeFinger> waterSortGuideObj = Child("Finger");

  const bool isCategory = GameController::CurrentGameCategory() == GameCategoryEnum::WaterSort;
  int currentLevel = FromScene("currentLevel", GameController::CurrentLevelIndex());

  std::vector<SortBoard> stepWaterData;  // the board after each step
  SortBoard& Board() { return stepWaterData.back(); }
  std::vector<Tube> tubes;
  Tube selectedTube_From;

  bool isHaveGuide = false;

  Ref<InGameView> inGameView;
  int stepNum = 0, clickNum = 0;
  int canUndoCount = 0, retryCount = 0, backStepsCount = 0, addTubeCount = 0;

  Sequence Play() override {
    MainCamera()->SetBackground("#4B4B4B");
    SoundMgr::PlayLevelBGM("watersort_bgm");
    Child("Backgrounds").Child((currentLevel - 1) % 4).Show();
    isHaveGuide = isCategory && currentLevel == 1 &&
                  !UserData::GetCategoryLevelFinished(GameController::CurrentCategoryId(), LevelDataItem().id);
    if (isHaveGuide) waterSortGuideObj->PointAt({-1, -1.88});
    if (isCategory) ShowButtons();
    StartLevel();
    if (GameController::IsTestGame()) LetChooseLevel();

    Sequence taps = TakeTaps();
    co_await Until([this] { return CheckAllWaterSortFinish(); });
    taps.Stop();
    GameController::GameWillFinishGame();
    co_await 1.1s;
    ReportFinish();
    tube_parent_trans.Hide();
    GameController::FinishGame();
  }

  void WhenDestroyed() override {
    if (!isCategory) SoundMgr::PlayBGM();
  }

  // ---- Moves: the first tap lifts a tube, the second pours it into another

  Sequence TakeTaps() {
    for (;;) {
      Node tapped = co_await Tapped(tube_parent_trans);
      TapTube(tapped.Get<TubeScript>());
    }
  }

  void TapTube(Tube tube) {
    bool isFilled = !Board().tubes[tube->tubeIndex].kinds.empty();
    Tube from = std::exchange(selectedTube_From, nullptr);
    if (!from) {
      if (!isFilled) return;
      Awaitable lift = Select(tube);
      if (isHaveGuide) Run(GuideToSecond(lift));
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
    selectedTube_From = tube;
    PlaySound(clickNum++ % 2 ? SoundName("tickbottle_2") : SoundName("tickbottle_1"));
    return tube->SelectedAnimation();
  }

  // The board changes at once, the tubes take their time. Neither can be tapped until it is at rest.
  void Pour(Tube from, Tube to) {
    const SortTube giver = Board().tubes[from->tubeIndex];
    Run(from->PullWaterAnimation(to, 100 + 5 * stepNum++));  // above all others
    Run(to->ReceivingWater(giver.TopBand(), giver.Top()));
    stepWaterData.push_back(Board());
    Board().Move(from->tubeIndex, to->tubeIndex);
    if (isHaveGuide) waterSortGuideObj->Hide();
  }

  bool CheckAllWaterSortFinish() {
    return Board().IsFinished() && std::ranges::all_of(tubes, [](Tube tube) { return tube->IsAtRest(); });
  }

  // ---- The board

  const GameData::WaterSortLevel& LevelDataItem() { return GameData::waterSortLevelList().at(currentLevel - 1); }

  void StartLevel() {
    stepWaterData = {SortBoard(LevelDataItem().tubeData)};
    UpdateTubes();
  }

  void UpdateTubes() {
    for (Tube tube : tubes) tube.Destroy();
    tubes.clear();
    selectedTube_From = nullptr;
    int count = Board().tubes.size();
    for (int i = 0; i < count; i++) tubes.push_back(tube_parent_trans.CreateCopy(waterTube_prefab).Get<TubeScript>());
    LayOutTubes(tube_parent_trans,
                count <= 8    ? TubeRows{2.6, 3.85, -1.52, -3.34, 0.75}
                : count <= 10 ? TubeRows{2.0, 3.85, -1.52, -3.5, 0.75}
                              : TubeRows{1.76, 3.85, -1.62, -3.65, 0.75},
                Child("Shelves"));
    for (int i = 0; i < count; i++) {
      tubes[i]->tubeIndex = i;
      tubes[i]->InitTubeWithData(Board().tubes[i], 5 + 5 * i);
      tubes[i].Show();
    }
    if (isHaveGuide) tubes[1].Get<Collider>()->SetEnabled(false);
  }

  // ---- The buttons over the level. During the guide they do nothing.

  void ShowButtons() {
    inGameView = ViewController::GetView<InGameView>("InGameView");
    inGameView->ShowReplayBtn(true);
    inGameView->ShowUndoBtn(true);
    inGameView->ShowAddTubeBtnAction(true);
    inGameView->UpdateUndoCount(canUndoCount);
    inGameView->UpdateWaterSortAddTubeCount(0);
    inGameView->SetAddTubeBtnEnable(true);
    inGameView->SetReplayBtnCallback({this, &WaterSortController::ReplayLevel});
    inGameView->SetUndoBtnCallback({this, &WaterSortController::UndoAction});
    inGameView->SetAddTubeBtnCallback({this, &WaterSortController::AddASectionOfTube});
  }

  Sequence ReplayLevel() {
    if (isHaveGuide) co_return;
    co_await AdsPlayController::StartPlayInterstitial(INTERSTITIAL_PLACE::ReplayInGame);
    StartLevel();
    retryCount++;
  }

  // An ad pays for this undo and four more.
  Sequence UndoAction() {
    if (isHaveGuide || stepWaterData.size() < 2) co_return;
    if (canUndoCount == 0) {
      if (!co_await AdsPlayController::StartPlayRewarded(REWARDED_PLACE::UNDO)) co_return;
      canUndoCount = 5;
    }
    if (stepWaterData.size() < 2) co_return;  // the level began again meanwhile
    inGameView->UpdateUndoCount(--canUndoCount);
    stepWaterData.pop_back();
    UpdateTubes();
    backStepsCount++;
  }

  Sequence AddASectionOfTube() {
    if (isHaveGuide || !co_await AdsPlayController::StartPlayRewarded(REWARDED_PLACE::ADD_TUBE)) co_return;
    for (SortBoard& board : stepWaterData) board.AddSection();
    if (Board().tubes.back().capacity == 4) inGameView->SetAddTubeBtnEnable(false);
    UpdateTubes();
    addTubeCount++;
  }

  // The guide of the first level: from the left tube into the right one
  Sequence GuideToSecond(Awaitable lift) {
    waterSortGuideObj->Hide();
    tubes[0].Get<Collider>()->SetEnabled(false);
    tubes[1].Get<Collider>()->SetEnabled(true);
    co_await lift;
    waterSortGuideObj->PointAt({1, -1.88});
  }

  // ---- For statistics and testers

  void ReportFinish() {
    const EventLogger::Parameters values{{"level", GameController::CurrentLevelIndex()},
                                         {"levelId", GameController::CurrentLevelId()},
                                         {"retryCount", retryCount},
                                         {"backStepsCount", backStepsCount},
                                         {"addTubeCount", addTubeCount}};
    EventLogger::QzLogEvent("FinishWaterSort", values);
    EventLogger::LogEvent("FinishWaterSort", values);
  }

  void LetChooseLevel() {
    int count = GameData::waterSortLevelList().size();
    Callback<int> choose{this, &WaterSortController::ChooseLevel};
    ViewController::ShowView("TapToUnlockSelectLevelView", false, {currentLevel, count, choose});
  }

  void ChooseLevel(int level) {
    currentLevel = level;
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
