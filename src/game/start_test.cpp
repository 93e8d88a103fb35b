// The complete start, from the first frame to the home screen, with services that answer, fail or stay silent.
#include "game/start_test.h"

#include "data/pet_data.h"
#include "data/release_mode_tool.h"
#include "engine/messages.h"
#include "engine/run/frames_test.h"
#include "engine/sound.h"
#include "game/ads_play_controller.h"
#include "game/services.h"
#include "play/stage.h"
#include "play/tap_test.h"
#include "services/conversion_data.h"
#include "services/logger_stand_in.h"
#include "services/notifications.h"
#include "services/outside_test.h"
#include "stock/game/game_manager.h"

namespace {

using QZUserService::IQZUserServiceSDK, QZUserService::Reply;

template <class T> Answer<T> NoAnswer() { return PendingAnswer<T>().Ask(); }

struct ScriptedUsers : IQZUserServiceSDK {
  std::optional<Reply> reply;
  explicit ScriptedUsers(std::optional<Reply> reply) : reply(std::move(reply)) {}
  Answer<Reply> Login() override { return reply ? AnswerNextFrame(*reply) : NoAnswer<Reply>(); }
};
struct SilentAttribution : AttributionService {
  void Start(Settings, Listener) override {}
};
struct SilentLookUp : StoreLookUp {
  Answer<std::string> Ask() override { return NoAnswer<std::string>(); }
};

constexpr float splash = 2.7f, aMoment = 0.2f;

}  // namespace

TEST_F(StartTest, TakesNoLongerThanTheSplashScreen) {
  draw::Open(draw::Display::Hidden);  // this test includes rendering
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

TEST_F(StartTest, ButtonsPlayAClickSound) {
  Start();
  auto clicks = [](const char* button) {
    Frames(60);
    play::Tap(play::Find(button), 1);
    return std::ranges::count(SoundsHeard(), "click_button", [](const HeardSound& sound) { return sound.clip.Name(); });
  };
  EXPECT_EQ(clicks("Setting"), 1);
  EXPECT_EQ(clicks("SettingView/Music"), 1);
  clicks("SettingView/Sound");
  EXPECT_EQ(clicks("SettingView/Music"), 0);
  clicks("SettingView/Sound");

  GameController::ResetGameState();
  ViewController::ShowView("GameFailedView");
  EXPECT_EQ(clicks("GameFailedView/Home"), 1) << "the click must be heard although all other effects stop";
  EXPECT_TRUE(IsHome());
}

TEST_F(StartTest, StartContinuesWhenServicesDoNotAnswer) {
  Use<IQZUserServiceSDK>(std::make_unique<ScriptedUsers>(std::nullopt));
  Use<AttributionService>(std::make_unique<SilentAttribution>());
  Use<StoreLookUp>(std::make_unique<SilentLookUp>());
  // After the wait for answers, the start takes 2 seconds less than usual: the progress bar is nearly full by then.
  const float bar = splash - 2;
  EXPECT_NEAR(Start(), 10 + bar, 0.7f);
  EXPECT_TRUE(Recorder::Heard("AFStatusNotReady"));
  EXPECT_NEAR(Start(), 5 + bar, 0.7f);
}

TEST_F(StartTest, KeepsTheRemoteConfigUntilALoginReplacesIt) {
  const std::string good = R"({"user": {"user_id": "7", "email": "a@b.example"}, "remote_config": {"switchers_config":
      {"onlineVersion": "9", "RateShowingLevel": 8}}})";
  struct {
    Reply reply;
    bool isGood;
  } cases[] = {{{200, good}, true},
               {{20002, R"({"user": {"user_id": "7"}})"}, true},
               {{500, good}, false},
               {{200, "<html>"}, false},
               {{-1, ""}, false}};
  for (const auto& [reply, isGood] : cases) {
    Use<IQZUserServiceSDK>(std::make_unique<ScriptedUsers>(reply));
    EXPECT_NEAR(Start(), splash, aMoment);
    EXPECT_EQ(SDKManager::Instance()->IsLoginSuccess, isGood) << reply.code << reply.text;
    EXPECT_EQ(Recorder::Heard("AppLaunchLoginFailed"), !isGood);
    EXPECT_EQ(Global::RemoteConfig().RateShowingLevel, 8);
  }
  EXPECT_EQ(EngineSetting::GetString("engine_local_user_info").find("a@b"), std::string::npos);
  Use<IQZUserServiceSDK>(std::make_unique<ScriptedUsers>(Reply{200, R"({"remote_config": {}})"}));
  Start();
  EXPECT_EQ(Global::RemoteConfig().RateShowingLevel, 5) << "the default value must be restored";
}

