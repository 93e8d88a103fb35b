// For tests: starts the game, closes it, and records its analytics events.
#ifndef GAME_START_TEST_H
#define GAME_START_TEST_H

#include "data/player_test.h"
#include "engine/draw/gpu.h"
#include "engine/run/frame.h"
#include "foundation/engine_main_thread_dispatcher.h"
#include "game/services.h"
#include "game/start.h"
#include "game/start_gate.h"
#include "game/start_setup.h"
#include "game/view.h"
#include "play/game.h"
#include "services/launch_control.h"
#include "services/user_service.h"

struct Recorder : IEventLogger {
  inline static std::vector<std::string> events;
  inline static std::map<std::string, std::string> values;  // last parameters by event name: "level=3 won=True"
  void LogEvent(std::string_view name, const EventLogger::Parameters& said) override {
    std::string all;
    for (const auto& [key, value] : said) all += (all.empty() ? "" : " ") + key + "=" + std::get<std::string>(value);
    values[events.emplace_back(name)] = all;
  }
  static bool Heard(const std::string& name) { return std::ranges::find(events, name) != events.end(); }
};

class StartTest : public PlayerTest {
 protected:
  StartTest() {
    static const bool isRecorded = (EventLogger::AddEventLogger<Recorder>(), true);
    EXPECT_TRUE(isRecorded);
    draw::Open(draw::Display::None);  // without rendering, which would take longer than the tests themselves
  }
  ~StartTest() override {
    End();
    Use<QZUserService::IQZUserServiceSDK>();
    Use<AttributionService>();
    Use<StoreLookUp>();
    Global::SetRemoteConfig({});
  }

  // Starts the game, and returns the seconds until the home screen is open and the splash screen closed.
  float Start() {
    End();
    Seconds begin = TimeSinceStart();
    GameLauncher::Instance();
    for (int frame = 0; frame < 15 * 60 && (frame < 2 || !IsHome()); frame++) NextFrameOfGame();
    EXPECT_TRUE(IsHome());
    return (TimeSinceStart() - begin).count();
  }

  static bool IsHome() { return ViewController::FindView("HomeView_v2") && !ViewController::FindTopView("SplashView"); }

  // Simulates closing the game.
  static void End() {
    play::Kill();
    Recorder::events.clear();
    Recorder::values.clear();
    NextFrameOfGame();
  }
};

#endif
