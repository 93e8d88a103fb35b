// Logs the player in to our servers when the game starts. They answer with what they know of the player, and with the
// switches of the game.
#ifndef SERVICES_LAUNCH_CONTROL_H
#define SERVICES_LAUNCH_CONTROL_H

#include "foundation/singleton.h"

namespace QZVEngineLaunch {

// Whoever waits for the login listens to "LoginSuccess" and "LoginFailed", which says why. One of them comes, once.
// When "UserCategoryChanged" tells that the player came another way than was thought, it logs in again.
class QZVAppLaunchControl : public Singleton<QZVAppLaunchControl> {
 public:
  void StartLaunch();

 private:
  Sequence login();
  void AppFlyerCategoryDidConfirmed(bool changed);
  Sequence relogin();
  Lasting category_;
};

// Reports that go out once in a player's life, to whoever is named here.
namespace QZV3LaunchEventHelper {
inline std::function<void(std::string category, std::string key, std::string value)> EventLogger;
void LogAppsflyerCategoryAndMediaSource(const std::string& category, const std::string& mediaSource);
void LogUserModeChange(const std::string& oldUserMode, const std::string& newUserMode);
void LogLoadingSceneShow();
void LogMainSceneShow();
}  // namespace QZV3LaunchEventHelper

}  // namespace QZVEngineLaunch
#endif
