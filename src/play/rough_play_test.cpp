// Whether random fingers would tell of a thing that gets lost while they play.
#include "play/rough_play.h"

#include <gtest/gtest.h>

#include "engine/assets/package.h"
#include "engine/run/frame.h"
#include "game/game_controller.h"
#include "play/stage.h"

TEST(RoughPlay, FailsWhenSomethingNeededIsGone) {
  inside::OpenPackage("resources");
  struct {
    const char *level, *thing, *complaint;
    int round;  // of the fingers, in which it goes
  } cases[] = {{"Jewelry", "Necklace", "not won\n  passed over: ", 1},
               {"FoxPlate", "Ring4", "Ring4 is out of reach", 2}};
  for (auto [level, thing, complaint, round] : cases) {
    play::Script script = play::ScriptFor({.name = level, .fingers = 1});
    int rounds = 0;
    play::Hand hand([&] {
      if (rounds >= round) play::Find(thing).SetPosition({50, 0});
      NextFrameOfGame();
    });
    std::string failure = play::Play(script, hand, [&](auto& line) { rounds += line.words[0] == "fumble"; });
    EXPECT_NE(failure.find(complaint), failure.npos) << level << ": " << failure;
    GameController::ResetGameState();
  }
}
