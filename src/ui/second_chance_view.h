// Base of the popups that offer an ad to a player who is about to lose. Needs the buttons "Watch" and "GiveUp".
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
  Callback<bool> answered_;  // called after the popup has closed; true if the ad was watched

 private:
  Sequence OnBtnAd();
  void BuyAfterWatchAds() { Answer(true); }
  void OnBtnClose();
  void Answer(bool goesOn);

  Ref<Button> watch_ = Child("Watch"), giveUp_ = Child("GiveUp");
  REWARDED_PLACE place_;
  std::optional<bool> answer_;  // empty if other code closed the popup: then `answered_` isn't called
};

#endif
