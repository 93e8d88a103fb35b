#include "services/facebook_init.h"

#include "engine/time.h"
#include "services/outside.h"

FacebookInit::FacebookInit(std::optional<std::string> id) : facebookId(std::move(id)) {
  if (facebookId) InitFB(*facebookId);
}

void FacebookInit::InitFB(std::string facebookId) {
  if (The<SocialService>().IsInitialized()) return ActivateApp();
  if (facebookId.empty()) {
    LogError("facebook id is null or empty");
    facebookId = "1234567890";  // a placeholder
  }
  The<SocialService>().Init(
      {.appId = facebookId}, [](bool isGameShown) { OnHideEngine(isGameShown); }, [] { InitCallback(); });
  Log("Init FB appid  : " + facebookId);
}

void FacebookInit::InitCallback() {
  if (!The<SocialService>().IsInitialized()) return Log("Failed to Initialize the Facebook SDK");
  Log("Facebook Initialize Ok");
  ActivateApp();
}

void FacebookInit::ActivateApp() {
  The<SocialService>().ActivateApp();
  The<SocialService>().FetchDeferredAppLink([](std::string link) { DeepLinkCallback(link); });
}

void FacebookInit::DeepLinkCallback(const std::string& link) {
  Log("DeepLinkCallback ");
  if (!link.empty()) Log("DeepLinkCallback " + link);
}

void FacebookInit::OnHideEngine(bool isGameShown) { SetClockRunning(isGameShown); }
