// Tests what the game sends to a phone's services, and how it handles their answers.
#include "data/game_setup.h"
#include "data/player_test.h"
#include "data/user_data.h"
#include "engine/messages.h"
#include "engine/run/frames_test.h"
#include "services/adjust_sdk.h"
#include "services/app_tracking.h"
#include "services/event_back_ends.h"
#include "services/logger_stand_in.h"
#include "services/notifications.h"
#include "services/outside_test.h"
#include "stock/services/conversion_service.h"
#include "stock/services/engine_toast.h"
#include "stock/services/init_demo.h"
#include "stock/services/logger_details.h"
#include "stock/services/scene_preferences.h"

namespace {

using EventLogger::Parameters;
using QZLogger::IQZLoggerSDK, QZLogger::Editor::QZLoggerSdkEditor;

std::string heard;
std::string Heard() { return std::exchange(heard, ""); }  // returns what was recorded since the last call

struct DeviceServicesTest : PlayerTest {
  // The text is shared by all tests here, so each starts without the leftovers of the one before.
  DeviceServicesTest() { heard.clear(); }
};

// Gives a fixed customer id, so that tests can compare the settings that contain it.
struct KnownLogger : QZLoggerSdkEditor {
  std::string GetCustomerUserId() override { return "customer"; }
};

}  // namespace

TEST_F(DeviceServicesTest, VerboseLoggerWritesEventsAsJson) {
  using namespace QZLogger;
  ListenToLog([](LogLevel, const std::string& line) { return heard += line + "\n", false; });
  QZLoggerSDK::LogEvent("Unheard");
  DebugLogger::W("text", "tag");
  DebugLogger::E("tag", "text");
  DebugLogger::E("tag", "text", std::runtime_error("why"));
  // Neither the event nor the three debug lines may reach the log before verbose logging is on.
  EXPECT_EQ(Heard(), "");

  QZLoggerSDK::SetVerboseLogging(true);
  const std::string begin = "[QZLogger] EventService log ";
  QZLoggerSDK::LogEvent("Bare");
  EXPECT_EQ(Heard(), begin + "'Bare' with the parameters {}\n");
  // Booleans and numbers must appear without quotes, and quotes inside a text must be escaped.
  QZLoggerSDK::LogEvent("Ad", {{"isReward", true}, {"level", 3}, {"adValue", 0.1}, {"where", "a \"b\""}});
  EXPECT_EQ(Heard(), begin + R"('Ad' with the parameters {"isReward":true,"level":3,"adValue":0.1,"where":"a \"b\""})"
                             "\n");
  // Ad clicks are written in a format of their own, with arrows and without quotes.
  QZLoggerSDK::LogAdClick({QZLoggerAdFormat::Banner, "unit", "net", "low", 0.25, "USD"});
  EXPECT_EQ(Heard(), begin +
                         "ad click with the parameters : {adFormat -> banner, adUnitId -> unit, platform -> net, "
                         "placementId -> low, revenue -> 0.25, currencyCode -> USD}\n");
  // The switch isn't tied to an object of this test, so it would otherwise stay on for later ones.
  QZLoggerSDK::SetVerboseLogging(false);
}

TEST_F(DeviceServicesTest, AttributionProvidesTheDeviceIdAndTheAdNetwork) {
  struct Service : AttributionService {
    // Only stores the listener. The test calls it by hand, and so decides when each answer comes.
    void Start(Settings given, Listener by) override { settings = given, listener = by; }
    Settings settings;
    Listener listener;
  };
  // Replaced before Init, which asks the logger for the customer id.
  Instead<IQZLoggerSDK, KnownLogger> logger;
  Instead<AttributionService, Service> service;
  // Stands for the attribution saved by an earlier run.
  UserData::AdjustNetwork = "an earlier ad";
  AdjustSDK::Init("token", true, "B", "social");
  EXPECT_TRUE(service->settings.isProduction && service->settings.isVerbose);
  EXPECT_EQ(service->settings.callbackParameters,
            (std::map<std::string, std::string>{{"customer_user_id", "customer"}, {"user_group", "B"}}));

  for (const char* adid : {"device7", ""}) service->listener.sessionReplied(adid);
  EXPECT_TRUE(UserData::AdjustAdid == "device7");
  EXPECT_EQ(logger->GetAdjustDeviceId(), "device7");
  // No attribution has come since Init, yet the player counts as an ad user because of the saved
  // network.
  EXPECT_FALSE(AdjustSDK::Attribution());
  EXPECT_TRUE(AdjustSDK::IsAdUser());

  // Reads the attribution inside the listener, which proves that it's stored before the message is
  // sent.
  Lasting listener = Listen<bool>("AttributionChanged", [](bool) { heard += AdjustSDK::Attribution()->network + ";"; });
  // Of these networks only "net" stands for an ad. The first one also shows that a new attribution
  // replaces the saved one.
  for (std::string network : {"Organic", "net", "No User Consent", ""}) {
    service->listener.changed({.network = network});
    EXPECT_EQ(Heard(), network + ";");
    EXPECT_EQ(AdjustSDK::IsAdUser(), network == "net");
  }
}

