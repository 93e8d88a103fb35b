// The user service signs devices up, logs players in, and stores what a device reports about its player.
//   Reply reply = co_await QZUserServiceSDK::Instance()->Login();
#ifndef SERVICES_USER_SERVICE_H
#define SERVICES_USER_SERVICE_H

#include "foundation/singleton.h"
#include "services/outside.h"

namespace QZUserService {

enum class QZForceDefineEnv { Prod, Debug };

namespace QZUserServiceCode {
constexpr int SUCCESS = 200, SDK_INTERNAL_ERROR = -1, PARAMS_INVALID = -2;
constexpr int USER_NOT_FOUND = 20000, USER_NOT_LOGIN = 20001;
constexpr int USER_FORCE_SIGNUP = 20002;  // the servers no longer knew the player, who is now logged in as a new one
}  // namespace QZUserServiceCode

struct Reply {
  int code = 0;
  std::string text;  // JSON with "user", "utc_time" and "remote_config", or an error message
  bool operator==(const Reply&) const = default;
};

// This default implementation contacts no server and accepts everything. Every implementation answers each request
// exactly once.
struct IQZUserServiceSDK {
  virtual ~IQZUserServiceSDK() = default;
  virtual void SetBaseUrlString(std::string) {}
  virtual void SetCustomerUserId(std::string) {}
  virtual void SetAppsflyerDeviceId(std::string) {}
  virtual void SetForceDefineEnv(QZForceDefineEnv) {}

  virtual Answer<Reply> Login();                                               // signs the player up if necessary
  virtual Answer<Reply> SetUserId(std::string /*userId*/) { return Login(); }  // assigns this device to the player
  virtual Answer<Reply> UpdateUserInfo(std::string /*userInfo: a JSON object*/) { return Login(); }
  virtual void SyncUserId(std::string /*userId*/) {}  // sets the id without asking the servers

  // Values from the last reply
  virtual std::string GetUserId() { return ""; }
  virtual std::string GetUserInfo() { return "{}"; }
  virtual std::string GetOnlineParams() { return "{}"; }
};

// Access to the current implementation. The constructor migrates the user id that an earlier version has saved.
class QZUserServiceSDK : public SingletonClass<QZUserServiceSDK> {
 public:
  static constexpr char VERSION[] = "102.3";
  static constexpr char kV1UserIdPlayserPrefs[] = "com.quazel.sdk.userservice.engineplugin.editor.user_id";

  QZUserServiceSDK();
  IQZUserServiceSDK* operator->() const { return &The<IQZUserServiceSDK>(); }
};

}  // namespace QZUserService
#endif
