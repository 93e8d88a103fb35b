// The placeholder ad only pays if it closes by itself. It hides the card of the popup that offered the ad.
#include <gtest/gtest.h>

#include "engine/assets/package.h"
#include "engine/assets/scene.h"
#include "engine/run/frames_test.h"
#include "game/services.h"
#include "game/view.h"
#include "play/game.h"
#include "play/stage.h"
#include "play/tap_test.h"

TEST(AdFormTest, RewardsAfterClosingByItselfAndHidesThePopupBehindIt) {
  inside::OpenPackage("resources");
  play::Levels();
  static bool isPaid;
  const Callback<> pay([] { isPaid = true; });
  struct Case {
    const char *screen, *button;
    ViewArguments data;
  };
  for (const Case& c : {Case{"AdsUnlockLevelView", "Unlock", {pay, 12, "AlpacaBath"}},
                        {"TapAwayFailedView", "AddMove", {pay}},
                        {"DefendBallonFailedView", "Continue", {pay, Callback<>([] {})}}})
    for (bool isWatched : {false, true}) {
      isPaid = false;
      const Node offer = ViewController::ShowView(c.screen, false, c.data);
      Wait(1.2s);
      play::Tap(offer.Child(c.button), 0);
      Wait(1s);
      EXPECT_EQ(inside::Object::Must(offer.Child("Body")).alpha, 0) << c.screen;
      if (!isWatched) play::Tap(play::Find("AdForm/Close"), 0);
      Wait(isWatched ? 3s : 1s);
      EXPECT_FALSE(play::Find("AdForm"));
      EXPECT_EQ(isPaid, isWatched) << c.screen;
      if (!isWatched && offer) EXPECT_EQ(inside::Object::Must(offer.Child("Body")).alpha, 1) << c.screen;
      ViewController::CloseView(offer);
    }
}
