// What bodies cost in a physics step, and how much of it is ours and not Box2D's.
#include <benchmark/benchmark.h>

#include "engine/bodies/bodies.h"
#include "engine/bodies/solid.h"
#include "engine/run/frame.h"
#include "engine/touch/contacts.h"

namespace {

using namespace engine;

// A heap of boxes in a bin. Our share, "ours_%", stays below 5.
void Heap(benchmark::State& state) {
  Node level = Scene().Create("Level");
  auto box = [&](Vec middle, Vec size) {
    Node thing = level.Create("Box");
    thing.SetPosition(middle);
    thing.Add<BoxCollider>()->SetSize(size);
    return thing;
  };
  box({0, -8.5f}, {12, 1});
  box({-5.5f, 0}, {1, 60});
  box({5.5f, 0}, {1, 60});
  for (int i = 0; i < state.range(0); i++)
    box({float(i % 10) - 4.5f, float(i / 10) - 7}, {0.6f, 0.4f}).Add<Body>();
  for (int i = 0; i < 300; i++) NextFrameOfGame();

  double all = 0, box2d = 0;
  for (auto _ : state) {
    for (inside::Solid* solid : inside::solids) solid->body->SetAwake(true);
    auto begin = std::chrono::steady_clock::now();
    inside::StepBodies(PhysicsStep());
    inside::StepContacts();
    double time = std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
    state.SetIterationTime(time);
    all += time;
    box2d += inside::world->box.GetProfile().step / 1000;
  }
  state.counters["ours_%"] = (all / box2d - 1) * 100;
  level.Destroy();
  NextFrameOfGame();
}
BENCHMARK(Heap)->Arg(40)->Arg(200)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
