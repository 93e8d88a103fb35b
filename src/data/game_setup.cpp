/*
 * Reads the configuration at the first call of appConfig() and hands out that same changeable
 * object from then on.
 */
#include "data/game_setup.h"

#include "engine/assets/package.h"

QZVGameSetup::GameSetupConfig::GameSetupConfig(std::string_view configFileName) {
  std::string message, file = std::string(configFileName) + ".json";
  auto json = Json::Parse(inside::ReadText(file), file, message);
  // If parsing fails, the fields keep their defaults, such as the timeout of 30 s.
  if (json) FromJson(*json, *this);
  else LogError("Can't read the game's configuration: " + message);
}

QZVGameSetup::GameSetupConfig& GameSetup::appConfig() {
  static QZVGameSetup::GameSetupConfig config("GameSetupEngineAndroidConfig");
  return config;
}
