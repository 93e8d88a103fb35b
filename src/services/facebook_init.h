// Starts the social network's SDK, and reports that the app is active.
#ifndef SERVICES_FACEBOOK_INIT_H
#define SERVICES_FACEBOOK_INIT_H

#include <optional>
#include <string>

#include "engine/engine.h"

class FacebookInit {
 public:
  explicit FacebookInit(std::optional<std::string> id);  // does nothing without an id; "" stands for a placeholder id

  static void InitFB(std::string facebookId);
  static void ActivateApp();

  const std::optional<std::string> facebookId;

 private:
  static void InitCallback();
  static void DeepLinkCallback(const std::string& link);
  static void OnHideEngine(bool isGameShown);
};

#endif
