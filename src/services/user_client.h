// The user service over HTTPS. It stores the player's data with the saved game.
#ifndef SERVICES_USER_CLIENT_H
#define SERVICES_USER_CLIENT_H

#include "engine/store/json.h"
#include "services/user_service.h"

namespace QZUserService::Editor {

class QZUserServiceSDKEditor : public IQZUserServiceSDK {
 public:
  // Returns e.g. "https://api.calmo.example"
  static std::string Address(const std::string& baseUrlString, bool isTestMode = false);

  void SetBaseUrlString(std::string text) override { baseUrlString_ = std::move(text); }
  void SetCustomerUserId(std::string id) override { customerUserId_ = std::move(id); }
  void SetAppsflyerDeviceId(std::string id) override { appsflyerDeviceId_ = std::move(id); }
  void SetForceDefineEnv(QZForceDefineEnv env) override { forceDefineEnv_ = env; }

  Answer<Reply> Login() override;
  Answer<Reply> SetUserId(std::string userId) override;
  Answer<Reply> UpdateUserInfo(std::string userInfo) override;
  void SyncUserId(std::string userId) override;

  std::string GetUserId() override;
  std::string GetUserInfo() override;
  std::string GetOnlineParams() override;

  bool isTestMode = false;  // uses the test servers

 private:
  std::string Endpoints() const;  // the common start of all request URLs
  Json DevicePayload() const;

  std::string appsflyerDeviceId_, customerUserId_, baseUrlString_;
  QZForceDefineEnv forceDefineEnv_ = QZForceDefineEnv::Prod;
};

}  // namespace QZUserService::Editor
#endif
