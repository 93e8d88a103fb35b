// Tests event reports, ad loading, vibration, notifications and the player's record.
#include "data/env.h"
#include "data/game_setup.h"
#include "data/global.h"
#include "data/player_test.h"
#include "data/user_data.h"
#include "engine/messages.h"
#include "engine/run/frames_test.h"
#include "services/ad_reports.h"
#include "services/event_back_ends.h"
#include "services/google_review_manager.h"
#include "services/logger_stand_in.h"
#include "services/notifications.h"
#include "services/outside_test.h"
#include "stock/game/ad_events.h"
#include "stock/services/user_observers.h"
#include "stock/services/vibration_modes.h"

namespace {

using EventLogger::Parameters;
using QZLogger::AdReport, QZLogger::IQZLoggerSDK, QZLogger::Editor::QZLoggerSdkEditor;

// The fakes below append what they receive to this one string, so a comparison checks the order
// across services, too. It outlives each test; clear it before the calls to be checked.
std::string heard;
// Formats an event as its name, its parameters and a semicolon: a text "sofa" under "where" gives
// " where=sofa", but a number under "count" gives just " count". A missing "=" in an expected text
// thus shows that the value arrived as a number or boolean.
std::string Told(std::string_view name, const Parameters& values) {
  std::string recorded(name);
  for (const auto& [key, value] : values) {
    auto* text = std::get_if<std::string>(&value);
    recorded += " " + key + (text ? "=" + *text : "");  // only texts are written with their value
  }
  return recorded + ";";
}
// Stands for the loggers other than our own. Counted events are recorded with their number in
// front.
struct Others : IEventLogger {
  void LogEvent(std::string_view name, const Parameters& values) override { heard += Told(name, values); }
  void calEvent(std::string_view name, const Parameters& values, int number) override {
    heard += std::to_string(number) + " " + Told(name, values);
  }
};
struct Analytics : AnalyticsService {
  void LogEvent(std::string_view name, const Parameters& values) override { heard += Told(name, values); }
};
// Records our own logger's events with the prefix "us:" and the unchanged JSON, so that tests can
// see the types of the values.
struct Ours : QZLoggerSdkEditor {
  void LogEvent(std::string_view name, const std::string& json) override { heard += "us:" + std::string(name) + json; }
  void LogAdImpression(const AdReport& ad) override {
    heard += "us:" + ad.adFormat + " " + ad.platform + " " + ad.currencyCode + ";";
  }
  void LogAdClick(const AdReport& ad) override { heard += "click:" + ad.adFormat + ";"; }
};

struct ServicesTest : PlayerTest {
  // The remote config is global; resetting it keeps one test's switches from reaching the next.
  ~ServicesTest() override { Global::SetRemoteConfig({}); }
};

struct EventsTest : ServicesTest {
  // Runs once for the suite, not for each test, so the tests share these added loggers.
  static void SetUpTestSuite() {
    EventLogger::AddEventLogger<MediationEventLogger>();
    EventLogger::AddEventLogger<Others>();
  }
  // Returns only what is reported during the call itself. A report posted to a later frame would
  // be missed, so tests of such reports use `heard` and Wait instead.
  static std::string HeardOf(auto send, auto... values) {
    heard.clear();
    send(values...);
    return heard;
  }
  // As a member, the fake is put in place anew for each test and removed after it.
  Instead<IQZLoggerSDK, Ours> ours;
};

}  // namespace

