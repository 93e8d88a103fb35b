// What a pile of 150 toys costs, in time of the processor, and how much of it is ours and not Bullet's.
#include <benchmark/benchmark.h>

#include <numeric>

#include "engine/assets/package.h"
#include "engine/run/frame.h"
#include "engine/space/world.h"
#include "engine/time.h"
#include "engine/touch/contacts.h"
#include "pile.h"
#include "play/milliseconds.h"

namespace {

using namespace engine;
using play::Milliseconds;

void Tell(benchmark::State& state, std::vector<double> frames) {
  std::ranges::sort(frames);
  state.counters["usual_ms"] = frames[frames.size() / 2];
  state.counters["worst_ms"] = frames.back();
}

// The pile's share of the 150 ms in which a level is entered.
void Enter(benchmark::State& state) {
  for (auto _ : state) {
    Node level = Scene().Create("Level");
    Pile pile(level, 150);
    inside::space->Update();
    level.Destroy();
  }
}

// However it is dealt, it sleeps within 4 s, and a usual frame takes less than 4 ms.
void Drop(benchmark::State& state) {
  for (auto _ : state) {
    Node level = Scene().Create("Level");
    Pile pile(level, 150, int(state.range()));
    std::vector<double> frames;
    while (pile.Awake() > 0) frames.push_back(Milliseconds(NextFrameOfGame));
    state.counters["asleep_after_s"] = double(frames.size()) / 60;
    state.counters["asleep_ms"] = Milliseconds([] {
                                    for (int i = 0; i < 60; i++) NextFrameOfGame();
                                  }) /
                                  60;
    Tell(state, frames);
    level.Destroy();
  }
}

// "ours_%" stays below 10 over the first two seconds.
void OurShare(benchmark::State& state) {
  for (auto _ : state) {
    Node level = Scene().Create("Level");
    Pile pile(level, 150);
    inside::Space& space = *inside::space;
    const float step = PhysicsStep().count();
    space.Update();
    double ours = 0, bullet = 0;
    for (int i = 0; i < 100; i++) {
      ours += Milliseconds([&] { space.BeforeStep(); });
      bullet += Milliseconds([&] { space.Step(step); });
      ours += Milliseconds([&] { space.AfterStep(step), inside::StepContacts(); });
    }
    state.counters["ours_%"] = ours / bullet * 100;
    level.Destroy();
  }
}

// One toy after the other is taken from anywhere in the pile, one in a second.
void Picks(benchmark::State& state) {
  for (auto _ : state) {
    Node level = Scene().Create("Level");
    Pile pile(level, 150);
    while (pile.Awake() > 0) NextFrameOfGame();
    std::vector<double> frames;
    std::vector<int> woken(30);
    for (int& most : woken) {
      pile.Take(Random::Whole(0, int(pile.toys.size())));
      for (int i = 0; i < 60; i++) {
        frames.push_back(Milliseconds(NextFrameOfGame));
        most = std::max(most, pile.Awake());
      }
    }
    state.counters["woken"] = std::reduce(woken.begin(), woken.end()) / double(woken.size());
    state.counters["most_woken"] = std::ranges::max(woken);
    Tell(state, frames);
    level.Destroy();
  }
}

BENCHMARK(Enter)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(Drop)->DenseRange(1, 12)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(OurShare)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(Picks)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int count, char** words) {
  inside::OpenPackage("resources");
  benchmark::Initialize(&count, words);
  benchmark::RunSpecifiedBenchmarks();
}
