// Players leave levels whenever they like. Nothing of a level may stay behind: each is left forty times, at all stages
// of its play script, without an error, and afterwards there is as much of everything as before.
#include <gtest/gtest.h>

#include "engine/inside.h"
#include "engine/log.h"
#include "engine/messages.h"
#include "engine/objects/life.h"
#include "engine/run/frame.h"
#include "engine/time.h"
#include "game/level.h"
#include "play/game.h"
#include "play/script.h"
#include "under_test.h"

namespace {

constexpr int times = 40;

struct Count {
  int things = 0, components = 0, moves = 0, functions = 0, listeners = 0;
  bool isLoopHeard = false;
  bool operator==(const Count&) const = default;
};
std::ostream& operator<<(std::ostream& out, const Count& count) {
  return out << count.things << " things, " << count.components << " components, " << count.moves << " moves, "
             << count.functions << " functions, " << count.listeners << " listeners"
             << (count.isLoopHeard ? ", and a sound that goes on" : "");
}

void Add(inside::Object& thing, Count& count) {
  count.things++;
  count.components += int(thing.components.size());
  count.moves += thing.tweens;
  for (const Component* component : thing.components)
    count.functions += int(inside::Life::Of(component).functions.size());
  for (inside::Object* child : thing.children) Add(*child, count);
}

Count CountAll() {
  Count count{.listeners = inside::CountListeners(), .isLoopHeard = SoundMgr::LoopSoundPlayer().IsPlaying()};
  Add(*inside::RootObject(), count);
  return count;
}

struct Leaves {};  // in the middle of whatever the hand is doing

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
  ViewController::CloseTopView(ViewController::FindTopView("AdForm"));  // nobody can leave behind an ad
  GameController::ResetGameState();
  play::Hand(NextFrameOfGame).Lift();
  return {frames, failure};
}

// What belongs to the game itself may take its time: a sound that was stopped is forgotten when it would have ended.
void WaitFor(const Count& count) {
  for (int i = 0; i < 600 && CountAll() != count; i++) NextFrameOfGame();
}

}  // namespace

TEST(Level, LeavesNothingBehind) {
  const play::Script script = play::ReadScript(play::FindScript(LevelUnderTest()));
  const auto [length, failure] = PlayUntil(script, -1);
  if (!failure.empty()) GTEST_SKIP() << failure;                             // a test of its own tells of that
  ViewController::CloseTopView(ViewController::ShowTopView("MaskForm", 0));  // makes the layer of pop-ups
  WaitFor({});
  const Count before = CountAll();
  for (int i = 0; i < times; i++) {
    int frame = length * i / times;
    PlayUntil(script, frame);
    WaitFor(before);
    ASSERT_EQ(CountAll(), before) << "left after " << frame << " frames";
    ASSERT_EQ(TimeScale(), 1);
  }
}
