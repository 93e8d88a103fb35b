// Tests the Android implementations against a fake Java.
#include "stock/services/android.h"

#include <thread>

#include "data/player_test.h"
#include "engine/run/frames_test.h"
#include "services/outside_test.h"
#include "services/sound_utility.h"
#include "stock/services/device_info.h"
#include "stock/services/vibration_modes.h"

namespace {

using QZLogger::IQZLoggerSDK;

// The fakes, callbacks and coroutines of these tests all append to this one string, so an
// expectation checks the order of events as well as their content.
std::string heard;
std::string Heard() { return std::exchange(heard, ""); }  // returns what was recorded since the last call

using AndroidTest = PlayerTest;

// A fake Java that records all calls. A call returns the value in `answers`, or else a new object.
struct Phone : Java {
  struct Object : JavaObject {
    Object(Phone& of, std::string its) : phone(of), name(std::move(its)) {}
    // Records the call before it decides whether to throw, so a failing call is heard too. Each
    // entry ends with a space, which the expected strings must include.
    Value Call(std::string_view method, Values arguments) override {
      heard += std::string(method) + "(";
      // Comparing addresses finds the first argument, the only one without a separator before it.
      for (const Value& value : arguments) heard += (&value == arguments.data() ? "" : ", ") + phone.Said(value);
      heard += ") ";
      if (method == phone.broken) throw std::runtime_error("out of order");
      return Get(method);
    }
    // Serves both field reads and the results of Call(), but records nothing itself, so reading a
    // field leaves no trace in the expected text.
    Value Get(std::string_view field) override {
      // An unknown name gives an object that carries that name. This keeps chained calls working
      // and shows where an argument came from: the result of createOneShot is later heard as
      // "vibrate(createOneShot)".
      auto known = phone.answers.find(field);
      return known == phone.answers.end() ? std::make_shared<Object>(phone, std::string(field)) : known->second;
    }
    Phone& phone;
    std::string name;
  };
  // Turns an argument into text. The cast to Object holds because every object that this fake
  // hands out is made as one.
  std::string Said(const JavaObject::Value& value) {
    if (auto* object = std::get_if<JavaRef>(&value)) return static_cast<Object&>(**object).name;
    // Keeps the listener as a side effect, so that a test can answer later in the place of Java.
    if (auto* asker = std::get_if<JavaObject::Listener>(&value)) return listener = *asker, "?";
    if (auto* text = std::get_if<std::string>(&value)) return *text;
    if (auto* number = std::get_if<int>(&value)) return std::to_string(*number);
    // The suffix tells a 64-bit number from an int, so a test notices if the wrong Java type is
    // passed: 50 is heard as "50 ms" or as "50".
    if (auto* number = std::get_if<std::int64_t>(&value)) return std::to_string(*number) + " ms";
    if (auto* number = std::get_if<double>(&value)) return Json(*number).ToText();  // written as "3.0"
    return "...";
  }
  JavaRef Class(std::string its) override { return std::make_shared<Object>(*this, its); }
  JavaRef New(std::string its) override { return std::make_shared<Object>(*this, its); }
  JavaRef Activity() override { return std::make_shared<Object>(*this, "game"); }
  // Stores the callback in both cases; the result only says whether an answer will come.
  bool RequestAdvertisingId(std::function<void(std::string)> came) override { return give = came, canAsk; }

  std::map<std::string, JavaObject::Value, std::less<>> answers;
  std::string broken;  // name of a method that throws
  JavaObject::Listener listener;
  std::function<void(std::string)> give;
  bool canAsk = false;
};

}  // namespace

TEST_F(AndroidTest, ReadsDeviceInformation) {
  namespace Fetcher = QZVDeviceInfo::QZVDeviceCommonInfoFetcher;
  Instead<Java, Phone> phone;
  phone->answers = {{"DeviceId", "abc"},
                    {"TimeZone", 2},
                    {"getStreamVolume", 0},
                    {"DeviceModel", "Phone 9"},
                    {"OSTypeVersion", "15"}};
  Instead<Device, QZVDeviceInfo::DeviceCommonInfoAndroid> device;
  // The carrier has no text here, so the expected value is just the id "abc" followed by the time
  // zone 2.
  EXPECT_EQ(Fetcher::OriginalDeviceId() + std::to_string(Fetcher::TimeZone()) + Fetcher::Carrier(), "abc2");
  EXPECT_EQ(device->Hardware() + ", " + device->OperatingSystem(), "Phone 9, Android 15");
  EXPECT_EQ(SoundUtility::GetSystemVolume(), 0);
  phone->broken = "getStreamVolume";
  EXPECT_EQ(SoundUtility::GetSystemVolume(), 1) << "an unreadable volume must not cause a warning";
  // A missing system service must lead to the same fallback volume as a call that throws.
  phone->answers["getSystemService"] = std::monostate();
  EXPECT_EQ(SoundUtility::GetSystemVolume(), 1);

  // Drops the calls made while reading the properties above.
  Heard();
  // The first round is refused and reports "no;" at once. The second is accepted and stays silent
  // until give() delivers the id.
  for (bool can : {false, true}) {
    phone->canAsk = can;
    Fetcher::StartFetch([](bool isFetched) { heard += isFetched ? "yes;" : "no;"; });
  }
  EXPECT_EQ(Heard() + Fetcher::AdvertiseId(), "no;");
  phone->give("ad id");
  EXPECT_EQ(Heard() + Fetcher::OriginalAdvertiseId(), "yes;ad id");
}

