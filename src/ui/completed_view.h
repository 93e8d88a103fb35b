// Base of the screens after a won level: entrance animation, space for the ad banner, and buttons with their ads.
#ifndef UI_COMPLETED_VIEW_H
#define UI_COMPLETED_VIEW_H

#include "game/view.h"
#include "ui/PetGameCompletedView/win_rewards.h"

class CompletedView : public View {
 public:
  void Init(const ViewArguments&) override;  // stops the level's sounds and plays the win sound
  void Show() override;  // starts the entrance animation; each screen handles the button "Next" itself

 protected:
  virtual void AddToEntrance(Timeline&) = 0;
  // Moves the content up by this fraction of the banner's space, or down if negative.
  virtual void RaiseForBanner(float way) = 0;
  virtual bool CanGoOn() const { return !isComingIn_; }

  static void Pop(Timeline&, Node node, Seconds at, Seconds grow, Seconds settle);
  void Praise(Timeline&, Seconds rise, Seconds fall);  // animates the badge `like_`
  float Raised() const { return raised_; }
  void CheckRate();
  NextAd::When DecideNextAd();  // chooses the ad for the button "Next"; later calls return Never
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

  const Seconds freezeAt_ = FromScene("stillAt", -1s);  // for screenshots: freezes the entrance at this time
  bool isComingIn_ = false, isNextAdChosen_ = false, isBannerActive_ = false;
  float raised_ = 0;  // how far the content is raised for the banner, from 0 to 1
};

#endif
