// Android implementations of the service interfaces. An Android build implements the struct Java below through JNI, and
// installs them:
//   Use<Java>(std::make_unique<JavaOfThePhone>());
//   Use<Vibrator>(std::make_unique<AndroidVibrator>());
#ifndef STOCK_SERVICES_ANDROID_H
#define STOCK_SERVICES_ANDROID_H

#include "services/logger_sdk.h"
#include "services/user_service.h"

// A Java object, or a class with its static members. Methods and fields are accessed by name. Java exceptions arrive as
// std::exception.
class JavaObject {
 public:
  using Listener = std::function<void(int, std::string)>;  // may be called on any thread
  using Value = std::variant<std::monostate, bool, int, std::int64_t, double, std::string, std::vector<std::int64_t>,
                             std::shared_ptr<JavaObject>, Listener>;
  using Values = std::vector<Value>;
  virtual ~JavaObject() = default;
  virtual Value Call(std::string_view method, Values arguments = {}) = 0;
  virtual Value Get(std::string_view field) = 0;

  // T has to be one of the types in Value, or this doesn't compile. The match is exact: if Java
  // answers with a double, Ask<int> returns 0 rather than a converted number.
  template <class T> T Ask(std::string_view method, Values arguments = {}) {  // converts null to "", 0 or null
    const Value answer = Call(method, std::move(arguments));
    return std::holds_alternative<T>(answer) ? std::get<T>(answer) : T();
  }
};
using JavaRef = std::shared_ptr<JavaObject>;

// Access to Java classes and to the phone. The defaults return null or false, so code that uses a
// result directly needs an implementation that overrides them.
struct Java {
  virtual ~Java() = default;
  virtual JavaRef Class(std::string /*name, with its package*/) { return nullptr; }
  virtual JavaRef New(std::string /*name of its class, with the package unless it is ours*/) { return nullptr; }
  virtual JavaRef Activity() { return nullptr; }  // the game's Android activity
  // Returns false if the id isn't available
  virtual bool RequestAdvertisingId(std::function<void(std::string)> /*came*/) { return false; }

  // Needs an activity, as its result is used without a check. The service itself may be null if
  // the device doesn't have it.
  JavaRef SystemService(std::string name) { return Activity()->Ask<JavaRef>("getSystemService", {std::move(name)}); }
};

namespace QZVDeviceInfo {

// Answers most questions by calling a method of the same or a similar name on bridge_. Texts for
// which Java returns null arrive as "".
class DeviceCommonInfoAndroid : public Device {
 public:
  std::string DeviceModel() override { return Ask("DeviceModel"); }
  std::string LocalizedModel() override { return ""; }
  std::string OSTypeVersion() override { return Ask("OSTypeVersion"); }
  std::string Hardware() override { return DeviceModel(); }
  // For a version of "14", this gives "Android 14".
  std::string OperatingSystem() override { return "Android " + OSTypeVersion(); }
  std::string DeviceId() override { return Ask("DeviceId"); }
  std::optional<float> MediaVolume() override;

  std::string CountryCode() override { return Ask("CountryCode"); }
  std::string LocalLanguageCode() override { return "CN"; }
  // A null answer also gives 0, so 0 doesn't prove that the phone reported this zone.
  int TimeZone() override { return bridge_->Ask<int>("TimeZone"); }
  std::string Carrier() override { return Ask("Carrier"); }
  std::string MCCMNC() override { return Ask("CurrentNetworkMCCInfo"); }
  std::string NewtworkConfig() override { return ""; }
  // The bridge has to answer with a string. A Java boolean would arrive as "", because Ask doesn't
  // convert types.
  std::string IsVPN() override { return Ask("checkForVPNConnectivity"); }

  void StartFetch(Callback<bool> fetched) override;
  // Empty until StartFetch has received an id. Reading it doesn't start a request.
  std::string AdvertiseId() override { return advertiseId_; }
  std::string DeviceSavedUserName() override { return Ask("DeviceSavedUserName"); }

 private:
  std::string Ask(std::string_view what) { return bridge_->Ask<std::string>(what); }
  std::string advertiseId_;
  // Created together with this object, so the Java implementation has to be installed before.
  const JavaRef bridge_ = The<Java>().New("DeviceInfoBridge");
};

}  // namespace QZVDeviceInfo

// Sends vibrations to Android's vibrator service. The version is checked in the method with a
// strength, as older systems need another call there.
class AndroidVibrator : public Vibrator {
 public:
  // Also false if Java returns null.
  bool IsThere() override { return vibrator_->Ask<bool>("hasVibrator"); }
  void Vibrate(Time, int strength) override;
  void Vibrate(std::vector<Time> pattern, int repeat) override;
  void Cancel() override { vibrator_->Call("cancel"); }

  // Goes through Vibrate, so it works on old and new Android versions. The usual strength selects
  // the device's default amplitude.
  void VibratePlainly() override { Vibrate(400ms, usualStrength); }
  // Depends on VibrationEffect and doesn't check the version, so callers should ask SdkLevel()
  // first. The same holds for Compose.
  void PlayEffect(std::string name) override;
  void Compose(std::vector<int> primitives) override;
  int SdkLevel() override;