TEST_F(EventsTest, EventsAreSentToTheRightLoggers) {
  const Parameters values{{"isNew", true}, {"count", 3}, {"time", 2.0}};
  // The general loggers get every value as text: true becomes "True" and 2.0 becomes "2".
  const std::string text = "Opened isNew=True count=3 time=2;";
  const std::string typed = R"(us:Opened{"isNew":true,"count":3,"time":2.0})";
  EXPECT_EQ(HeardOf(EventLogger::LogEvent, "Opened", values, ""), text);
  EXPECT_EQ(HeardOf(EventLogger::QzLogEvent, "Opened", values, ""), typed);
  // The last argument is a key under which an event is sent a single time; with an empty key it is
  // sent on each call.
  EXPECT_EQ(HeardOf(EventLogger::LogEvent, "Opened", values, "once"), text);
  EXPECT_EQ(HeardOf(EventLogger::LogEvent, "Opened", values, "once"), "");

  QZVClient::QZVSwitcherConfig switches;
  // Being on this list isn't enough: the next call still reaches only the general loggers, because
  // the player isn't selected yet.
  switches.QZLogWhiteList = {"Opened"};
  // The names are separated by commas and compared without regard to case, so "OPENED" matches
  // "Opened".
  switches.EventsNeedAddSuffixWhiteList = "closed,OPENED";
  Global::SetRemoteConfig(switches);
  EXPECT_EQ(HeardOf(EventLogger::LogEvent, "Opened", values, ""), text);
  UserData::CurrentUserIsExecuteQZLog = true;  // this player is selected for our servers
  Env::ABTestEnabled = true;
  // substr(6) cuts off "Opened", so the suffix lands between the name and the parameters.
  std::string variant = "Opened" + Global::GetABModeSuffix() + text.substr(6);
  // One call now gives three reports: to our servers, then under the plain name, then under the
  // name with the suffix. Our servers get texts such as "3" here, whereas QzLogEvent above sent
  // the number 3.
  EXPECT_EQ(HeardOf(EventLogger::LogEvent, "Opened", values, ""),
            R"(us:Opened{"isNew":"True","count":"3","time":"2"})" + text + variant);
  // OtherLogEvent leaves out our servers but still adds the variant.
  EXPECT_EQ(HeardOf(EventLogger::OtherLogEvent, "Opened", values, ""), text + variant);
  // "Opened2" isn't listed; the whole name must match, not just its beginning.
  EXPECT_EQ(HeardOf(EventLogger::OtherLogEvent, "Opened2", values, ""), "Opened2" + text.substr(6));
  Env::ABTestEnabled = false;
}

TEST_F(EventsTest, CountedAndFirstEventsAreSentOnce) {
  // The same call is made twice, and the second must stay silent because the key "found" was
  // already used.
  for (const char* expected : {"3 Found where=sofa;", ""})
    EXPECT_EQ(HeardOf(EventLogger::calEvent, "Found", Parameters{{"where", "sofa"}}, 3, "found"), expected);
  // LogFirstEvent takes no key here, yet the repetition is silent as well.
  for (const char* expected : {"Hatched;", ""})
    EXPECT_EQ(HeardOf(EventLogger::LogFirstEvent, "Hatched", Parameters()), expected);
  // Each round replaces the current player's record; UTString must follow it, and an unlisted
  // value such as "x" gives "unknown".
  for (auto [ut, kind] : {std::pair("m2", "money_user"), {"g", "good_user"}, {"x", "unknown"}}) {
    QZVClient::setUser(R"({"user_id": "7", "ut": ")" + std::string(ut) + "\"}");
    EXPECT_EQ(EventLogger::UTString(), kind);
  }
  // Removes the record with id 7, so that later tests don't start with it.
  QZVClient::QZVUserInfoCache::Instance().DeleteUserFromDevice();
}

TEST_F(EventsTest, AdAndLaunchEventsHaveFixedNames) {
  using namespace QZCommon::DotEvent;
  // This event goes only to the general loggers, and its place is called "where".
  EXPECT_EQ(HeardOf(RewardVideoNotReady, "HINT"), "RewardVideoNotReady where=HINT;");
  // The same place is called "reason" for the general loggers and "where" for our servers.
  EXPECT_EQ(HeardOf(StartIntVideo, "HINT"),
            R"(StartIntVideo reason=HINT count=1;us:StartIntVideo{"where":"HINT","count":1})");
  // These three differ only in name and, unlike StartIntVideo, carry no count.
  for (auto [send, name] : {std::pair(&FinishIntVideo, "FinishIntVideo"),
                            {StartRewardVideo, "StartRewardVideo"},
                            {FinishRewardVideo, "FinishRewardVideo"}})
    EXPECT_EQ(HeardOf(send, "HINT"), name + std::string(" reason=HINT;us:") + name + R"({"where":"HINT"})");
  // The empty site id is still sent, as "site_id=".
  EXPECT_EQ(HeardOf(ReceiveAFCallback, "net", "7", "", "Organic", 1.5f),
            "ReceiveAFCallback media_source=net campaign_id=7 site_id= af_status=Organic interval=1.5;");
  // No level was started, so the level is 0 and the texts are empty, but the keys are sent all the
  // same.
  EXPECT_EQ(HeardOf(FinishLevelStep, "washDirt"),
            "FinishStep gameType= level=0 levelId= stepName=washDirt;"
            R"(us:FinishStep{"gameType":"","level":0,"levelId":"","stepName":"washDirt"})");
}

