#include "services/event_back_ends.h"

#include <limits>

#include "data/game_setup.h"
#include "data/version.h"
#include "engine/store/formats.h"
#include "services/logger_sdk.h"

using EventLogger::Parameters;

namespace {

bool HasFraction(std::string_view text) {
  auto isWhole = [](std::string_view digits) {
    return !digits.empty() && digits.find_first_not_of("0123456789") == digits.npos;
  };
  size_t point = text.find('.');
  return point != text.npos && isWhole(text.substr(0, point)) && isWhole(text.substr(point + 1));
}

bool HasEmptyKey(const Parameters& values) {
  return std::ranges::any_of(values, [](const auto& value) { return value.first.empty(); });
}

}  // namespace

void AppsFlyerEventLogger::LogEvent(std::string_view name, const Parameters& values) {
  The<ConversionService>().LogEvent(name, values);
}

// All values arrive as text. Sends texts like "2.5" as numbers; whole numbers stay text.
void FacebookEventLogger::LogEvent(std::string_view name, const Parameters& values) {
  if (!The<SocialService>().IsInitialized()) return;
  Parameters all{{"appVersion", std::string(appVersion)},
                 {"deviceModel", The<Device>().Hardware()},
                 {"systemVersion", The<Device>().OperatingSystem()}};
  for (auto [key, value] : values) {
    auto* text = std::get_if<std::string>(&value);
    const std::optional<double> number = text && HasFraction(*text) ? ParseNumber(*text) : std::nullopt;
    if (number && *number <= std::numeric_limits<float>::max()) value = double(float(*number));
    all.emplace_back(key, value);
  }
  The<SocialService>().LogEvent(name, all);
}

void MediationEventLogger::LogEvent(std::string_view name, const Parameters& values) {
  QZLogger::QZLoggerSDK::LogEvent(name, values);
}

void QZCommon::AdjustEventLogger::LogEvent(std::string_view name, const Parameters&) {
  const auto& tokens = GameSetup::appConfig().AdjustEventTokens;
  auto token = tokens.find(std::string(name));
  if (token == tokens.end()) return;
  Log("[AdjustEvent] - " + token->first + " - " + token->second);
  The<AttributionService>().TrackEvent(token->second);
}

void QZCommon::AdjustEventLogger::LogAdRevenue(const AdInfo& ad, std::string currency) {
  The<AttributionService>().TrackRevenue(ad, std::move(currency));
}

void FirebaseEventLogger::LogEvent(std::string_view name, const Parameters& values) {
  if (GameSetup::firebaseIsReady) The<AnalyticsService>().LogEvent(name, values);
}

// ---- The optional statistics service. It rejects parameters with an empty key.

void UmengEventLogger::ConfigUmeng(std::string appKey, std::string channelId, bool logEnabled) {
  UMENG_APP_KEY = std::move(appKey);
  CHANNEL_ID = std::move(channelId);
  isConfigured_ = true;
  Service().Start(UMENG_APP_KEY, CHANNEL_ID);
  Service().SetLogEnabled(logEnabled);
}

StatisticsService& UmengEventLogger::Service() {
  static StatisticsService nobody;
  return isConfigured_ ? The<StatisticsService>() : nobody;
}

void UmengEventLogger::LogEvent(std::string_view name, const Parameters& values) {
  Service().LogEvent(name, HasEmptyKey(values) ? Parameters() : values);
}

void UmengEventLogger::calEvent(std::string_view name, const Parameters& values, int number) {
  if (!HasEmptyKey(values)) Service().calEvent(name, values, number);
  else if (isConfigured_) LogError("The event " + std::string(name) + " is not counted: a value of it has no name.");
}

void UmengEventLogger::OnGameBonus(double price, int trigger, int num, const std::optional<std::string>& item) {
  if (num != 0 && item) Service().OnGameBonus(price, trigger, num, item);
  else Service().OnCoinBonus(price, trigger);
}
