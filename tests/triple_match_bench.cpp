// Benchmark of the largest pile in triple match, on a screen of 540 x 1170: game logic with physics, rendering, and
// entering the level.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <iostream>

#include "engine/assets/package.h"
#include "engine/draw/device.h"
#include "engine/draw/frame.h"
#include "engine/draw/scene.h"
#include "engine/draw/warm_up.h"
#include "engine/log.h"
#include "engine/run/frame.h"
#include "engine/space.h"
#include "game/services.h"
#include "game/view.h"
#include "play/game.h"
#include "play/hand.h"
#include "play/milliseconds.h"
#include "play/pile.h"
#include "play/stage.h"

namespace {

using Times = std::vector<double>;

double Percentile(std::span<const double> all, double fraction) {
  Times times(all.begin(), all.end());
  std::ranges::sort(times);
  return times[size_t(fraction * double(times.size() - 1))];
}

// CPU time, including the threads of a software renderer
double TimeToDraw() {
  return play::Milliseconds([] { inside::DrawScene(), glFinish(); }, CLOCK_PROCESS_CPUTIME_ID);
}

void OpenGame() {
  draw::Open(draw::Display::Hidden, {540, 1170});
  draw::OpenIfHidden();
  draw::device.hasNoGpu = true;
  while (draw::WarmUpNext()) continue;
  play::Start("TurnOnLight");  // starts as a new player, before anything reads the real saved game
}

// The time for drawing one more translucent layer over the whole screen
double TimeOfLayer() {
  auto usual = [](int veils) {
    for (int i = 0; i < veils; i++) ViewController::ShowView("MaskForm");
    Times times(30);
    std::ranges::generate(times, [] { return draw::DrawAllAnew(), TimeToDraw(); });
    ViewController::CloseAllView();
    return Percentile(times, 0.5);
  };
  GameController::ResetGameState();
  return (usual(9) - usual(1)) / 8;
}

void Enter() {
  play::StartInCategory("TripleMatch", "60");
  NextFrameOfGame();
  TimeToDraw();
}

bool IsAsleep() {
  return std::ranges::all_of(play::Find("Items").All<Body3D>(), [](auto body) { return body->IsAtRest(); });
}

// A simulated hand that measures each frame
struct Watch {
  Times rules, pictures;
  play::Hand hand{[this] {
    rules.push_back(play::Milliseconds(NextFrameOfGame));
    pictures.push_back(TimeToDraw());
  }};

  void LetSettle() {
    while (!IsAsleep()) hand.Wait(0s);
  }
  void Tap(Vec point) { hand.Press(point), hand.Wait(0.2s), hand.Lift(), hand.Wait(0.8s); }
};

// The shortest time of each frame in several runs: the game runs the same way each time, but other programs slow down
// some frames.
struct Best {
  size_t frames = 0;
  double layer = INFINITY, rules[2000], pictures[2000];

  Best() { std::ranges::fill(rules, INFINITY), std::ranges::fill(pictures, INFINITY); }
  void Add(const Watch& watch, double ofLayer) {
    auto lower = [](double a, double b) { return std::min(a, b); };
    frames = watch.rules.size();
    layer = std::min(layer, ofLayer);
    std::ranges::transform(watch.rules, rules, rules, lower);
    std::ranges::transform(watch.pictures, pictures, pictures, lower);
  }
};

void PlayOnce(Best& best, bool isSettled, void (*play)(Watch&)) {
  OpenGame();
  const double layer = TimeOfLayer();
  Enter();
  if (Watch before; isSettled) before.LetSettle(), before.hand.Wait(2s);
  Watch watch;
  play(watch);
  best.Add(watch, layer);
}

// The rules should take at most 4 ms in a typical frame. Rendering should cost at most three layers at rest and while a
// toy is picked. Each run is a new process, so that work which is only slow at first is measured each time.
void Play(benchmark::State& state, bool isSettled, void (*play)(Watch&)) {
  void* shared = mmap(nullptr, sizeof(Best), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  const Best& best = *new (shared) Best;
  for (auto _ : state) {
    std::cout.flush();
    if (const pid_t player = fork(); player != 0) waitpid(player, nullptr, 0);
    else PlayOnce(*static_cast<Best*>(shared), isSettled, play), std::exit(0);
  }
  const std::span rules(best.rules, best.frames), pictures(best.pictures, best.frames);
  auto layers = [&](double fraction) { return Percentile(pictures, fraction) / best.layer; };
  state.counters = {{"game_s", double(best.frames) / 60},
                    {"rules_ms", Percentile(rules, 0.5)},
                    {"rules_worst_ms", Percentile(rules, 1)},
                    {"layer_ms", best.layer},
                    {"layers", layers(0.5)},
                    {"layers_9_of_10", layers(0.9)},
                    {"layers_99_of_100", layers(0.99)},
                    {"layers_worst", layers(1)}};
}

void Drop(Watch& watch) { watch.LetSettle(); }  // should take at most 4 s
void Rest(Watch& watch) { watch.hand.Wait(2s); }
void Picks(Watch& watch) {
  for (int i = 0; i < 4; i++)
    for (const std::string& kind : play::NextPicks({}))
      if (auto point = play::WhereToPick(kind)) watch.Tap(*point);
}
void Fan(Watch& watch) { watch.Tap(play::ScreenPointOf(play::Find("Fan"))), watch.LetSettle(); }

// Should take at most 150 ms of real time.
void Entering(benchmark::State& state) {
  OpenGame();
  for (auto _ : state) {
    state.PauseTiming();
    play::Start("TurnOnLight");
    for (int i = 0; i < 5; i++) NextFrameOfGame();  // frees the images of the measured level
    TimeToDraw();
    state.ResumeTiming();
    Enter();
  }
}

#define PLAYS Iterations(5)->Unit(benchmark::kMillisecond)
BENCHMARK_CAPTURE(Play, Drop, false, Drop)->PLAYS;
BENCHMARK_CAPTURE(Play, Rest, true, Rest)->PLAYS;
BENCHMARK_CAPTURE(Play, Picks, true, Picks)->PLAYS;
BENCHMARK_CAPTURE(Play, Fan, true, Fan)->PLAYS;
BENCHMARK(Entering)->Iterations(10)->UseRealTime()->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

}  // namespace

int main(int count, char** words) {
  benchmark::Initialize(&count, words);
  inside::OpenPackage("resources");
  ListenToLog([](LogLevel level, const std::string&) { return level == LogLevel::Error; });
  benchmark::RunSpecifiedBenchmarks();
}
