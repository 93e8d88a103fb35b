// Who has seen an ad to its end has the reward, by whichever button the ad is closed.
#include <gtest/gtest.h>

#include "engine/assets/package.h"
#include "engine/run/frames_test.h"
#include "game/services.h"
#include "game/view.h"
#include "play/game.h"
#include "play/stage.h"
#include "play/tap_test.h"

TEST(AdFormTest, AnAdPaysOnceItWasWatchedHoweverItIsClosed) {
  inside::OpenPackage("resources");
  play::Levels();
  static bool isUnlocked;
  struct Case {
    Seconds watched;
    const char* button;
    bool pays;
  };
  for (Case c : {Case{1s, "AdForm/Close", false}, {4s, "AdForm/Close", true}, {4s, "AdForm/Continue", true}}) {
    isUnlocked = false;
    const Node offer = ViewController::ShowView("AdsUnlockLevelView", false,
                                                {Callback<>([] { isUnlocked = true; }), 12, "AlpacaBath"});
    Wait(0.5s);
    play::Tap(offer.Child("Unlock"), 0);
    Wait(c.watched);
    play::Tap(play::Find(c.button), 0);
    Wait(1s);
    EXPECT_EQ(isUnlocked, c.pays) << c.watched.count() << " " << c.button;
    ViewController::CloseView("AdsUnlockLevelView");
  }
}
