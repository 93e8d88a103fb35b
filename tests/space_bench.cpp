// Benchmark of the 3D physics of a pile of 150 toys: CPU time per frame, and the time that the engine adds to Bullet's.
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

// Creates the pile. This is a part of entering a level, for which there are 150 ms.
void Enter(benchmark::State& state) {
  for (auto _ : state) {
    Node level = Scene().Create("Level");
    Pile pile(level, 150);
    inside::space->Update();
    level.Destroy();
  }
}

// The pile should come to rest within 4 s, whatever the random seed. A typical frame should take less than 4 ms.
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

// "ours_%": time spent in the engine's own code, in percent of Bullet's. It should stay below 10 during the first two
// seconds of the pile's fall.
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

// Removes a random toy from the pile every second, as a player who picks it.
void Picks(benchmark::State& state) {
  for (auto _ : state) {
    Node level = Scene().Create("Level");
    Pile pile(level, 150);
    while (pile.Awake() > 0) NextFrameOfGame();
    std::vector<double> frames;
    std::vector<int> woken(30);
    for (int& most : woken) {
      pile.Take(Random::Int(0, int(pile.toys.size())));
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