TEST_F(AndroidTest, OldAndroidVersionsVibrateWithoutAmplitude) {
  Instead<Java, Phone> phone;
  Instead<Vibrator, AndroidVibrator> vibrator;
  Heard();
  // Below API level 26 the duration goes straight to vibrate(). From 26 on, an effect object is
  // created first and carries the amplitude too.
  phone->answers["SDK_INT"] = 25;
  Vibration::VibratePeek();
  EXPECT_EQ(Heard(), "vibrate(50 ms) ");
  phone->answers["SDK_INT"] = 26;
  EXPECT_EQ(Vibration::AndroidSDKInit(), 26);
  Vibration::VibratePeek();
  EXPECT_EQ(Heard(), "createOneShot(50 ms, 255) vibrate(createOneShot) ");
  The<Vibrator>().Vibrate(15ms, Vibrator::usualStrength);
  EXPECT_EQ(Heard(), "createOneShot(15 ms, DEFAULT_AMPLITUDE) vibrate(createOneShot) ");
  The<Vibrator>().PlayEffect("EFFECT_TICK");
  EXPECT_EQ(Heard(), "createPredefined(EFFECT_TICK) vibrate(createPredefined) ");
  The<Vibrator>().Compose({1, 7});
  EXPECT_EQ(Heard(), "startComposition() addPrimitive(1) addPrimitive(7) compose() vibrate(compose) ");
  // The pattern is heard as "..." because Said() has no text for its type; -1 means that it is not
  // repeated.
  Vibration::VibrateNope();
  EXPECT_EQ(Heard(), "vibrate(..., -1) ");
  ContactReader().checkNotificationPermission(Permissions::Mode::Check, {});
  EXPECT_EQ(Heard(), "checkNotificationPermission(game, 2) ");
}

TEST_F(AndroidTest, CallsTheServicesOnThePhoneThroughJava) {
  using namespace QZUserService;
  struct Asker : Component {
    // Suspends until the answer arrives, so the moment at which the text is heard shows when the
    // coroutine was resumed.
    Sequence Take(Answer<Reply> answer) {
      const Reply reply = co_await answer;
      heard += std::to_string(reply.code) + reply.text;
    }
  };
  Instead<Java, Phone> phone;
  Instead<IQZLoggerSDK, QZLogger::Android::QZLoggerSDKAndroid> logger;
  QZLogger::QZLoggerSDK::LogEvent("Won", {{"level", 3}});
  EXPECT_EQ(Heard(), R"(getInstance(game) logEvent(Won, {"level":3}) )");
  QZLogger::QZLoggerSDK::LogAdImpression({"banner", "unit", "net", "low", 0.25, "USD"});
  EXPECT_EQ(Heard(), "getInstance(game) logAdImpression(banner, unit, net, low, 0.25, USD) ");
  // The integer 3 must reach the Java map as a double and is therefore heard as "3.0", while the
  // JSON text above keeps it as 3.
  QZLogger::Android::ConvertDictionaryToJavaMap({{"level", 3}, {"adValue", 0.5}, {"where", "sofa"}});
  EXPECT_EQ(Heard(), "put(level, 3.0) put(adValue, 0.5) put(where, sofa) ");
  phone->answers["getCustomerUserId"] = "customer";
  EXPECT_EQ(QZLogger::QZLoggerSDK::GetCustomerUserId(), "customer");

  Instead<IQZUserServiceSDK, Android::QZUserServiceSDKAndroid> users;
  Heard();
  users->SetForceDefineEnv(QZForceDefineEnv::Debug);
  EXPECT_EQ(Heard(), "getInstance(game) setForceDefineEnv(DEBUG) ");
  Ref<Asker> asker = Scene().Create("Asker").Add<Asker>();
  // Runs the coroutine up to its co_await, by which time the listener has been handed to Java.
  engine::Run(asker->Take(users->SetUserId("user7")));
  EXPECT_EQ(Heard(), "getInstance(game) setUserId(user7, ?) ");
  // Replies from another thread, as Java may do. The join makes sure that the reply has been
  // delivered before the next check, so the silence there proves that it is being held back.
  std::thread([&] { phone->listener(200, "{}"); }).join();
  EXPECT_EQ(Heard(), "") << "the reply must wait for the main thread";
  Frames(1);
  EXPECT_EQ(Heard(), "200{}");
  asker.Destroy();
}

// The second expectation runs after the fake device is gone, so it can only succeed through the
// group saved by the first.
TEST_F(AndroidTest, DeviceStaysInItsAnalyticsGroup) {
  struct Phone : Device {
    std::string DeviceId() override { return "abc"; }
  };
  using namespace QZVDeviceInfo::QZVDeviceCommonInfoFetcher;
  {
    Instead<Device, Phone> phone;
    EXPECT_EQ(UmengChannelString(), "group_3");
  }
  EXPECT_EQ(UmengChannelString(), "group_3");
}
