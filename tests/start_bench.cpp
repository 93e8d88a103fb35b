// Benchmark of starting the game in its window: the time until the home screen appears, and how long the first frame
// and the longest later frame take. Players notice a frame of 50 ms and more. Frames are measured in CPU time of the
// main thread, so the threads of a software renderer aren't counted.
#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/assets/package.h"
#include "engine/log.h"
#include "engine/run/window.h"
#include "engine/store/files.h"
#include "engine/time.h"
#include "game/start.h"
#include "game/view.h"
#include "play/milliseconds.h"

namespace {

void Start(benchmark::State& state) {
  auto frame = [] { NextFrameInWindow(); };
  double first = 0, longest = 0;
  for (auto _ : state) {
    GameLauncher::Instance();
    first = play::Milliseconds(frame);
    while (!ViewController::FindView("HomeView_v2") || ViewController::FindTopView("SplashView"))
      longest = std::max(longest, play::Milliseconds(frame));
  }
  state.counters["seconds"] = TimeSinceStart().count();
  state.counters["firstFrame"] = first;
  state.counters["longestFrame"] = longest;
}
BENCHMARK(Start)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int count, char** words) {
  benchmark::Initialize(&count, words);
  std::string player = std::filesystem::temp_directory_path() / "calmo-start-XXXXXX";
  if (!mkdtemp(player.data())) return 1;
  UseDataFolder(player);
  inside::OpenPackage("resources");
  ListenToLog([](LogLevel level, const std::string&) { return level == LogLevel::Error; });
  setenv("SDL_AUDIODRIVER", "dummy", 0);  // there may be no sound card
  if (OpenGameWindow("Calmo")) benchmark::RunSpecifiedBenchmarks();
  else std::puts("There is no display: xvfb-run gives one");
  std::filesystem::remove_all(player);
}
