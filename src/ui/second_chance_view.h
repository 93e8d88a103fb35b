// A level is about to be lost, but an ad lets the player go on. Its picture has the buttons "Watch" and "GiveUp".
#ifndef UI_SECOND_CHANCE_VIEW_H
#define UI_SECOND_CHANCE_VIEW_H

#include "data/common_enum.h"
#include "game/view.h"

class SecondChanceView : public PopUpView {
 public:
  explicit SecondChanceView(REWARDED_PLACE place) : place_(place) {}
  void Show() override;
  void Close() override;

 protected:
  Callback<bool> answered_;  // when it has closed: whether the ad was watched

 private:
  Sequence OnBtnAd();
  void BuyAfterWatchAds() { Answer(true); }
  void OnBtnClose();
  void Answer(bool goesOn);

  Ref<Button> watch_ = Child("Watch"), giveUp_ = Child("GiveUp");
  REWARDED_PLACE place_;
  std::optional<bool> answer_;  // none: it was closed from outside, and nobody wants to hear of it
};

#endif
