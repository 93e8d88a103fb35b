// Benchmark of brushes on the CPU: the time per frame for layers that cover a third of the screen.
#include <benchmark/benchmark.h>

#include <cmath>

#include "engine/assets/texture.h"
#include "engine/coverage.h"
#include "engine/objects/object.h"
#include "engine/paint/brushes.h"
#include "engine/run/frame.h"

namespace {

using namespace engine;

struct Carpet {
  Node stage = Scene().Create("Stage"), tool = stage.Create("Tool");
  std::vector<Ref<CoverageLayer>> layers;

  Carpet(int count, float radius) {
    constexpr int width = 825, height = 1270;
    auto texture = std::make_shared<inside::Texture>();
    const Page white{width, height, std::vector<std::uint8_t>(width * height * 4, 255)};
    texture->bytes = std::make_shared<const std::vector<std::uint8_t>>(Pack(white));
    inside::Sprite picture{"Carpet", texture, {0, 0, width, height}, {width / 2, height / 2}, 135};
    auto sprite = std::make_shared<inside::Sprite>(picture);
    for (int i = 0; i < count; i++) {
      Node node = stage.Create("Layer");
      inside::Object::Of(node)->sprite = sprite;
      layers.push_back(node.Add<CoverageLayer>());
    }
    tool.Add<Brush>()->SetRadius(radius);
    NextFrameOfGame();
  }
  ~Carpet() {
    stage.Destroy();
    NextFrameOfGame();
  }

  // Rubs to and fro. The layers restart before they are wiped off completely.
  void Rub(int frame) {
    if (frame % 200 == 0)
      for (auto& layer : layers) layer->BeginWiping();
    float way = float(frame % 200) / 200;
    tool.SetPosition({std::sin(way * 40) * 2.5f, 4 - way * 8});
    inside::UseBrushes();
    for (auto& layer : layers) benchmark::DoNotOptimize(layer->AlphaRatio());
  }
};

// One brush on one layer, and the calculation of what is left. The argument is the brush's radius in hundredths of a
// unit. A normal brush should take less than 20 µs.
void Dab(benchmark::State& state) {
  Carpet carpet(1, float(state.range(0)) / 100);
  int frame = 0;
  for (auto _ : state) carpet.Rub(frame++);
}
BENCHMARK(Dab)->Arg(30)->Arg(60)->Arg(90)->Unit(benchmark::kMicrosecond);

void DabOnTwelveLayers(benchmark::State& state) {
  Carpet carpet(12, 0.9f);
  int frame = 0;
  for (auto _ : state) carpet.Rub(frame++);
}
BENCHMARK(DabOnTwelveLayers)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
