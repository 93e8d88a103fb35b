// Who has seen an ad to its end has the reward, by whichever button the ad is closed. The offer is out of sight
// meanwhile.
#include <gtest/gtest.h>

#include "engine/assets/package.h"
#include "engine/assets/scene.h"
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
    auto seen = [=] { return inside::Object::Must(offer.Child("Body")).alpha; };
    Wait(0.5s);
    play::Tap(offer.Child("Unlock"), 0);
    Wait(c.watched);
    EXPECT_EQ(seen(), 0);
    play::Tap(play::Find(c.button), 0);
    Wait(1s);
    EXPECT_EQ(isUnlocked, c.pays) << c.watched.count() << " " << c.button;
    if (!c.pays) EXPECT_EQ(seen(), 1);
    ViewController::CloseView("AdsUnlockLevelView");
  }
}
