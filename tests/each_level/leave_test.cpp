// Players may leave a level at any time, and nothing of it may stay behind. Each level is left forty times, at
// different stages of its play script. No error may be logged, and afterwards there must be as many nodes, components,
// tweens and so on as before.
#include <gtest/gtest.h>

#include "engine/inside.h"
#include "engine/log.h"
#include "engine/messages.h"
#include "engine/objects/component_state.h"
#include "engine/run/frame.h"
#include "engine/time.h"
#include "game/level.h"
#include "play/game.h"
#include "play/script.h"
#include "under_test.h"

namespace {

constexpr int times = 40;

struct Count {
  int nodes = 0, components = 0, moves = 0, functions = 0, listeners = 0;
  bool isLoopHeard = false;
  bool operator==(const Count&) const = default;
};
std::ostream& operator<<(std::ostream& out, const Count& count) {
  return out << count.nodes << " nodes, " << count.components << " components, " << count.moves << " moves, "
             << count.functions << " functions, " << count.listeners << " listeners"
             << (count.isLoopHeard ? ", and a sound that goes on" : "");
}

void Add(inside::Object& node, Count& count) {
  count.nodes++;
  count.components += int(node.components.size());
  count.moves += node.tweens;
  for (const Component* component : node.components)
    count.functions += int(inside::ComponentState::Of(component).functions.size());
  for (inside::Object* child : node.children) Add(*child, count);
}

Count CountAll() {
  Count count{.listeners = inside::CountListeners(), .isLoopHeard = SoundMgr::LoopSoundPlayer().IsPlaying()};
  Add(*inside::RootObject(), count);
  return count;
}

struct Leaves {};  // thrown to end the script, even in the middle of a gesture

struct Played {
  int frames = 0;
  std::string failure;
};
Played PlayUntil(const play::Script& script, int frame) {
  int frames = 0;
  std::string failure;
  play::Hand hand([&] {
    if (frames++ == frame) throw Leaves();
    NextFrameOfGame();
  });
  try {
    failure = play::Play(script, hand);
  } catch (const Leaves&) {
  }
  ListenToLog([frame](LogLevel level, const std::string& text) {
    if (level == LogLevel::Error) ADD_FAILURE() << "left after " << frame << " frames: " << text;
    return false;
  });
  ViewController::CloseTopView(ViewController::FindTopView("AdForm"));  // players can't leave while an ad is open
  GameController::ResetGameState();
  play::Hand(NextFrameOfGame).Lift();
  return {frames, failure};
}

// Waits until the counts match. The game's own objects may take a moment: a stopped sound is only removed when it would
// have ended.
void WaitFor(const Count& count) {
  for (int i = 0; i < 600 && CountAll() != count; i++) NextFrameOfGame();
}

}  // namespace

TEST(Level, LeavesNothingBehind) {
  const play::Script script = play::ReadScript(play::FindScript(LevelUnderTest()));
  const auto [length, failure] = PlayUntil(script, -1);
  if (!failure.empty()) GTEST_SKIP() << failure;  // the level's own test reports this failure
  ViewController::CloseTopView(ViewController::ShowTopView("MaskForm", 0));  // creates the pop-up layer, which stays
  WaitFor({});
  const Count before = CountAll();
  for (int i = 0; i < times; i++) {
    int frame = length * i / times;
    PlayUntil(script, frame);
    WaitFor(before);
    ASSERT_EQ(CountAll(), before) << "left after " << frame << " frames";
    ASSERT_TRUE(IsClockRunning());
  }
}
