// Benchmark of drawing a pile of 150 toys with a software renderer, in a window of 540 x 1170. The unit is a "layer":
// the time for one translucent image over the whole screen. At most 3 are allowed at rest and while a toy is picked.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <ctime>
#include <numeric>

#include "engine/assets/package.h"
#include "engine/camera.h"
#include "engine/draw/device.h"
#include "engine/draw/frame.h"
#include "engine/draw/scene.h"
#include "engine/room.h"
#include "engine/run/frame.h"
#include "pile.h"

namespace {

using namespace engine;

constexpr int width = 540, height = 1170;

// Runs the game, but times only the rendering. Counts the CPU time of all threads, as the driver has several.
std::vector<double> Frames(int count, bool areWhole = false) {
  std::vector<double> milliseconds;
  for (int i = 0; i < count; i++) {
    NextFrameOfGame();
    if (areWhole) draw::DrawAllAnew();
    const std::clock_t begin = std::clock();
    inside::DrawScene();
    glFinish();
    milliseconds.push_back(double(std::clock() - begin) * 1e3 / CLOCKS_PER_SEC);
  }
  return milliseconds;
}

double Percentile(std::vector<double> frames, double fraction) {
  std::ranges::sort(frames);
  return frames[size_t(double(frames.size() - 1) * fraction)];
}

struct Room {
  ~Room() { level.Destroy(); }

  Node Cover(float alpha) const {
    draw::Picture picture(width, height);
    for (int i = 0; i < width * height; i++) picture.Set(i % width, i / width, {0.8f, 0.7f, float(i % 64) / 64, alpha});
    Node cover = level.Create("Cover");
    cover.SetSprite(picture);
    cover.SetScale(2 * MainCamera()->Size() / cover.SpriteSize().y);
    cover.SetAngles(MainCamera().Angles());
    return cover;
  }

  Node level = Scene().Create("Level");
};

double OneLayer() {
  constexpr int layers = 8;
  Room room;
  const double bare = Percentile(Frames(30, true), 0.5);
  for (int i = 0; i < layers; i++) room.Cover(0.5f);
  return (Percentile(Frames(30, true), 0.5) - bare) / layers;
}

struct PileInRoom : Room {
  PileInRoom() {
    Cover(1).Add<Scenery>();
    level.Add<Shadows>()->style.onToys = 2;
  }
  void Settle() const {
    while (pile.Awake() > 0) NextFrameOfGame();
    do Frames(1);
    while (draw::RedrawnOfStage() > 0);
  }

  Pile pile{level, 150};
};

std::vector<double> AtRest() {
  PileInRoom room;
  room.Settle();
  return Frames(60);
}

// Each picked toy is outlined for a third of a second, and then flies off. Its neighbours slide into the gap.
std::vector<double> OnePicked() {
  PileInRoom room;
  std::vector<double> frames;
  for (int i = 0; i < 10; i++) {
    room.Settle();
    const int which = Random::Int(100, int(room.pile.toys.size()));
    Ref<Toy> toy = room.pile.toys[size_t(which)].Get<Toy>();
    toy->SetOutlined(true);
    std::ranges::copy(Frames(20), std::back_inserter(frames));
    toy->SetOutlined(false);
    room.pile.Take(which);
    std::ranges::copy(Frames(40), std::back_inserter(frames));
  }
  return frames;
}

std::vector<double> AllMoving() {
  PileInRoom room;
  return Frames(60);
}

void Draw(benchmark::State& state, std::vector<double> (*play)()) {
  for (auto _ : state) {
    const double layer = OneLayer();
    const std::vector<double> frames = play();
    state.counters["layer_ms"] = layer;
    state.counters["usual"] = Percentile(frames, 0.5) / layer;
    state.counters["mean"] = std::reduce(frames.begin(), frames.end()) / double(frames.size()) / layer;
    state.counters["slowest_tenth"] = Percentile(frames, 0.9) / layer;
  }
}
BENCHMARK_CAPTURE(Draw, AtRest, AtRest)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Draw, OnePicked, OnePicked)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Draw, AllMoving, AllMoving)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int count, char** words) {
  benchmark::Initialize(&count, words);
  inside::OpenPackage("resources");
  draw::Open(draw::Display::Hidden, {width, height});
  draw::OpenIfHidden();
  draw::device.hasNoGpu = true;
  MainCamera().SetPosition({0, 13, 4.2f});
  MainCamera().SetAngles({72, 180, 0});
  MainCamera()->SetSize(7);
  benchmark::RunSpecifiedBenchmarks();
}