TEST_F(StartTest, AdaptsTheRemoteConfigToABTestGroupAndMediaSource) {
  struct Network : AttributionService {
    void Start(Settings, Listener listener) override { listener.changed({.network = "The Net"}); }
  };
  Instead<AttributionService, Network> attribution;
  Use<IQZUserServiceSDK>(std::make_unique<ScriptedUsers>(Reply{200, R"({"remote_config": {"switchers_config": {
      "ListABTestKeys": [{"groupName": "A", "RateShowingLevel": 8}, {"groupName": "B", "RateShowingLevel": 8}],
      "mediaConfig": {"net": {"PetClaimCoinCount": 30}}}}})"}));
  for (bool isFirst : {true, false}) {
    Start();
    EXPECT_EQ(Recorder::Heard("is_a") || Recorder::Heard("is_b"), isFirst);
    EXPECT_EQ(Recorder::values["MatchMedia"], "matchKey=net");
    EXPECT_TRUE(Global::RemoteConfig().RateShowingLevel == 8 && Global::RemoteConfig().PetClaimCoinCount == 30);
  }
}

TEST_F(StartTest, AsksToReinstallWhenThePackageIsIncomplete) {
  const std::string package = path + "/package/";
  std::filesystem::create_directories(package);
  for (const char* file : {"SplashView.scene", "SplashView.json"})
    std::filesystem::copy(std::string("resources/") + file, package + file);
  inside::OpenPackage(package);
  End();
  GameLauncher::Instance();
  Frames(60);
  Ref<Text> caption = ViewController::FindTopView("SplashView").Child("Caption").Get<Text>();
  EXPECT_EQ(caption->String(), "Please install the game again.");
  ViewController::CloseTopView(ViewController::FindTopView("SplashView"));
}

TEST_F(StartTest, SendsFinishAppLoadingOnce) {
  static int recorded = 0;
  Lasting listener = Listen(EventsDefine::FinishAppLoading, [] { recorded++; });
  Ref<GameManager> manager = GameManager::Instance();
  manager->InitGameManager();
  manager->tryGetHostTime = 0;
  manager->OnStartAppLoading();
  EXPECT_TRUE(manager->isInit && manager->tryGetHostTime > 0);
  EXPECT_EQ(recorded, 0);
  manager->OnComplete("Main");
  manager->CheckGames("Main");
  EXPECT_EQ(recorded, 1);
}

TEST_F(StartTest, RestoresTheHatchTimeOnlyForEggsThatAreNotReady) {
  Start();
  GameData::AddPetInfo({.ID = "Capybara", .IsEgg = true});
  for (bool isReady : {true, false}) {
    GameData::PetInfo egg = *GameData::GetPetInfoWithId("Capybara");
    egg.IsHatchOver = isReady;
    GameData::UpdatePetInfo(egg);
    Start();
    EXPECT_EQ(UserData::GetHatchBeginTime().empty(), isReady);
  }
}

TEST_F(StartTest, StartsEachServiceOnce) {
  struct Logger : QZLogger::Editor::QZLoggerSdkEditor {
    void SetAdMediation(std::string name) override { mediation = name; }
    void InitializedSDK() override { starts += GetBaseUrlString() + " " + GetUserGroup() + " " + mediation + ";"; }
    std::string mediation, starts;
  };
  struct Ads : AdNetwork {
    void Start(std::string, Callback<>) override { starts++; }
    int starts = 0;
  };
  for (bool isFirst : {true, false}) {
    Instead<QZLogger::IQZLoggerSDK, Logger> logger;
    Instead<AdNetwork, Ads> ads;
    GameSetup::firebaseIsReady = false;
    Start();
    EXPECT_EQ(logger->starts, Global::Base_Url() + " " + Global::GetABModeSuffix().substr(1) + " max;");
    EXPECT_EQ(logger->GetUserId(), "player");
    EXPECT_EQ(ads->starts, 1);
    EXPECT_EQ(Recorder::Heard("IDFAResult"), isFirst);
    EXPECT_TRUE(GameSetup::firebaseIsReady);
  }
}