TEST_F(DeviceServicesTest, ConversionDataIsAnnouncedAndSaved) {
  using Manager = MonetizationAppsFlyer::MonetizationAppsFlyerManager;
  Manager manager;
  EXPECT_FALSE(manager.IsADUser() || manager.AppsflyerConversationData());
  EXPECT_TRUE(manager.IsFirstLaunch());
  Lasting category = Listen<bool>("UserCategoryChanged", [](bool is) { heard += is ? "category " : "- "; });
  Lasting data = Listen<bool>("UserAppsFlyerConversationDataChanged", [](bool is) { heard += is ? "data" : "-"; });
  // Contains a number and a null, to test how values that aren't text are read.
  const std::string paid = R"({"af_status": "Non-organic", "media_source": "net", "campaign_id": 7, "campaign": null})";
  // The first delivery changes the channel from empty to "tv", which is news, but keeps the
  // category. Repeating it is no news. The third is news only because of its first launch flag.
  // The fourth changes the category from "Organic" to "Non-organic", and its repetition is no news
  // again.
  const std::pair<std::string, const char*> deliveries[] = {
      {R"({"af_channel": "tv"})", "- data"},
      {R"({"af_channel": "tv"})", "- -"},
      {R"({"af_channel": "tv", "is_first_launch": true})", "- data"},
      {paid, "category data"},
      {paid, "- -"}};
  for (const auto& [text, flags] : deliveries) {
    manager.onConversionDataSuccess(text);
    EXPECT_EQ(Heard(), flags) << text;
  }
  Manager later;  // a new instance stands for the next start, and reads the saved data
  EXPECT_TRUE(later.IsADUser());
  EXPECT_FALSE(later.IsFirstLaunch());
  // The pieces are "net", the number 7 as text, and nothing for the null campaign.
  EXPECT_EQ(later.MediaSource() + later.CampaignID() + later.Campaign(), "net7");
  EXPECT_EQ(later.AppsflyerConversationData(), paid);
  // Text that isn't JSON resets the fields to their defaults. The category goes back to "Organic",
  // and the default first launch makes it news.
  later.onConversionDataSuccess("<html>");
  EXPECT_EQ(later.UserCategory() + " " + Heard(), "Organic category data");
}

TEST_F(DeviceServicesTest, DeviceIdOfTheConversionServiceIsSaved) {
  using Manager = MonetizationAppsFlyer::MonetizationAppsFlyerManager;
  struct Service : ConversionService {
    std::string DeviceId() override { return id; }
    void Start(Settings given, Callback<std::string> came) override {
      // Answers within Start, so the data are there before Init returns.
      settings = given, came(R"({"campaign": "May"})");
    }
    std::string id = "first";
    Settings settings;
  };
  Instead<IQZLoggerSDK, KnownLogger> logger;
  Instead<ConversionService, Service> service;
  EXPECT_EQ(Manager().AppsflyerDeviceId(), "first");
  service->id = "second";
  // The service now has another id, but the one that the first manager saved is used.
  EXPECT_EQ(Manager().AppsflyerDeviceId(), "first");
  MonetizationAppsFlyer::Init("key", "", "A");
  EXPECT_EQ(service->settings.customerUserId + service->settings.additionalData["user_group"], "customerA");
  EXPECT_EQ(service->settings.deviceId, The<Device>().DeviceId());
  EXPECT_EQ(service->settings.waitForTracking, 0s);  // the desktop has no tracking permission to wait for
  EXPECT_FALSE(service->settings.collectsImei);
  // Init passes the data to the shared instance, not to the temporary managers above.
  EXPECT_EQ(Manager::Instance().Campaign(), "May");
}

