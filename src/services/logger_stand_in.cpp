/*
 * Makes the desktop's event logger and writes what it receives as lines of text. All lines go
 * through DebugLogger, so they appear only after QZLoggerSDK::SetVerboseLogging(true).
 */
#include "services/logger_stand_in.h"

#include "foundation/str.h"

// The() reaches this specialization when the logger is first used. The general template can't
// serve here: it would try to create an IQZLoggerSDK, which is abstract.
template <> std::unique_ptr<QZLogger::IQZLoggerSDK> StandIn() {
  return std::make_unique<QZLogger::Editor::QZLoggerSdkEditor>();
}

namespace QZLogger::Editor {

namespace {

void Write(const std::string& line) { DebugLogger::UserDebug("EventService", line); }

// Shared by impressions and clicks; `what` is the only difference between their lines.
void Write(const std::string& what, const AdReport& ad) {
  Write("log ad " + what + " with the parameters : {adFormat -> " + ad.adFormat + ", adUnitId -> " + ad.adUnitId +
        ", platform -> " + ad.platform + ", placementId -> " + ad.placementId + ", revenue -> " +
        Str::ToText(ad.revenue) + ", currencyCode -> " + ad.currencyCode + "}");
}

}  // namespace

void QZLoggerSdkEditor::InitializedSDK() { Write("initialized sdk."); }
void QZLoggerSdkEditor::LogEvent(std::string_view eventName, const std::string& parameters) {
  Write("log '" + std::string(eventName) + "' with the parameters " + parameters);
}
void QZLoggerSdkEditor::LogAdImpression(const AdReport& ad) { Write("impression", ad); }
void QZLoggerSdkEditor::LogAdClick(const AdReport& ad) { Write("click", ad); }
void QZLoggerSdkEditor::Flush() { Write("flush the cached events."); }

}  // namespace QZLogger::Editor
