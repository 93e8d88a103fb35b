// GameController's interface to the overlay in front of a running level. Levels use InGameView, which has more
// functions.
#ifndef GAME_LEVEL_OVERLAY_H
#define GAME_LEVEL_OVERLAY_H

#include "game/view.h"

class LevelOverlay : public View {
 public:
  // Empty if the overlay isn't open
  static Ref<LevelOverlay> Find() { return ViewController::GetView<LevelOverlay>("InGameView"); }

  virtual void ShowTitle(bool show) = 0;
  virtual void SetTitleColor(Color) = 0;
  virtual void ShowSkipLevelBtn(bool isCalmo, bool isShow) = 0;
  virtual void SetSkipLevelBtnCallback(Callback<>) = 0;
  virtual void ShowHintBtnWithCategoryAndLevelId(const GameData::GameCategory&, const std::string& levelId, Callback<>,
                                                 bool isRightPos) = 0;

  virtual void ShowCalmoCountdownUI(bool show) = 0;
  virtual void StartCalmoCountdownAction() = 0;
  virtual void StartCalmoCountdown() = 0;
  virtual void StopCalmoCountdown() = 0;
  virtual void EndCalmoCountdown() = 0;
};

#endif
