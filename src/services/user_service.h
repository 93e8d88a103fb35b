// Our servers know each player: they sign a device up, log it in, and keep what it tells of its player.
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
constexpr int USER_FORCE_SIGNUP = 20002;  // the servers had forgotten the player, who is logged in as a new one
}  // namespace QZUserServiceCode

struct Reply {
  int code = 0;
  std::string text;  // JSON with "user", "utc_time" and "remote_config"; or what went wrong
  bool operator==(const Reply&) const = default;
};

// As it stands here it asks nobody and accepts everything. Whatever takes its place answers each question once, too.
struct IQZUserServiceSDK {
  virtual ~IQZUserServiceSDK() = default;
  virtual void SetBaseUrlString(std::string) {}
  virtual void SetCustomerUserId(std::string) {}
  virtual void SetAppsflyerDeviceId(std::string) {}
  virtual void SetForceDefineEnv(QZForceDefineEnv) {}

  virtual Answer<Reply> Login();                                               // signs the player up, if need be
  virtual Answer<Reply> SetUserId(std::string /*userId*/) { return Login(); }  // this device is that player's now
  virtual Answer<Reply> UpdateUserInfo(std::string /*userInfo: a JSON object*/) { return Login(); }
  virtual void SyncUserId(std::string /*userId*/) {}  // is believed without asking the servers

  // As the last reply told them
  virtual std::string GetUserId() { return ""; }
  virtual std::string GetUserInfo() { return "{}"; }
  virtual std::string GetOnlineParams() { return "{}"; }
};

// The door to the one in use. It sees to it that a player who was known to an earlier version stays the same.
class QZUserServiceSDK : public SingletonClass<QZUserServiceSDK> {
 public:
  static constexpr char VERSION[] = "102.3";
  static constexpr char kV1UserIdPlayserPrefs[] = "com.quazel.sdk.userservice.engineplugin.editor.user_id";

  QZUserServiceSDK();
  IQZUserServiceSDK* operator->() const { return &The<IQZUserServiceSDK>(); }
};

}  // namespace QZUserService
#endif