TEST_F(DeviceServicesTest, EachTrackingAnswerCallsAllRequestCallbacks) {
  AppTrackingHelper::RequestAppTracking([] { heard += "1"; });
  AppTrackingHelper::RequestAppTracking([] { heard += "2"; });
  // The first request calls handler 1. The second calls both, 1 and then 2, which gives "1" and
  // "12".
  EXPECT_EQ(Heard(), "112");
  // The list is global, so these handlers would otherwise be called by requests in later tests.
  AppTrackingHelper::RequestStatusCallback.clear();
}

TEST_F(DeviceServicesTest, SocialServiceIsActivatedOnlyIfInitialized) {
  struct Social : SocialService {
    void Init(Settings settings, Callback<bool> shown, Callback<> ended) override {
      heard += settings.appId + ";";
      isGameShown = shown;
      // Lets the test choose a failed start by the app id "bad". The end is reported in either
      // case.
      isInitialized = settings.appId != "bad";
      ended();
    }
    void ActivateApp() override { heard += "active;"; }
    void FetchDeferredAppLink(Callback<std::string> came) override { heard += "link;", came("calmo://gift"); }
    void LogEvent(std::string_view name, const Parameters&) override { heard += std::string(name) + ";"; }
    Callback<bool> isGameShown;
  };
  Instead<SocialService, Social> social;
  // The starts share one service, so their order matters. Without an id nothing is called. With
  // "bad", Init runs, but activation, link and event don't follow. In the last start the service
  // is already initialized, so "again" never reaches Init, while activation and link are repeated.
  const std::pair<std::optional<std::string>, const char*> starts[] = {
      {std::nullopt, ""}, {"bad", "bad;"}, {"", "1234567890;active;link;Won;"}, {"again", "active;link;Won;"}};
  for (const auto& [id, expected] : starts) {
    const FacebookInit init(id);
    for (const char* event : {"", "Won"}) LogAppEvent(event);
    EXPECT_EQ(Heard(), expected);
  }
  EXPECT_EQ(complaints.size(), 1);
  // Makes the service look new, so that InitDemo has to call Init again.
  social->isInitialized = false;
  Scene().Create("Demo").Add<InitDemo>().Destroy();
  EXPECT_EQ(Heard(), "123456789012345;active;link;");
  // The clock must stop while the game is hidden. Ending with true leaves it running.
  for (bool isShown : {false, true}) {
    social->isGameShown(isShown);
    EXPECT_EQ(IsClockRunning(), isShown);
  }
}

TEST_F(DeviceServicesTest, StatisticsDropParametersWithoutAName) {
  struct Statistics : StatisticsService {
    void Start(std::string key, std::string channel) override { heard += key + " " + channel + ";"; }
    void SetLogEnabled(bool isOn) override { heard += isOn ? "log;" : ""; }
    // Records only the number of parameters, which is enough to see whether they were dropped.
    void LogEvent(std::string_view, const Parameters& values) override { heard += std::to_string(values.size()) + ";"; }
    void calEvent(std::string_view, const Parameters&, int number) override { heard += std::to_string(number) + ";"; }
    void OnGameBonus(double, int, int, const std::optional<std::string>& item) override { heard += *item + ";"; }
    void OnCoinBonus(double, int) override { heard += "coins;"; }
  };
  Instead<StatisticsService, Statistics> service;
  // The same calls run before and after ConfigUmeng, so the two results differ only through the
  // configuration.
  auto tell = [logger = UmengEventLogger()]() mutable {
    const Parameters good{{"a", "1"}}, bad{{"a", "1"}, {"", "2"}};
    logger.LogEvent("Won", good);
    logger.LogEvent("Won", bad);
    logger.calEvent("Won", {}, 7);
    logger.calEvent("Won", bad, 8);
    logger.OnGameBonus(1, 1, 2, "hint");
    logger.OnGameBonus(1, 1, 0, "hint");
    logger.OnGameBonus(1, 1, 2, std::nullopt);
    return Heard();
  };
  EXPECT_EQ(tell(), "");
  UmengEventLogger::ConfigUmeng("key", "tv", true);
  // One parameter without a name drops the whole set: LogEvent still sends the event, with 0
  // parameters, but calEvent sends nothing, so 8 is absent. A bonus counts as an item only with a
  // name and a number above 0. The other two are reported as coins.
  EXPECT_EQ(tell(), "key tv;log;1;0;7;hint;coins;coins;");
  EXPECT_EQ(complaints.size(), 1);
}

