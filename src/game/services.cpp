// Stands in for what is still to come.
#include "game/services.h"

#include "game/view.h"

void Vibration::VibratePeek() {}
Lasting Vibration::VibrateSoftRepeat() { return {}; }

void InGameView::ShowReplayBtn(bool) {}
void InGameView::ShowUndoBtn(bool) {}
void InGameView::ShowAddTubeBtnAction(bool) {}
void InGameView::UpdateUndoCount(int) {}
void InGameView::UpdateWaterSortAddTubeCount(int) {}
void InGameView::SetAddTubeBtnEnable(bool) {}
void InGameView::SetBtnUnEnable() {}
void InGameView::ShowTitle(bool) {}
void InGameView::ShowSkipLevelBtn(bool, bool) {}
void InGameView::SetSkipLevelBtnCallback(Callback<>) {}
void InGameView::ShowHintBtnWithCategoryAndLevelId(const GameData::GameCategory&, std::string, Callback<>, bool) {}
void InGameView::ShowCalmoCountdownUI(bool) {}
void InGameView::StartCalmoCountdownAction() {}
void InGameView::StartCalmoCountdown() {}
void InGameView::StopCalmoCountdown() {}
