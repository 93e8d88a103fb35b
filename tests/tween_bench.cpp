// Benchmark of frames in which a thousand nodes are animated.
#include <benchmark/benchmark.h>

#include "engine/node.h"
#include "engine/run/frame.h"

using namespace engine;

namespace {

// All nodes hang under one "World", so the callers remove the whole scene by destroying the parent
// of the first node.
std::vector<Node> AddNodes(int count) {
  Node world = Scene().Create("World");
  std::vector<Node> nodes;
  for (int i = 0; i < count; i++) nodes.push_back(world.Create("Thing"));
  return nodes;
}

template <class F> void FramesWhile(benchmark::State& state, F begin) {
  auto nodes = AddNodes(1000);
  // Endless tweens keep all thousand nodes moving, however many iterations the library chooses to
  // run.
  for (Node node : nodes) begin(node).ThereAndBack(Looping);
  for (auto _ : state) NextFrameOfGame();
  // Cleaning up stands after the loop, so it is not timed.
  nodes[0].Parent().Destroy();
  NextFrameOfGame();
}

void Moving(benchmark::State& state) {
  FramesWhile(state, [](Node node) { return node.MoveTo({3, 4}, 2s); });
}
void Turning(benchmark::State& state) {
  FramesWhile(state, [](Node node) { return node.RotateTo({.z = 90}, 2s); });
}
void Fading(benchmark::State& state) {
  FramesWhile(state, [](Node node) { return node.FadeTo(0, 2s); });
}
BENCHMARK(Moving)->Unit(benchmark::kMicrosecond);
BENCHMARK(Turning)->Unit(benchmark::kMicrosecond);
BENCHMARK(Fading)->Unit(benchmark::kMicrosecond);

void BeginAndEndAThousand(benchmark::State& state) {
  auto nodes = AddNodes(1000);
  for (auto _ : state) {
    // A tween of 0 s still needs one frame, so each iteration begins a thousand tweens and the
    // next frame ends them.
    for (Node node : nodes) node.MoveTo({3, 4}, 0s);
    NextFrameOfGame();
  }
  nodes[0].Parent().Destroy();
}
BENCHMARK(BeginAndEndAThousand)->Unit(benchmark::kMicrosecond);

void DestroyAThousandThatMove(benchmark::State& state) {
  for (auto _ : state) {
    // Only the destruction and the frame after it are timed. The tweens of 1 s have not run a
    // single frame by then.
    state.PauseTiming();
    auto nodes = AddNodes(1000);
    for (Node node : nodes) node.MoveTo({3, 4}, 1s);
    state.ResumeTiming();
    nodes[0].Parent().Destroy();
    NextFrameOfGame();
  }
}
BENCHMARK(DestroyAThousandThatMove)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
