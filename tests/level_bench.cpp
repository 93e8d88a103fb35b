// How long the screen stays covered when the player goes on to a level: leaving the old one, making the new one and
// drawing it for the first time. People notice from about 150 ms on.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "engine/assets/package.h"
#include "engine/draw/gpu.h"
#include "engine/draw/scene.h"
#include "engine/log.h"
#include "engine/run/frame.h"
#include "game/services.h"
#include "play/game.h"

namespace {

using namespace engine;

void GoTo(benchmark::State& state, int level, int other) {
  for (auto _ : state) {
    state.PauseTiming();
    GameController::ResetGameState();
    GameController::SelectLevel(other);
    for (int i = 0; i < 5; i++) NextFrameOfGame();  // its pictures are forgotten meanwhile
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

}  // namespace

int main(int count, char** words) {
  benchmark::Initialize(&count, words);
  inside::OpenPackage("resources");
  ListenToLog([](LogLevel level, const std::string&) { return level == LogLevel::Error; });
  draw::Open(draw::Display::Hidden, {Screen().width, Screen().height});
  play::Start("TurnOnLight");  // as a new player, with all tables
  const std::vector<std::string> levels = GameData::LevelIds(GameCategoryEnum::CalmoGame);
  for (int i = 0; i < int(levels.size()); i++)
    benchmark::RegisterBenchmark(levels[i].c_str(), GoTo, i + 1, (i + 1) % int(levels.size()) + 1)
        ->MeasureProcessCPUTime()  // what the threads do that draw in place of a graphics processor counts too
        ->Unit(benchmark::kMillisecond);
  benchmark::RunSpecifiedBenchmarks();
}