TEST_F(ServicesTest, ConvertsEventsForEachAnalyticsService) {
  struct Social : SocialService {
    // The default service reports false until Init is called, which this test never does.
    bool IsInitialized() override { return true; }
    void LogEvent(std::string_view name, const Parameters& values) override { heard += Told(name, values); }
  };
  struct Attribution : AttributionService {
    void TrackEvent(std::string token) override { heard += token + ";"; }
  };
  Instead<SocialService, Social> social;
  Instead<AttributionService, Attribution> attribution;
  Instead<AnalyticsService, Analytics> analytics;
  heard.clear();

  // Only "0.5" should arrive as a number. "5", "-0.5", ".5" and "1.5e3" stay texts, although they
  // are numbers, too.
  FacebookEventLogger().LogEvent("Won", {{"a", "0.5"}, {"b", "5"}, {"c", "-0.5"}, {"d", ".5"}, {"e", "1.5e3"}});
  // Told writes "a" without a value because it is no longer a text. The name in front isn't
  // compared.
  EXPECT_TRUE(heard.ends_with(" a b=5 c=-0.5 d=.5 e=1.5e3;")) << heard;
  heard.clear();
  // Only the first name has a token. The other two must send nothing, so a similar name or one
  // with a suffix doesn't borrow it.
  for (const char* name : {"FinishLevel20", "FinishLevel21", "FinishLevel20_A"})
    QZCommon::AdjustEventLogger().LogEvent(name, {});
  EXPECT_EQ(heard, GameSetup::appConfig().AdjustEventTokens.at("FinishLevel20") + ";");
  heard.clear();
  // An event sent before the service is ready is dropped, not kept for later: only "Late" is
  // heard.
  GameSetup::firebaseIsReady = false;
  FirebaseEventLogger().LogEvent("Early", {});
  GameSetup::firebaseIsReady = true;
  FirebaseEventLogger().LogEvent("Late", {});
  EXPECT_EQ(heard, "Late;");
}

TEST_F(ServicesTest, ReportsAdRevenueToAllServices) {
  struct Attribution : AttributionService {
    void TrackRevenue(const AdInfo& ad, std::string) override { heard += ad.adUnitId + ";"; }
    // Answers in a later frame, as a real service would, so the first revenue report can't have
    // the id at once.
    void AskDeviceId(Callback<std::string> came) override {
      Post([=] { came("device7"); });
    }
  };
  struct Tracker : RevenueTracker {
    void Track(const AdInfo&, std::string, std::string deviceId) override { heard += deviceId + ";"; }
  };
  struct Social : SocialService {
    void LogSum(std::string_view name, float, const Parameters& values) override { heard += Told(name, values); }
  };
  Instead<IQZLoggerSDK, Ours> ours;
  Instead<AttributionService, Attribution> attribution;
  Instead<AnalyticsService, Analytics> analytics;
  Instead<RevenueTracker, Tracker> tracker;
  Instead<SocialService, Social> social;
  // The format "LEADER" differs from AdFormat::banner on purpose: our logger must report the
  // latter, the analytics service the former.
  const AdInfo ad{.adUnitId = "low", .networkName = "net", .format = "LEADER"};
  // The order is our logger, attribution, analytics. "value" stands alone because the revenue is
  // sent as a number.
  const std::string first =
      "us:banner net USD;low;ad_impression ad_platform=Calmo ad_source=net ad_unit_name=low "
      "ad_format=LEADER value currency=USD;";
  const std::string last = "AdImpression currency=USD;";

  heard.clear();
  AdReports::LogAdImpression(AdFormat::banner, ad);
  Wait(0.1s);
  EXPECT_EQ(heard, first + last + "device7;");  // the first report had to wait for the device id
  heard.clear();
  // There is no Wait after this call, which proves that the saved id is used without waiting for a
  // frame.
  AdReports::LogAdImpression(AdFormat::banner, ad);
  AdReports::LogAdClick(AdFormat::rewarded, ad);
  EXPECT_EQ(heard, first + "device7;" + last + "click:rewarded;");  // later reports use the saved id
}

TEST_F(ServicesTest, ShowsTheStoreReviewCardUnlessTheRequestFails) {
  struct Store : ReviewService {
    std::string error;
    explicit Store(std::string error) : error(std::move(error)) {}
    Answer<std::string> RequestReviewFlow() override { return AnswerNextFrame(error); }
    // Records the card when it is opened, before the answer is given.
    Answer<std::string> LaunchReviewFlow() override { return heard += "card;", AnswerNextFrame<std::string>(""); }
  };
  heard.clear();
  for (const char* error : {"", "NoNetwork"}) {
    // Lives for one round. The Wait below must stay inside the loop, or the answer would arrive
    // after the fake is gone.
    Instead<ReviewService, Store> store(error);
    GoogleReviewManager::Instance()->AskRatings();
    Wait(0.1s);
  }
  // Two requests, one card: "NoNetwork" ends the flow before the launch step.
  EXPECT_EQ(heard, "card;");
}

