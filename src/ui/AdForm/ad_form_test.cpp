// The reward is for those who say so, and one small screen at a time is enough.
#include <gtest/gtest.h>

#include "engine/assets/package.h"
#include "engine/assets/scene.h"
#include "engine/run/frames_test.h"
#include "game/services.h"
#include "game/view.h"
#include "play/game.h"
#include "play/stage.h"
#include "play/tap_test.h"

TEST(AdFormTest, OnlyContinueBringsTheRewardAndTheOfferHidesMeanwhile) {
  inside::OpenPackage("resources");
  play::Levels();
  static bool isUnlocked;
  isUnlocked = false;
  Node offer =
      ViewController::ShowView("AdsUnlockLevelView", false, {Callback<>([] { isUnlocked = true; }), 12, "AlpacaBath"});
  auto seen = [=] { return inside::Object::Must(offer.Child("Body")).alpha; };
  Wait(0.5s);
  for (bool isWatched : {false, true}) {
    play::Tap(offer.Child("Unlock"), 0);
    Wait(4s);  // the countdown is over
    EXPECT_EQ(seen(), 0);
    play::Tap(play::Find(isWatched ? "AdForm/Continue" : "AdForm/Close"), 0);
    Wait(1s);
    EXPECT_FALSE(play::Find("AdForm"));
    EXPECT_EQ(isUnlocked, isWatched);
    EXPECT_EQ(bool(offer), !isWatched);
    if (offer) EXPECT_EQ(seen(), 1);
  }
}
