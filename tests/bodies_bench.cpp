// Benchmark of a 2D physics step, and of the time that the engine adds to Box2D's.
#include <benchmark/benchmark.h>

#include "engine/bodies/bodies.h"
#include "engine/bodies/box2d_body.h"
#include "engine/run/frame.h"
#include "engine/time.h"
#include "engine/touch/contacts.h"

namespace {

using namespace engine;

// A pile of boxes in a bin. "ours_%" is the engine's own time relative to Box2D's, and should stay below 5.
void Heap(benchmark::State& state) {
  Node level = Scene().Create("Level");
  auto box = [&](Vec middle, Vec size) {
    Node node = level.Create("Box");
    node.SetPosition(middle);
    node.Add<BoxCollider>()->SetSize(size);
    return node;
  };
  box({0, -8.5f}, {12, 1});
  box({-5.5f, 0}, {1, 60});
  box({5.5f, 0}, {1, 60});
  for (int i = 0; i < state.range(0); i++) box({float(i % 10) - 4.5f, float(i / 10) - 7}, {0.6f, 0.4f}).Add<Body>();
  for (int i = 0; i < 300; i++) NextFrameOfGame();

  auto timed = [](auto step) {
    for (inside::Box2DBody* solid : inside::box2dBodies) solid->body->SetAwake(true);
    auto begin = std::chrono::steady_clock::now();
    step();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
  };
  std::vector<double> all, box2d;
  for (auto _ : state) {
    box2d.push_back(timed([] { inside::world->Step(PhysicsStep().count()); }));
    all.push_back(timed([] {
      inside::StepBodies(PhysicsStep());
      inside::StepContacts();
    }));
    state.SetIterationTime(all.back());
  }
  auto median = [](std::vector<double>& times) {  // ignores steps that other programs have slowed down
    std::ranges::nth_element(times, times.begin() + times.size() / 2);
    return times[times.size() / 2];
  };
  state.counters["ours_%"] = (median(all) / median(box2d) - 1) * 100;
  level.Destroy();
  NextFrameOfGame();
}
BENCHMARK(Heap)->Arg(40)->Arg(200)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