TEST_F(ServicesTest, RoundsTimesToTens) {
  // 14 goes down to 10 and 15 goes up to 20. 3 would round to 0, but gives 10.
  for (auto [time, rounded] : {std::pair(3, 10), {10, 10}, {14, 10}, {15, 20}, {20, 20}, {21, 20}})
    EXPECT_EQ(QZCommon::DotEvent::GetLinerInt(float(time)), rounded) << time;
}

TEST_F(ServicesTest, LoadsTheNextAdAndRetriesWithGrowingDelays) {
  struct Network : AdNetwork {
    // Counts down with each load, so the first three fail and the fourth succeeds.
    int failures = 3, loads = 0;
    Answer<Loaded> Load(AdFormat format, std::string id) override {
      loads++;
      return failures-- > 0 ? AnswerNextFrame<Loaded>({.error = "no net"}) : AdNetwork::Load(format, id);
    }
    Answer<AdResult> Show(AdFormat, std::string, AdEvents) override { return AnswerNextFrame(AdResult()); }
  };
  Instead<AdNetwork, Network> network;
  auto unit = AdLoader::AsUnit(AdFormat::rewarded);
  // The waits add up to 1.5, 2.5, 5.5, 6.5 and 13.5 seconds. The second load thus falls between
  // 1.5 and 2.5, the third between 5.5 and 6.5, which fits delays of 2 and 4 seconds.
  for (auto [wait, loads] : {std::pair(1.5s, 1), {1s, 2}, {3s, 2}, {1s, 3}, {7s, 3}}) {
    Wait(wait);
    EXPECT_EQ(network->loads, loads);
    EXPECT_FALSE(unit->IsReady());
  }
  // At 14.5 seconds the fourth load has been made, after a delay of about 8 seconds, and has
  // succeeded.
  Wait(1s);
  EXPECT_EQ(unit->LastLoaded()->adUnitId, "rewarded");
  ::Run(unit->Show({}));
  Wait(0.1s);
  // Showing the ad uses it up, and the fifth load replaces it without another call from here.
  EXPECT_EQ(network->loads, 5);
  EXPECT_TRUE(unit->IsReady());
}

TEST_F(ServicesTest, LoadsOnlyAdUnitsWithAnId) {
  Ref<AdLoader> loader = Scene().Create("Loader").Add<AdLoader>();
  ::Run(loader->KeepLoaded(AdFormat::interstitial));  // this build configures no unit
  Wait(0.1s);
  EXPECT_FALSE(loader->LastLoaded());
  // The empty id in the middle must not keep "two" from loading.
  loader->LoadAds({"one", "", "two"});
  Wait(0.1s);
  EXPECT_TRUE(loader->IsReady("one") && loader->IsReady("two"));
  EXPECT_FALSE(loader->IsReady(""));
  // Exactly one complaint: the empty id in the list causes it, while the unconfigured interstitial
  // unit is silently waited for.
  EXPECT_EQ(complaints, std::vector<std::string>{"Load adUnitId error"});
  // KeepLoaded is still running and picks up an id that is configured later.
  GameSetup::appConfig().MaxInterstitialAdUnitId = "late";
  Wait(0.1s);
  EXPECT_TRUE(loader->IsReady("late"));
  // The configuration is shared with other tests, so the id is emptied again.
  GameSetup::appConfig().MaxInterstitialAdUnitId = "";
  loader.Destroy();
}

TEST_F(ServicesTest, VibratesWhileAToolRunsUnlessItIsSwitchedOff) {
  struct Recorded : Vibrator {
    std::string felt;
    void Vibrate(Time time, int) override { felt += std::to_string(time.count()) + " "; }
    // A negative index means that the pattern plays once; otherwise it repeats until Cancel.
    void Vibrate(std::vector<Time>, int repeat) override { felt += repeat < 0 ? "twice " : "on "; }
    void Cancel() override { felt += "off "; }
  };
  Instead<Vibrator, Recorded> vibrator;
  {
    // Two tools vibrate at once. Stopping the first records no "off", because the second still
    // runs; the "off" comes when `second` goes out of scope.
    Lasting first = Vibration::VibrateSoftRepeat(), second = Vibration::VibrateSoftRepeat();
    first.Stop();
    Vibration::VibratePeek();
  }
  Vibration::VibrateNope();
  Vibration::VibrateInterval = 0.5;
  // Only the first call vibrates: the others come 0.1 and 0 seconds later, within the interval of
  // 0.5 seconds.
  for (Seconds pause : {1.0s, 0.1s, 0.0s}) Wait(pause), Vibration::Vibrate();
  Vibration::VibrateInterval = 0;
  EXPECT_EQ(vibrator->felt, "on on 50 off twice 15 ");
  // With the player's switch off, the record must stay as it was.
  Global::IsActiveVibrate = false;
  Vibration::VibratePeek();
  EXPECT_EQ(vibrator->felt, "on on 50 off twice 15 ");
}