 private:
  // Looked up once, when the vibrator is constructed. This is why Use<Java> has to come before
  // Use<Vibrator>, and why the activity has to exist by then.
  const JavaRef vibrator_ = The<Java>().SystemService("vibrator");
};

// The answer arrives as the message "AppNotifyRequestCallback", which the Android build has to send.
struct ContactReader : Permissions {
  void checkNotificationPermission(Mode, Callback<std::string>) override;
};

namespace QZLogger::Android {

JavaRef ConvertDictionaryToJavaMap(const EventLogger::Parameters&);  // numbers are converted to java.lang.Double

// Holds no state of its own: each method gets the SDK's instance through Sdk() and passes its
// arguments on. The Java methods are found by name at run time, so a misspelt name isn't noticed
// by the C++ compiler.
class QZLoggerSDKAndroid : public IQZLoggerSDK {
 public:
  // Returns "" if the SDK has no id yet and answers null. The two methods below do the same.
  std::string GetCustomerUserId() override { return Sdk()->Ask<std::string>("getCustomerUserId"); }
  std::string GetObfuscatedAccountId() override { return Sdk()->Ask<std::string>("getObfuscatedAccountId"); }
  std::string GetObfuscatedProfileId() override { return Sdk()->Ask<std::string>("getObfuscatedProfileId"); }
  void InitializedSDK() override { Sdk()->Call("initializeSDK"); }

  void SetAdMediation(std::string provider) override { Sdk()->Call("setAdMediation", {provider}); }
  void SetVerboseLogging(bool isOn) override { Sdk()->Call("setVerboseLogging", {isOn}); }
  // The Java method has a shorter name than this one, so the two names can't be derived from each
  // other.
  void SetIsDebugMode(bool isOn) override { Sdk()->Call("setDebugMode", {isOn}); }
  void SetBaseUrlString(std::string text) override { Sdk()->Call("setBaseUrlString", {text}); }
  void SetUserId(std::string id) override { Sdk()->Call("setUserId", {id}); }
  void SetUserGroup(std::string group) override { Sdk()->Call("setUserGroup", {group}); }
  void SetAppsflyerDeviceId(std::string id) override { Sdk()->Call("setAppsflyerDeviceId", {id}); }
  void SetAdjustDeviceId(std::string id) override { Sdk()->Call("setAdjustDeviceId", {id}); }
  void SetIDFA(std::string) override {}  // exists only on iOS
  // The 64-bit type has to stay, since it reaches Java as a long. The number is passed on without
  // a change of unit.
  void SetUserRegisterTime(std::int64_t time) override { Sdk()->Call("setUserRegisterTime", {time}); }
  void SetUserRegisterVersion(std::string version) override { Sdk()->Call("setUserRegisterVersion", {version}); }

  void LogEvent(std::string_view eventName, const std::string& parameters) override;
  // Impressions and clicks send the same fields in the same order through LogAd, and differ in the
  // Java method's name.
  void LogAdImpression(const AdReport& ad) override { LogAd("logAdImpression", ad); }
  void LogAdClick(const AdReport& ad) override { LogAd("logAdClick", ad); }
  void Flush() override { Sdk()->Call("flush"); }

 private:
  // Hides the function of the same name in the source file, which takes the class name.
  static JavaRef Sdk();
  static void LogAd(std::string_view method, const AdReport&);
};

}  // namespace QZLogger::Android

namespace QZUserService::Android {

// Setters and getters call the SDK directly, while the methods that return an Answer go through
// Ask and get their reply later.
class QZUserServiceSDKAndroid : public IQZUserServiceSDK {
 public:
  void SetBaseUrlString(std::string text) override { Sdk()->Call("setBaseUrlString", {text}); }
  void SetCustomerUserId(std::string id) override { Sdk()->Call("setCustomerUserId", {id}); }
  void SetAppsflyerDeviceId(std::string id) override { Sdk()->Call("setAppsflyerDeviceId", {id}); }
  void SetForceDefineEnv(QZForceDefineEnv) override;

  Answer<Reply> Login() override { return Ask("login"); }
  // Reaches Java as setUserId(userId, listener), because Ask adds the listener.
  Answer<Reply> SetUserId(std::string userId) override { return Ask("setUserId", {userId}); }
  Answer<Reply> UpdateUserInfo(std::string userInfo) override { return Ask("updateUserInfo", {userInfo}); }
  // Has no listener, so unlike SetUserId it gives the caller no reply.
  void SyncUserId(std::string userId) override { Sdk()->Call("syncUserId", {userId}); }

  std::string GetUserId() override { return Sdk()->Ask<std::string>("getUserId"); }
  std::string GetUserInfo() override { return Sdk()->Ask<std::string>("getUserInfo"); }
  // Read from the Java method "getUserEnv", whose name differs. As with the getters above, null
  // becomes "".
  std::string GetOnlineParams() override { return Sdk()->Ask<std::string>("getUserEnv"); }

 private:
  static JavaRef Sdk();
  // The Java method needs one parameter more than `arguments` holds, for the listener with the
  // code and text of the reply.
  static Answer<Reply> Ask(std::string_view method, JavaObject::Values arguments = {});
};

}  // namespace QZUserService::Android

#endif
