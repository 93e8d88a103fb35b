/*
 * Holds the remote config in one variable, which a login sets or the first reading fills from the
 * saved text, with the defaults as fallback. Each way in ends by clamping the values.
 * SetRemoteConfig() doesn't save; SaveRemoteConfig() does, and so does a matching media config.
 * The banner's state travels as a message, and the checks for ad players combine network, release
 * mode and testers' switch.
 */
#include "data/global.h"

#include "data/env.h"
#include "data/game_setup.h"
#include "data/local_data.h"
#include "data/release_mode_tool.h"
#include "data/sr_options.h"
#include "data/user_data.h"
#include "engine/messages.h"
#include "engine/store/formats.h"
#include "engine/time.h"

namespace {

using QZVClient::QZVSwitcherConfig;

// The config from this launch's login, or else the one saved earlier
std::optional<QZVSwitcherConfig> remoteConfig;

}  // namespace

namespace Global {

// ---- The banner

BannerState& BannerState::operator=(bool isShown) {
  isShown_ = isShown;
  Send("ShowBanner", isShown);
  return *this;
}

Lasting FollowBanner(Callback<bool> follow) {
  // Must come before the move below, which gives the callback away.
  follow(IsBannerActive);
  return Listen<bool>("ShowBanner", std::move(follow));
}

float BannerHeightOn(Rect screen) {
  float tallness = screen.height / screen.width;
  if (ENGINE_IPHONE || ENGINE_EDITOR) return tallness > 2 ? 260 : tallness < 1.4 ? 205 : 200;
  // 2400 / 1080 is 2.2 and gives 190. 1400 / 1000 as a float lies just below the double 1.4, so it
  // gives 110.
  return tallness > 2 ? 190 : tallness < 1.4 ? 110 : 180;
}

float BannerHeight() {
  static const float height = BannerHeightOn(Screen());
  return height;
}

bool IsBottomBannerValid() {
  return !SROptions::SkipAdBoolean && !GameSetup::appConfig().MaxBottomBannerAdUnitId.empty();
}

// ---- Remote config

const QZVSwitcherConfig& RemoteConfig() {
  static const QZVSwitcherConfig usual;
  if (!remoteConfig && EngineSetting::Has(ENGINE_KEY_REMOTE_CONFIG)) {
    std::string saved = EngineSetting::GetString(ENGINE_KEY_REMOTE_CONFIG);
    // An unreadable text counts as the defaults and isn't parsed again.
    remoteConfig = ReadAs<QZVSwitcherConfig>(saved, ENGINE_KEY_REMOTE_CONFIG).value_or(usual);
    remoteConfig->KeepWithinBounds();
  }
  return remoteConfig ? *remoteConfig : usual;
}

bool SetRemoteConfig(QZVSwitcherConfig config) {
  remoteConfig = std::move(config);
  const bool isVaried = remoteConfig->UpdateConfigWithABTestConfig(Env::ABMode());
  // Comes last, as the variant's values may be out of bounds too.
  remoteConfig->KeepWithinBounds();
  return isVaried;
}

void SaveRemoteConfig() {
  EngineSetting::SetString(ENGINE_KEY_REMOTE_CONFIG, ToJson(RemoteConfig()).ToText());
  EngineSetting::Save();
}

std::optional<std::string> UpdateConfigWithMediaConfig(std::string_view mediaSource, std::string_view campaign) {
  // Works on a copy, so that without a match nothing changes.
  QZVSwitcherConfig changed = RemoteConfig();
  std::optional<std::string> matched = changed.UpdateConfigWithMediaConfig(mediaSource, campaign);
  if (!matched) return std::nullopt;
  changed.KeepWithinBounds();
  remoteConfig = std::move(changed);
  SaveRemoteConfig();
  return matched;
}

// ---- The player

bool IsAttributedToAd() {
  // An empty network that was set in this launch still hides the saved one.
  const std::string network = attributedNetwork.value_or(UserData::AdjustNetwork);
  return !network.empty() && network != "Organic" && network != "No User Consent";
}

bool IsADUser() { return SROptions::AdUserBoolean || (IsAttributedToAd() && !ReleaseModeTool::IsReleaseMode()); }
std::string GetABModeSuffix() { return Env::ABMode() == AB_MODE_TYPE::B ? "_B" : "_A"; }
bool OpenScreenShot() { return SROptions::OpenScreenShot; }

// ---- Addresses

std::string Base_Url() { return GameSetup::appConfig().Base_Url; }

}  // namespace Global
