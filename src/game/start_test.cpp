// The whole start, from the first frame to the home screen, whatever other services say, and when they say nothing.
#include "game/start.h"

#include "data/player_test.h"
#include "data/release_mode_tool.h"
#include "engine/run/frame.h"
#include "foundation/engine_main_thread_dispatcher.h"
#include "game/game_manager.h"
#include "game/services.h"
#include "game/start_gate.h"
#include "game/start_setup.h"
#include "game/view.h"
#include "services/event_logger.h"
#include "services/launch_control.h"
#include "services/outside.h"

namespace {

template <class T> Answer<T> NoAnswer() { return Later<T>().Ask(); }

struct ScriptedUsers : UserService {
  std::optional<Reply> reply;
  explicit ScriptedUsers(std::optional<Reply> reply) : reply(std::move(reply)) {}
  Answer<Reply> Login(Question) override { return reply ? AnswerNextFrame(*reply) : NoAnswer<Reply>(); }
};
struct SilentAttribution : AttributionService {
  void Start(Settings, Callback<Attribution>) override {}
};
struct SilentLookUp : StoreLookUp {
  Answer<std::string> Ask() override { return NoAnswer<std::string>(); }
};

struct Recorder : IEventLogger {
  inline static std::vector<std::string> events;
  void LogEvent(std::string_view name, const EventLogger::Parameters&) override { events.emplace_back(name); }
  static bool Heard(const std::string& name) { return std::ranges::find(events, name) != events.end(); }
};

class StartTest : public PlayerTest {
 protected:
  StartTest() {
    static const bool isRecorded = (EventLogger::AddEventLogger<Recorder>(), true);
    EXPECT_TRUE(isRecorded);
  }
  ~StartTest() override {
    End();
    Use<UserService>();
    Use<AttributionService>();
    Use<StoreLookUp>();
    Global::SetRemoteConfig({});
  }

  // The seconds that it took until the home screen was there and the splash had gone
  float Start() {
    End();
    Seconds begin = TimeSinceStart();
    GameLauncher::Instance();
    for (int frame = 0; frame < 15 * 60 && (frame < 2 || !IsHome()); frame++) NextFrameOfGame();
    EXPECT_TRUE(IsHome());
    return (TimeSinceStart() - begin).count();
  }

  static bool IsHome() { return ViewController::FindView("HomeView_v2") && !ViewController::FindTopView("SplashView"); }

  // As if the game had been closed
  static void End() {
    ViewController::CloseAllView();
    GameLauncher::Instance().Destroy();
    SDKManager::Instance().Destroy();
    QZVEngineLaunch::QZVAppLaunchControl::Instance().Destroy();
    EngineMainThreadDispatcher::Instance()->DelayLaunch = false;
    GameSetup::ResetSetup();
    Recorder::events.clear();
    NextFrameOfGame();
  }
};

constexpr float splash = 2.7f, aMoment = 0.2f;

}  // namespace

TEST_F(StartTest, TakesNoLongerThanItsSplash) {
  EXPECT_NEAR(Start(), splash, aMoment);
  EXPECT_FALSE(ReleaseModeTool::IsReleaseMode());
  EXPECT_TRUE(Global::IsFirstLaunch);
  EXPECT_TRUE(Recorder::Heard("FirstLaunchUserState"));
  EXPECT_TRUE(Recorder::Heard("ReceiveAppConfig"));
  Start();
  EXPECT_TRUE(Global::IsSecondLaunch);
  EXPECT_TRUE(Recorder::Heard("SecondLaunch"));
  Start();
  EXPECT_FALSE(Global::IsFirstLaunch || Global::IsSecondLaunch);
  EXPECT_TRUE(Recorder::Heard("FinishLaunch"));
  std::erase_if(complaints, [](const std::string& text) { return text.starts_with(">>>>>>[ABMode]"); });
  EXPECT_EQ(complaints, std::vector<std::string>());
}

TEST_F(StartTest, WaitsOnlyAWhileForAnswers) {
  Use<UserService>(std::make_unique<ScriptedUsers>(std::nullopt));
  Use<AttributionService>(std::make_unique<SilentAttribution>());
  Use<StoreLookUp>(std::make_unique<SilentLookUp>());
  const float bar = splash - 2;  // it has come far enough by then, and only has to fade
  EXPECT_NEAR(Start(), 10 + bar, 0.7f);
  EXPECT_TRUE(Recorder::Heard("AFStatusNotReady"));
  EXPECT_NEAR(Start(), 5 + bar, 0.7f);
}

TEST_F(StartTest, KeepsItsSwitchesUnlessALoginBringsOthers) {
  const std::string good = R"({"user": {"user_id": "7", "email": "a@b.example"}, "remote_config": {"switchers_config":
      {"onlineVersion": "9", "RateShowingLevel": 8}}})";
  struct {
    UserService::Reply reply;
    bool isGood;
  } cases[] = {{{200, good}, true},
               {{20002, R"({"user": {"user_id": "7"}})"}, true},
               {{500, good}, false},
               {{200, "<html>"}, false},
               {{-1, ""}, false}};
  for (const auto& [reply, isGood] : cases) {
    Use<UserService>(std::make_unique<ScriptedUsers>(reply));
    EXPECT_NEAR(Start(), splash, aMoment);
    EXPECT_EQ(SDKManager::Instance()->IsLoginSuccess, isGood) << reply.code << reply.text;
    EXPECT_EQ(Recorder::Heard("AppLaunchLoginFailed"), !isGood);
    EXPECT_EQ(Global::RemoteConfig().RateShowingLevel, 8);
  }
  EXPECT_EQ(EngineSetting::GetString("engine_local_user_info").find("a@b"), std::string::npos);
}

TEST_F(StartTest, SaysWhenTheGameIsBroken) {
  const std::string package = path + "/package/";
  std::filesystem::create_directories(package);
  for (const char* file : {"SplashView.scene", "SplashView.json"})
    std::filesystem::copy(std::string("resources/") + file, package + file);
  inside::OpenPackage(package);
  End();
  GameLauncher::Instance();
  for (int frame = 0; frame < 60; frame++) NextFrameOfGame();
  Ref<Text> caption = ViewController::FindTopView("SplashView").Child("Caption").Get<Text>();
  EXPECT_EQ(caption->String(), "Please install the game again.");
  ViewController::CloseTopView(ViewController::FindTopView("SplashView"));
}

TEST_F(StartTest, TellsOnceThatTheFirstPartOfAGameIsThere) {
  static int told = 0;
  Lasting listener = Listen(EventsDefine::FinishAppLoading, [] { told++; });
  Ref<GameManager> manager = GameManager::Instance();
  manager->InitGameManager();
  manager->tryGetHostTime = 0;
  manager->OnStartAppLoading();
  EXPECT_TRUE(manager->isInit && manager->tryGetHostTime > 0);
  EXPECT_EQ(told, 0);
  manager->OnComplete("Main");
  manager->CheckGames("Main");
  EXPECT_EQ(told, 1);
}
