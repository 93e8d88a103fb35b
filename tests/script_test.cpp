// Play scripts fail when they should, and are found by every name of their level.
#include "play/script.h"

#include <gtest/gtest.h>

#include "engine/assets/package.h"
#include "engine/run/frame.h"
#include "game/game_controller.h"
#include "game/sound_mgr.h"
#include "play/names.h"

namespace {

struct Scripts : testing::Test {
  Scripts() { inside::OpenPackage("resources"); }

  // Wins the first level, and does something before the first line or after the win. Brings what went wrong.
  static std::string WinWith(int lineNumber, const std::function<void()>& act) {
    play::Script script{"test.play", "LightOn"};
    script.lines = {{1, "tap", {"tap", "Switch"}}, {2, "see", {"see", "PetGameCompletedView"}}, {3, "won", {"won"}}};
    play::Hand hand(NextFrameOfGame);
    std::string failure = play::Play(script, hand, [&](const play::Line& line) {
      if (line.number == lineNumber) act();
    });
    GameController::ResetGameState();
    return failure;
  }
};

}  // namespace

TEST_F(Scripts, FailIfALoopIsLeft) {
  Lasting kept;
  auto keep = [&] { kept = PlaySound("dryer", Looping); };
  EXPECT_EQ(WinWith(1, keep), "") << "it ends with the level";
  EXPECT_EQ(WinWith(3, keep), "test.play:3: won: the looping sound dryer does not stop");
  kept.Stop();
  EXPECT_EQ(WinWith(1, [] { SoundMgr::LoopSoundPlayer().Play(); }),
            "test.play:1: tap: the looping sound dryer does not stop");
}

TEST_F(Scripts, AreFoundByLevelSceneOrTheirOwnName) {
  for (auto [name, file] : {std::pair("ZipperPull", "/Zipper.play"),
                            {"Zipper", "/Zipper.play"},
                            {"BubbleClear", "/BubblePop.play"},
                            {"Pop_9_99efd8", "/Pop_9_99efd8.play"},
                            {"FirstVisit", "/FirstVisit.play"}}) {
    EXPECT_TRUE(play::ReadScriptOf(name).file.ends_with(file)) << name;
    EXPECT_EQ(play::WhatIsWrongWith(name, true), "");
  }
}

TEST_F(Scripts, WrongNamesGetAHelpfulWord) {
  for (auto [name, word] : {std::pair("alpakabath", "Do you mean AlpacaBath?"),
                            {"ZipperP", "ZipperPull"},
                            {"Xyzzyq", "CalmoGame_Level.json"},
                            {"Carpet", "has no play script"},
                            {"none.play", "no file"}})
    EXPECT_NE(play::WhatIsWrongWith(name, true).find(word), std::string::npos) << play::WhatIsWrongWith(name, true);
  EXPECT_EQ(play::WhatIsWrongWith("Carpet", false), "");
}
