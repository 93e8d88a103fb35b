// Benchmark of frames while the player scrolls through all levels on the home screen.
#include <benchmark/benchmark.h>

#include "data/server_config.h"
#include "engine/assets/package.h"
#include "engine/run/frame.h"
#include "engine/touch/fingers.h"
#include "game/services.h"
#include "game/view.h"
#include "play/milliseconds.h"

namespace {

// Builds a text such as {"Levels": [{"levelId": "A"}, {"levelId": "B"}]}, with one entry for each
// member of the "levels" table, and binds it as the game's data.
void BindAllLevels() {
  inside::OpenPackage("resources");
  Global::LoadLocalConfig = true;
  ConfigManager::Instance()->FetchAndFillOnlineData();
  Json list = Json::Object();
  for (const Json::Member& level : GameData::LevelRows().Find("levels")->AllMembers())
    list["Levels"].Add(Json::Object())["levelId"] = level.name;
  GameData::BindCalmoGameData(list.ToText());
}

void ScrollThroughAllLevels(benchmark::State& state) {
  BindAllLevels();
  ViewController::ShowView("HomeView_v2", false, {1});
  int frame = 0;
  double longest = 0;
  for (auto _ : state) {
    // Steps 1 to 7 move the finger from y = 830 to 1610, step 8 lifts it, and steps 9 to 39 pass
    // without touches. The 1200 iterations thus make 30 swipes.
    int step = frame++ % 40;  // a swipe every two thirds of a second
    if (step == 0) PressFinger(0, {560, 700});
    else if (step < 8) MoveFinger(0, {560, 700 + 130.f * float(step)});
    else if (step == 8) LiftFinger(0);
    // The benchmark reports a mean, in which a single slow frame would disappear.
    longest = std::max(longest, play::Milliseconds(NextFrameOfGame));
  }
  state.counters["longest_ms"] = longest;
  ViewController::CloseAllView();
}
BENCHMARK(ScrollThroughAllLevels)->Unit(benchmark::kMicrosecond)->Iterations(1200);

}  // namespace

BENCHMARK_MAIN();