TEST_F(ServicesTest, SchedulesANotificationForEachEveningOfTheFirstWeek) {
  // The first start is on the 1st of March at 10:00; the cases below count their days from it.
  SetClock({2026, 3, 1, 10});
  EngineSetting::SetString("FistLaunchTime", std::to_string(UnixSeconds()));
  // Sets the clock, plans anew and returns each notification as "id:day of the month". The
  // argument true cancels the plans of the previous case.
  auto planned = [](DateTime now) {
    SetClock(now);
    SevenDayNotification::UpdateSevenDaysNotification(true);
    // The planning is queued for the main thread, so `planned` would still show no new notices
    // without this.
    RunPosted();
    std::string days;
    for (const auto& [id, notice] : The<Notices>().planned) {
      DateTime at = LocalTime(UnixSeconds() + notice.delay / 1s);
      days += std::to_string(id) + ":" + std::to_string(at.day) + " ";
      EXPECT_EQ(at.hour * 60 + at.minute, 19 * 60 + 30);
    }
    return days;
  };
  EXPECT_EQ(planned({2026, 3, 1, 10}), "100:2 101:3 102:4 103:5 104:6 105:7 106:8 ");
  // 2 days and 11 hours count as 2, so the ids start at 102, and the first evening is the 4th.
  EXPECT_EQ(planned({2026, 3, 3, 21}), "102:4 103:5 104:6 105:7 106:8 ");
  EXPECT_EQ(planned({2026, 3, 7, 12}), "106:8 ");
  // After 8 days no text is left.
  EXPECT_EQ(planned({2026, 3, 9, 12}), "");
  // The clock is before the first start. The old plans are still cancelled, but no new ones are
  // made.
  EXPECT_EQ(planned({2026, 2, 1, 12}), "");

  setenv("TZ", "EST5EDT,M3.2.0,M11.1.0", 1), tzset();  // in this time zone, the 8th of March has 23 hours
  // Two times 24 hours after 23:30 on the 6th would be 00:30 on the 9th. Counted from noon it is
  // 13:00 on the 8th, the right day.
  EXPECT_EQ(planned({2026, 3, 6, 23, 30}), "105:7 106:8 ");
  // The time zone belongs to the whole process, so it is put back for the tests that follow.
  unsetenv("TZ"), tzset();
}

TEST_F(ServicesTest, NotifiesObserversOfUserChanges) {
  using namespace QZVClient;
  QZVUserInfoCache& cache = QZVUserInfoCache::Instance();
  heard.clear();
  // The observers are registered while these objects live, here until the end of the test.
  Lasting first = AddUserFirstLoadedObserver([] { heard += "first "; });
  Lasting again = AddUserReLoadedObservers([] { heard += "again "; });
  Lasting coins = AddCoinsChangedObserver([] { heard += "coins "; });
  Lasting card = AddUserClaimCardObservers([] { heard += "card "; });
  // With no record and 0 as the second argument, nobody is logged in and no observer is called.
  cache.ReloadUser(std::nullopt, 0);
  EXPECT_FALSE(cache.is_login());
  // Calls "first" and "again", but not "coins", since the coins are still 0.
  setUser(R"({"user_id": "7", "coins": 0})");
  // The coins go from 0 to 5, so this calls "again", "coins" and "card", in that order.
  userCardClaimed(R"({"user_id": "7", "coins": 5})");
  // Text that isn't JSON calls no observer and leaves the record as it was.
  setUser("broken");
  EXPECT_EQ(heard, "first again again coins card ");
  EXPECT_EQ(QZVUserInfoCache().CurrentUser().coins, 5);  // a new instance stands for the next start
  // Still no record is passed, but the second argument isn't 0 now, and that is enough to count as
  // logged in.
  cache.ReloadUser(std::nullopt, 1700000000);
  EXPECT_TRUE(cache.is_login());
  cache.DeleteUserFromDevice();
  EXPECT_EQ(cache.CurrentUser().user_id, "");
}
