// How the game starts: when the home screen is there, and the longest frame on the way. People notice one from about 50
// ms on. What the graphics processor does isn't counted, as it may be missing here, nor is the first frame: nothing
// moves yet.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/assets/package.h"
#include "engine/draw/gpu.h"
#include "engine/draw/scene.h"
#include "engine/log.h"
#include "engine/run/frame.h"
#include "engine/store/files.h"
#include "engine/time.h"
#include "game/start.h"
#include "game/view.h"
#include "worked.h"

namespace {

double Milliseconds(auto work) {
  double begin = Worked();
  work();
  return Worked() - begin;
}

void Start(benchmark::State& state) {
  auto frame = [] {
    NextFrameAtOnce();
    inside::DrawScene();
  };
  double first = 0, longest = 0;
  for (auto _ : state) {
    GameLauncher::Instance();
    first = Milliseconds(frame);
    while (!ViewController::FindView("HomeView_v2") || ViewController::FindTopView("SplashView")) {
      glFinish();
      longest = std::max(longest, Milliseconds(frame));
    }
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
  draw::Open(draw::Display::Hidden, {Screen().width, Screen().height});
  benchmark::RunSpecifiedBenchmarks();
  std::filesystem::remove_all(player);
}