TEST_F(DeviceServicesTest, PreferencesAreReadAsTheRequestedType) {
  using namespace QZVEventSystem::Utils;
  using LocalizationHelper::Get, LocalizationHelper::Save;
  using Text = std::optional<std::string>;
  auto staysTheSame = []<class T>(T value) {
    Save("value", value);
    // Reopened between saving and reading, so that the value has to survive this.
    EngineSetting::Reopen();
    EXPECT_EQ(Get<T>("value", {}), value);
    EXPECT_EQ(Get<T>("never saved", value), value);
  };
  staysTheSame(-3);
  staysTheSame(true);
  staysTheSame(0.3f);
  // The sum isn't exactly 0.3 but about 0.30000000000000004, so rounding to fewer digits would
  // show.
  staysTheSame(0.1 + 0.2);
  // Needs 61 bits, more than the 53 of a double, so a detour through a double would lose the final
  // 1.
  staysTheSame((std::int64_t(1) << 60) + 1);
  staysTheSame(Text("abc"));

  // Neither an absent text nor a Vec may overwrite the saved "abc".
  Save("value", Text());
  Save("value", Vec(1, 2));
  EXPECT_EQ(Get<std::string>("value", ""), "abc");
  // "abc" isn't a number, so the fallback is returned.
  EXPECT_EQ(Get<double>("value", 7), 7);
  EXPECT_EQ(Get<Text>("never saved", {}), std::nullopt);
  Save("value", 2);
  // A saved 2 is read as false. The fallback is true, so the result can't come from there.
  EXPECT_FALSE(Get<bool>("value", true));

  // With false as the last argument the key contains the scene's name, so this 5 and the 2 saved
  // above exist side by side.
  LocalizationStoredPrefs::Save("value", 5, false);
  EXPECT_EQ(EngineSetting::GetInt("engine_value_" + Scene().Name()), 5);
  EXPECT_EQ(LocalizationStoredPrefs::GetIntValue("value", 0, false), 5);
  EXPECT_EQ(Get<int>("value", 0), 2);
}

TEST_F(DeviceServicesTest, NotificationsAreScheduledOnlyForTheFuture) {
  SetClock({2026, 3, 1, 10});
  // Due exactly at the current time, which no longer counts as the future.
  SevenDayNotification::NotificationMessage("Now", "", {2026, 3, 1, 10}, 1);
  SevenDayNotification::NotificationMessage("Soon", "", {2026, 3, 1, 10, 0, 2}, 2);
  // Even the later notice isn't planned at once. It takes a frame.
  EXPECT_TRUE(The<Notices>().planned.empty());
  Frames(1);
  EXPECT_EQ(The<Notices>().planned.size(), 1);
  // The notice with the number 2 is planned under 102, with the 2 seconds from the clock's time to
  // its own as the delay.
  EXPECT_EQ(The<Notices>().planned[102].delay, 2s);
  Use<Notices>();
}

TEST_F(DeviceServicesTest, ToastsAreShownOnlyWithABridge) {
  using namespace QZVEngineToast;
  struct Bridge : IEngineToastBridge {
    void ShowToast(const std::string& text, Seconds, EngineToastPosition at) override {
      heard += text + (at == EngineToastPosition::Center ? " in the middle;" : ";");
    }
    void ShowToastActivity(EngineToastPosition) override { heard += "busy;"; }
    void HideToastActivity() override { heard += "done;"; }
  };
  EngineToast toast;
  // The first pass has no bridge, so its calls must do nothing. The bridge is set at the end of
  // that pass and hears the second one.
  for (const char* expected : {"", "Hello in the middle;busy;done;"}) {
    // No position is given, so "in the middle" shows that the center is the default.
    toast.ShowToast("Hello", 2s);
    toast.ShowToastActivity(EngineToastPosition::Top);
    toast.HideToastActivity();
    EXPECT_EQ(Heard(), expected);
    toast.bridge = std::make_unique<Bridge>();
  }
}
