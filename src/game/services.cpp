#include "game/services.h"

#include "game/sound_mgr.h"
#include "game/view.h"
#include "play/game.h"

namespace {

bool isFinished = false;

}  // namespace

bool play::IsWon() { return isFinished; }
void play::ForgetOutcome() { isFinished = false; }

GameCategoryEnum GameController::CurrentGameCategory() { return GameCategoryEnum::CalmoGame; }
std::string GameController::CurrentCategoryId() { return "CalmoGame"; }
std::string GameController::CurrentLevelId() { return "1"; }
int GameController::CurrentLevelIndex() { return 1; }
bool GameController::IsTestGame() { return false; }
void GameController::GameWillFinishGame() {}
void GameController::FinishGame() { isFinished = true; }

Awaitable SoundMgr::PlaySound(SoundName, float, bool) { return {}; }
Lasting SoundMgr::PlaySound(SoundName, Endless, float) { return {}; }

Node ViewController::ShowView(std::string, bool, const Values&) { return {}; }
void ViewController::CloseView(Node, Seconds) {}
Node ViewController::FindView(std::string_view) { return {}; }
void FixFingerGuide::UpdateFixFingerGuide(GuideStep) {}
void InGameView::SetBtnUnEnable() {}
void View::Hide(std::string) {}
void View::ReShow(std::string) {}
void View::ReActive(std::string) {}
void View::Close() {}
