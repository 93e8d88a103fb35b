#include "services/event_back_ends.h"

#include "data/game_setup.h"
#include "data/version.h"
#include "engine/store/formats.h"

using EventLogger::Parameters;

void AppsFlyerEventLogger::LogEvent(std::string_view name, const Parameters& values) {
  The<ConversionService>().LogEvent(name, values);
}

// ---- Numbers arrive as text. Those with a fraction are given as numbers again.

namespace {

bool HasFraction(std::string_view text) {
  auto isWhole = [](std::string_view digits) {
    return !digits.empty() && digits.find_first_not_of("0123456789") == digits.npos;
  };
  size_t point = text.find('.');
  return point != text.npos && isWhole(text.substr(0, point)) && isWhole(text.substr(point + 1));
}

}  // namespace

void FacebookEventLogger::LogEvent(std::string_view name, const Parameters& values) {
  if (!The<SocialService>().IsReady()) return;
  Parameters all{{"appVersion", std::string(appVersion)},
                 {"deviceModel", The<Device>().DeviceModel()},
                 {"systemVersion", The<Device>().OSTypeVersion()}};
  for (auto [key, value] : values) {
    auto* text = std::get_if<std::string>(&value);
    if (text && HasFraction(*text)) value = *ParseNumber(*text);
    all.emplace_back(key, value);
  }
  The<SocialService>().LogEvent(name, all);
}

// ----

void QZCommon::AdjustEventLogger::LogEvent(std::string_view name, const Parameters&) {
  const auto& tokens = GameSetup::appConfig().AdjustEventTokens;
  auto token = tokens.find(std::string(name));
  if (token != tokens.end()) The<AttributionService>().TrackEvent(token->second);
}

void QZCommon::AdjustEventLogger::LogAdRevenue(const AdInfo& ad, std::string currency) {
  The<AttributionService>().TrackRevenue(ad, std::move(currency));
}

// ----

void FirebaseEventLogger::LogEvent(std::string_view name, const Parameters& values) {
  if (The<AnalyticsService>().IsReady()) The<AnalyticsService>().LogEvent(name, values);
}

// ----

void UmengEventLogger::LogEvent(std::string_view name, const Parameters& values) {
  The<StatisticsService>().LogEvent(name, values);
}
void UmengEventLogger::calEvent(std::string_view name, const Parameters& values, int number) {
  The<StatisticsService>().calEvent(name, values, number);
}
