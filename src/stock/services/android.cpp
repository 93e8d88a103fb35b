/*
 * Turns the game's requests for device data, vibration, event logs and user accounts into calls on
 * Java objects by name. The logger and the user service fetch their SDK object again for each
 * call, while the vibrator is kept by its class. Requests to the user service get a listener as an
 * extra argument, and their replies come back later through a PendingAnswer.
 */
#include "stock/services/android.h"

namespace {

JavaRef Sdk(const char* className) {
  return The<Java>().Class(className)->Ask<JavaRef>("getInstance", {The<Java>().Activity()});
}

JavaRef Effects() { return The<Java>().Class("android.os.VibrationEffect"); }

}  // namespace

// ---- The device

std::optional<float> QZVDeviceInfo::DeviceCommonInfoAndroid::MediaVolume() {
  constexpr int music = 3;
  try {
    // The result is Android's volume step, not a fraction. A missing audio service and a Java
    // exception both lead to an empty result.
    if (const JavaRef audio = The<Java>().SystemService("audio")) return audio->Ask<int>("getStreamVolume", {music});
  } catch (const std::exception& fault) {
    Log("Exception GetSystemVolume " + std::string(fault.what()));
  }
  return {};
}

void QZVDeviceInfo::DeviceCommonInfoAndroid::StartFetch(Callback<bool> fetched) {
  Log("QZVDeviceInfo will start fetch device id");
  auto keep = [this, fetched](std::string id) {
    Log("QZVDeviceInfo did fetch device id " + id);
    // Stored before fetched is called, so that the callback can already read AdvertiseId().
    advertiseId_ = std::move(id);
    fetched(true);
  };
  if (!The<Java>().RequestAdvertisingId(keep)) fetched(false);
}

void ContactReader::checkNotificationPermission(Mode mode, Callback<std::string>) {
  The<Java>()
      .New("ContactReader")
      ->Call("checkNotificationPermission", {The<Java>().Activity(), std::to_string(int(mode))});
}

// ---- Vibration

void AndroidVibrator::Vibrate(Time time, int strength) {
  // VibrationEffect exists from this API level on. Older systems get the duration alone, without a
  // strength.
  constexpr int firstWithEffects = 26;
  const std::int64_t milliseconds = time.count();
  if (SdkLevel() < firstWithEffects) {
    vibrator_->Call("vibrate", {milliseconds});
    return;
  }
  // DEFAULT_AMPLITUDE is read from the Java class, so the usual strength is left to the device.
  const JavaObject::Value amplitude = strength == usualStrength ? Effects()->Get("DEFAULT_AMPLITUDE") : strength;
  vibrator_->Call("vibrate", {Effects()->Call("createOneShot", {milliseconds, amplitude})});
}

void AndroidVibrator::Vibrate(std::vector<Time> pattern, int repeat) {
  // Java's vibrate takes a long[], which is why the times become 64-bit numbers.
  std::vector<std::int64_t> milliseconds;
  for (Time time : pattern) milliseconds.push_back(time.count());
  vibrator_->Call("vibrate", {milliseconds, repeat});
}

void AndroidVibrator::PlayEffect(std::string name) {
  // name is the name of a static constant, such as "EFFECT_CLICK". Its value has to be read first,
  // as createPredefined takes a number.
  vibrator_->Call("vibrate", {Effects()->Call("createPredefined", {Effects()->Get(name)})});
}

void AndroidVibrator::Compose(std::vector<int> primitives) {
  const JavaRef composition = Effects()->Ask<JavaRef>("startComposition");
  for (int primitive : primitives) composition->Call("addPrimitive", {primitive});
  vibrator_->Call("vibrate", {composition->Call("compose")});
}

// The "$" is Java's way to name a nested class, here VERSION inside Build.
int AndroidVibrator::SdkLevel() { return std::get<int>(The<Java>().Class("android.os.Build$VERSION")->Get("SDK_INT")); }

// ---- Event logger

JavaRef QZLogger::Android::ConvertDictionaryToJavaMap(const EventLogger::Parameters& dictionary) {
  auto toJava = [](auto value) {
    // An int such as 5 is put into the map as 5.0, so Java finds one number type. Other values
    // keep their type.
    if constexpr (std::same_as<decltype(value), int>) return JavaObject::Value(double(value));
    else return JavaObject::Value(std::move(value));
  };
  const JavaRef map = The<Java>().New("java.util.HashMap");
  for (const auto& [key, value] : dictionary) map->Call("put", {key, std::visit(toJava, value)});
  return map;
}

JavaRef QZLogger::Android::QZLoggerSDKAndroid::Sdk() {
  // The "::" is needed, since a plain Sdk would find this member instead of the function above.
  return ::Sdk("com.quazel.sdk.qz_logger_sdk.external.QZLoggerSDK");
}

void QZLogger::Android::QZLoggerSDKAndroid::LogEvent(std::string_view eventName, const std::string& parameters) {
  Sdk()->Call("logEvent", {std::string(eventName), parameters});
}

void QZLogger::Android::QZLoggerSDKAndroid::LogAd(std::string_view method, const AdReport& ad) {
  Sdk()->Call(method, {ad.adFormat, ad.adUnitId, ad.platform, ad.placementId, ad.revenue, ad.currencyCode});
}

// ---- The user service

JavaRef QZUserService::Android::QZUserServiceSDKAndroid::Sdk() {
  return ::Sdk("com.quazel.sdk.external.QZUserServiceSDK");
}

void QZUserService::Android::QZUserServiceSDKAndroid::SetForceDefineEnv(QZForceDefineEnv env) {
  const JavaRef names = The<Java>().Class("com.quazel.sdk.external.QZForceDefineEnv");
  Sdk()->Call("setForceDefineEnv", {names->Get(env == QZForceDefineEnv::Debug ? "DEBUG" : "PROD")});
}

Answer<QZUserService::Reply> QZUserService::Android::QZUserServiceSDKAndroid::Ask(std::string_view method,
                                                                                  JavaObject::Values arguments) {
  PendingAnswer<Reply> later;
  // Taken before the Java call, so the answer is ready to receive a reply that comes at once.
  Answer<Reply> answer = later.Ask();
  // The listener goes last, after the method's own arguments. It may run on any thread, so it
  // posts the reply instead of giving it directly. The lambda is mutable because it holds its own
  // copy of later.
  arguments.push_back([later](int code, std::string result) { Post([=]() mutable { later.Give({code, result}); }); });
  Sdk()->Call(method, std::move(arguments));
  return answer;
}