TEST_F(StartTest, NoAdIsShownBeforeTheAdNetworkIsReady) {
  struct Ads : AdNetwork {
    void Start(std::string, Callback<>) override {}
  };
  Instead<AdNetwork, Ads> ads;
  Start();
  const Answer<bool> reward = AdsPlayController::StartPlayRewarded(REWARDED_PLACE::UNDO);
  EXPECT_FALSE(ViewController::FindTopView("AdForm"));
  EXPECT_EQ(play::TextOf(ViewController::FindTopView("ToastForm")), "Video not available");
}

TEST_F(StartTest, KeepsTheFirstAttributionAndLogsInAgainForANewUserCategory) {
  struct Fickle : AttributionService {
    void Start(Settings, Listener listener) override {
      listener.changed({.network = "net", .adgroup = "cats"});
      listener.changed({.network = "another"});
    }
  };
  Instead<AttributionService, Fickle> attribution;
  UserData::AdjustCampaign = "earlier";
  Start();
  EXPECT_TRUE(UserData::AdjustNetwork == "net" && UserData::AdjustAdgroup == "cats" &&
              UserData::AdjustCampaign == "earlier");

  static int logins;
  logins = 0;
  Lasting listener = Listen("ReLoginSuccessOnChannelChanged", [] { logins++; });
  for (int delivery = 0; delivery < 2; delivery++) {
    MonetizationAppsFlyer::MonetizationAppsFlyerManager::Instance().onConversionDataSuccess(R"({"af_status": "Paid"})");
    Frames(3);
    EXPECT_EQ(logins, 1);
  }
}

TEST_F(StartTest, ReportsEachLaunchStepOnce) {
  namespace Steps = QZVEngineLaunch::QZV3LaunchEventHelper;
  static std::string recorded;
  recorded.clear();
  Steps::LogMainSceneShow();  // ignored, since EventLogger isn't set yet
  Steps::EventLogger = [](const std::string& category, const std::string& key, const std::string& value) {
    recorded += category + "." + key + "=" + value + " ";
  };
  for (int launch = 0; launch < 2; launch++) {
    Steps::LogMainSceneShow();
    Steps::LogAppsflyerCategoryAndMediaSource("g", "net");
  }
  Steps::EventLogger = nullptr;
  EXPECT_EQ(recorded, "user_path.path=main_scene appsflyer.category=g appsflyer.media_source=net ");
}

TEST_F(StartTest, RemembersThatNotificationsWereAllowed) {
  struct Phone : Permissions {
    void checkNotificationPermission(Mode mode, Callback<std::string> answer) override {
      isAllowed = isAllowed || mode == Mode::Request;
      answer(isAllowed ? "1" : "0");
    }
    bool isAllowed = false;
  };
  Instead<Permissions, Phone> phone;
  Start();
  EXPECT_FALSE(UserData::HasNotificationAuthority);
  Node screen = ViewController::ShowView("GameSettingView");
  screen.SetName("PetNotificationView");  // a screen of this name handles the answer itself
  AndroidHelper::RequestNotificationAuthorization();
  EXPECT_FALSE(UserData::HasNotificationAuthority);
  ViewController::CloseView(screen);
  AndroidHelper::RequestNotificationAuthorization();
  EXPECT_TRUE(UserData::HasNotificationAuthority);
  phone->isAllowed = false;
  Start();
  EXPECT_TRUE(UserData::HasNotificationAuthority);
}

TEST_F(StartTest, SchedulesNotificationsBeforeTheAppGoesToTheBackground) {
  Start();
  EXPECT_EQ(The<Notices>().planned.size(), 7);
  GameLauncher::HandlePause(true);
  EXPECT_EQ(The<Notices>().planned.size(), 7);
}
