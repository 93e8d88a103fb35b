// Benchmark of changing levels: leaving the old one, creating the new one, and drawing its first frame. Players notice
// 150 ms and more. With "--small", it renders as in a window of 540 x 1170 without a GPU; with "--first", each level is
// entered only once. Results named "LEVEL/rest" are frames without touches; "redrawn" is the fraction of the screen
// that they redraw.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "engine/assets/package.h"
#include "engine/draw/device.h"
#include "engine/draw/frame.h"
#include "engine/draw/scene.h"
#include "engine/draw/warm_up.h"
#include "engine/log.h"
#include "engine/run/frame.h"
#include "game/services.h"
#include "play/game.h"

namespace {

using namespace engine;

void GoTo(benchmark::State& state, const std::string& level, const std::string& other) {
  for (auto _ : state) {
    state.PauseTiming();
    GameController::ResetGameState();
    GameController::SelectLevel(other);
    for (int i = 0; i < 5; i++) NextFrameOfGame();  // frees the images of the measured level
    inside::DrawScene();
    glFinish();
    state.ResumeTiming();
    GameController::ResetGameState();
    GameController::SelectLevel(level);
    NextFrameOfGame();
    inside::DrawScene();
    glFinish();
  }
}

void Rest(benchmark::State& state, const std::string& level) {
  GameController::ResetGameState();
  GameController::SelectLevel(level);
  for (int i = 0; i < 300; i++) NextFrameOfGame();  // until the level's intro is over
  auto frame = [] { NextFrameOfGame(), inside::DrawScene(), glFinish(); };
  frame();
  float redrawn = 0;
  for (auto _ : state) frame(), redrawn += draw::Redrawn();
  state.counters["redrawn"] = redrawn / float(state.iterations());
}

// Measures the shader warm-up. The splash screen runs one step of it per frame, so the longest step is the longest
// delay.
void Rehearse(benchmark::State& state) {
  using Clock = std::chrono::steady_clock;
  std::chrono::duration<double, std::milli> longest{};
  draw::OpenIfHidden();
  for (auto _ : state)
    for (auto begin = Clock::now(); draw::WarmUpNext(); begin = Clock::now()) {
      glFinish();
      longest = std::max<decltype(longest)>(longest, Clock::now() - begin);
    }
  state.counters["longest_ms"] = longest.count();
}
BENCHMARK(Rehearse)->Iterations(1)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

}  // namespace

int main(int count, char** words) {
  benchmark::Initialize(&count, words);
  inside::OpenPackage("resources");
  ListenToLog([](LogLevel level, const std::string&) { return level == LogLevel::Error; });
  auto has = [&](std::string_view option) { return std::find(words, words + count, option) != words + count; };
  draw::Open(draw::Display::Hidden, has("--small") ? Vec(540, 1170) : Vec(Screen().width, Screen().height));
  draw::device.hasNoGpu = draw::device.isSmall = has("--small");
  play::Start("TurnOnLight");  // starts the game as a new player, and loads all tables
  const std::vector<std::string> levels = GameData::LevelIds(GameCategoryEnum::CalmoGame);
  for (const std::string& level : levels) {
    auto add = [&](const std::string& name, int times, auto... how) {
      benchmark::RegisterBenchmark(name.c_str(), how...)
          ->Iterations(times)
          ->MeasureProcessCPUTime()  // includes the threads of a software renderer
          ->Unit(benchmark::kMillisecond);
    };
    add(level, has("--first") ? 1 : 10, GoTo, level, levels[level == levels[0]]);
    add(level + "/rest", 60, Rest, level);
  }
  benchmark::RunSpecifiedBenchmarks();
}
