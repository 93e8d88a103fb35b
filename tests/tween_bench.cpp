// Benchmark of frames in which a thousand nodes are animated.
#include <benchmark/benchmark.h>

#include "engine/node.h"
#include "engine/run/frame.h"

using namespace engine;

namespace {

std::vector<Node> Things(int count) {
  Node world = Scene().Create("World");
  std::vector<Node> things;
  for (int i = 0; i < count; i++) things.push_back(world.Create("Thing"));
  return things;
}

template <class F> void FramesWhile(benchmark::State& state, F begin) {
  auto things = Things(1000);
  for (Node thing : things) begin(thing).ThereAndBack(Looping);
  for (auto _ : state) NextFrameOfGame();
  things[0].Parent().Destroy();
  NextFrameOfGame();
}

void Moving(benchmark::State& state) {
  FramesWhile(state, [](Node thing) { return thing.MoveTo({3, 4}, 2s); });
}
void Turning(benchmark::State& state) {
  FramesWhile(state, [](Node thing) { return thing.RotateTo({.z = 90}, 2s); });
}
void Fading(benchmark::State& state) {
  FramesWhile(state, [](Node thing) { return thing.FadeTo(0, 2s); });
}
BENCHMARK(Moving)->Unit(benchmark::kMicrosecond);
BENCHMARK(Turning)->Unit(benchmark::kMicrosecond);
BENCHMARK(Fading)->Unit(benchmark::kMicrosecond);

void BeginAndEndAThousand(benchmark::State& state) {
  auto things = Things(1000);
  for (auto _ : state) {
    for (Node thing : things) thing.MoveTo({3, 4}, 0s);
    NextFrameOfGame();
  }
  things[0].Parent().Destroy();
}
BENCHMARK(BeginAndEndAThousand)->Unit(benchmark::kMicrosecond);

void DestroyAThousandThatMove(benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    auto things = Things(1000);
    for (Node thing : things) thing.MoveTo({3, 4}, 1s);
    state.ResumeTiming();
    things[0].Parent().Destroy();
    NextFrameOfGame();
  }
}
BENCHMARK(DestroyAThousandThatMove)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
