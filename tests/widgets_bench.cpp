// Benchmark of a screen with 200 widgets: at rest, while a finger moves, and while a list changes pages; also drawing
// it, and opening a screen.
#include <benchmark/benchmark.h>

#include "engine/assets/package.h"
#include "engine/camera.h"
#include "engine/draw/frame.h"
#include "engine/draw/scene.h"
#include "engine/engine.h"
#include "engine/run/frame.h"
#include "engine/scroll.h"
#include "engine/touch/fingers.h"

namespace {

// Times single frames, drawing and the opening of a screen, with costly preparation kept in front
// of each timed loop. FullScreen adds copies of "Widgets" until widgets and texts together number
// at least 200, then runs one frame so that the work left over from creation isn't measured. Its
// destructor runs another frame after destroying the screen, so that the next benchmark doesn't
// pay for it. main opens the package first, as the screens need it.
struct FullScreen {
  Node screen = Scene().Create("Screens");
  FullScreen() {
    while (screen.All<Widget>().size() + screen.All<Text>().size() < 200) screen.CreateFrom("Widgets");
    NextFrameOfGame();
  }
  ~FullScreen() {
    screen.Destroy();
    NextFrameOfGame();
  }
};

void AtRest(benchmark::State& state) {
  FullScreen full;
  for (auto _ : state) NextFrameOfGame();
}
BENCHMARK(AtRest)->Unit(benchmark::kMicrosecond);

void UnderTheFinger(benchmark::State& state) {
  FullScreen full;
  float way = 0;
  PressFinger(0, {560, 1100});
  for (auto _ : state) {
    // The sine swings the finger between x = 160 and x = 960, and about 126 frames make one full
    // swing.
    MoveFinger(0, {560 + 400 * std::sin(way += 0.05f), 1100});
    NextFrameOfGame();
  }
  LiftFinger(0);
}
BENCHMARK(UnderTheFinger)->Unit(benchmark::kMicrosecond);

void PagesComeAndGo(benchmark::State& state) {  // 73 pages with four tiles each
  FullScreen full;
  Ref<PagedList> list = full.screen.All<PagedList>()[0];
  list->Init(73, [](Node page, int number) {
    for (Ref<Text> text : page.All<Text>()) text->SetNumber(number);
  });
  int page = 0;
  for (auto _ : state) {
    // The first jump goes to page 1, and page 72 is followed by page 0, so no jump stays on its
    // page.
    list->JumpTo(page = (page + 1) % 73);
    NextFrameOfGame();
  }
}
BENCHMARK(PagesComeAndGo)->Unit(benchmark::kMicrosecond);

void Drawn(benchmark::State& state) {
  FullScreen full;
  for (auto _ : state) draw::DrawAllAnew(), inside::DrawScene();
}
BENCHMARK(Drawn)->Unit(benchmark::kMicrosecond);

void Opened(benchmark::State& state) {
  Node screens = Scene().Create("Screens");
  for (auto _ : state) {
    Node screen = screens.CreateFrom("Widgets");
    screen.Destroy();
    NextFrameOfGame();
  }
}
BENCHMARK(Opened)->Unit(benchmark::kMicrosecond);

}  // namespace

int main(int count, char** words) {
  benchmark::Initialize(&count, words);
  inside::OpenPackage("resources");
  benchmark::RunSpecifiedBenchmarks();
}
