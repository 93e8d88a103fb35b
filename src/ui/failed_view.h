// Base of the screens after a lost level. The player can replay it, skip it, or play something else. The screen's
// drawing needs the buttons "Home", "Replay" and "Skip", a "Body", and the prop "play_more".
#ifndef UI_FAILED_VIEW_H
#define UI_FAILED_VIEW_H

#include "game/view.h"
#include "ui/widgets/play_more_panel.h"

class FailedView : public View {
 public:
  explicit FailedView(Seconds untilMoreGames) : untilMoreGames_(untilMoreGames) {}
  void Init(const ViewArguments&) override;
  void Show() override;

 private:
  void AdjustForBanner(bool isActive);
  void OnBtnBack();
  Sequence OnBtnReplay();
  void OnBtnNext();

  Ref<Button> home_ = Child("Home"), replay_ = Child("Replay"), skip_ = Child("Skip");
  Node body_ = Child("Body");
  float bodyAt_ = body_.LocalPosition().y;
  Ref<PlayMorePanel> playMore_ = Child("PlayMore");
  Seconds untilMoreGames_;
};

#endif
