// Just enough of the game for levels to be played.
#include "game/services.h"

#include "game/view.h"
#include "play/game.h"

namespace {

bool isFinished = false;
Later<bool> shownAd;
bool isAdShown = false;

}  // namespace

bool play::IsWon() { return isFinished; }
void play::ForgetOutcome() { isFinished = false; }
bool play::EndAd(bool isWatched) {
  if (!std::exchange(isAdShown, false)) return false;
  shownAd.Give(isWatched);
  return true;
}

GameCategoryEnum GameController::CurrentGameCategory() { return GameCategoryEnum::CalmoGame; }
std::string GameController::CurrentCategoryId() { return "CalmoGame"; }
std::string GameController::CurrentLevelId() { return "1"; }
int GameController::CurrentLevelIndex() { return 1; }
bool GameController::IsTestGame() { return false; }
void GameController::GameWillFinishGame() {}
void GameController::FinishGame() { isFinished = true; }


Answer<bool> AdsPlayController::StartPlayRewarded(REWARDED_PLACE) {
  isAdShown = true;
  return shownAd.Ask();
}
Answer<bool> AdsPlayController::StartPlayInterstitial(INTERSTITIAL_PLACE) {
  isAdShown = true;
  return shownAd.Ask();
}
float AdsPlayController::BannerHeight() { return 0; }

void Vibration::VibratePeek() {}
Lasting Vibration::VibrateSoftRepeat() { return {}; }
void EventLogger::LogEvent(std::string_view, const Parameters&) {}
void EventLogger::QzLogEvent(std::string_view, const Parameters&) {}
void EventLogger::LogFirstEvent(std::string_view, const Parameters&) {}

void FixFingerGuide::UpdateFixFingerGuide(GuideStep) {}
void InGameView::ShowReplayBtn(bool) {}
void InGameView::ShowUndoBtn(bool) {}
void InGameView::ShowAddTubeBtnAction(bool) {}
void InGameView::UpdateUndoCount(int) {}
void InGameView::UpdateWaterSortAddTubeCount(int) {}
void InGameView::SetAddTubeBtnEnable(bool) {}
void InGameView::SetBtnUnEnable() {}
