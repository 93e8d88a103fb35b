// Checks that rough play detects a node that got lost, and a coroutine that never waits.
#include "play/rough_play.h"

#include <gtest/gtest.h>

#include "engine/assets/package.h"
#include "engine/run/frame.h"
#include "game/game_controller.h"
#include "play/stage.h"
#include "play/watchdog.h"

namespace {

struct NeverWaits : Component {
  NeverWaits() { Run(Play()); }
  Sequence Play() {
    // The condition never holds in the early rounds, but the co_await makes this a coroutine. As
    // `rounds` is volatile, the compiler can't drop the loop.
    for (volatile int rounds = 0;; rounds = rounds + 1)
      if (rounds < 0) co_await NextFrame;
  }
};

}  // namespace

TEST(RoughPlay, FailsWhenANeededNodeIsMissing) {
  inside::OpenPackage("resources");
  struct {
    const char *level, *node, *complaint;
    void (*lose)(Node);
  } cases[] = {{"Jewelry", "Necklace", "not won\n  passed over: ", [](Node node) { node.Hide(); }},
               {"FoxPlate", "Ring4", "Ring4 is out of reach", [](Node node) { node.SetPosition({50, 0}); }}};
  // The fixed seed makes both cases play the same way in each run.
  for (auto [level, node, complaint, lose] : cases) {
    play::Script script = play::ScriptFor({.name = level, .fingers = 1});
    int rounds = 0;
    play::Hand hand([&] {
      // From the second "meddle" line on, the node is lost again whenever the hand asks for a
      // frame, so restarting the level doesn't bring it back.
      if (rounds > 1) lose(play::Find(node));
      NextFrameOfGame();
    });
    std::string failure = play::Play(script, hand, [&](auto& line) { rounds += line.words[0] == "meddle"; });
    EXPECT_NE(failure.find(complaint), failure.npos) << level << ": " << failure;
    GameController::ResetGameState();
  }
}

// The death test runs in a child process, which must exit with code 1 and name both the level and
// the coroutine on stderr.
TEST(RoughPlay, ReportsAFrameThatNeverEnds) {
  EXPECT_EXIT(
      {
        const play::Watchdog watchdog("Jewelry", 0.01s);
        Scene().Create("NeverWaits").Add<NeverWaits>();
      },
      testing::ExitedWithCode(1), "Jewelry.*\n(.*\n)*.*NeverWaits::Play");
}
