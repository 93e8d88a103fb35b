// Logs the player in to our servers when the game starts. The reply contains the player's record and the remote config.
#ifndef SERVICES_LAUNCH_CONTROL_H
#define SERVICES_LAUNCH_CONTROL_H

#include "foundation/singleton.h"

namespace QZVEngineLaunch {

// Sends "LoginSuccess", or "LoginFailed" with the error code, once. Logs in again when "UserCategoryChanged" reports a
// new user category.
class QZVAppLaunchControl : public Singleton<QZVAppLaunchControl> {
 public:
  void StartLaunch();

 private:
  Sequence login();
  void AppFlyerCategoryDidConfirmed(bool changed);
  Sequence relogin();
  Lasting category_;
};

// Analytics events that are sent once per player, to EventLogger if it is set.
namespace QZV3LaunchEventHelper {
inline std::function<void(std::string category, std::string key, std::string value)> EventLogger;
void LogAppsflyerCategoryAndMediaSource(const std::string& category, const std::string& mediaSource);
void LogUserModeChange(const std::string& oldUserMode, const std::string& newUserMode);
void LogLoadingSceneShow();
void LogMainSceneShow();
}  // namespace QZV3LaunchEventHelper

}  // namespace QZVEngineLaunch
#endif
