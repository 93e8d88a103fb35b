// What the screens after a won level have in common: praise, room for the banner, and the ways on with their ads.
#ifndef UI_COMPLETED_VIEW_H
#define UI_COMPLETED_VIEW_H

#include "game/view.h"
#include "ui/PetGameCompletedView/win_rewards.h"

class CompletedView : public View {
 public:
  void Init(const ViewArguments&) override;  // the level falls silent, and its win is heard
  void Show() override;                      // all comes in. "Next" is left to each screen

 protected:
  virtual void AddToEntrance(Timeline&) = 0;
  virtual void RaiseAll(float way) = 0;  // by this share of their way for the banner; below 0 they go back
  virtual bool CanGoOn() const { return !isComingIn_; }

  static void Pop(Timeline&, Node thing, Seconds at, Seconds grow, Seconds settle);
  void Praise(Timeline&, Seconds rise, Seconds fall);  // with the badge
  float Raised() const { return raised_; }
  void CheckRate();
  NextAd::When DecideNextAd();  // there is one at most
  Sequence PlayNextAd(NextAd::When);

  Node headline_ = Child("Headline"), like_ = Child("Like");
  Ref<Button> next_ = Child("Next"), replay_ = Child("Replay"), home_ = Child("Home");

 private:
  Timeline CreateAnim();
  Sequence PlayAnim();
  void PlayAnim(Seconds time);
  Sequence AdjustForBanner(bool isActive);
  Sequence OnBtnReplay();
  void OnBtnBack();

  const Seconds stillAt_ = FromScene("stillAt", -1s);  // for who draws it: how all comes in, held at that moment
  bool isComingIn_ = false, isNextAdChosen_ = false, isBannerActive_ = false;
  float raised_ = 0;  // the share of their way for the banner that all things have gone
};

#endif
