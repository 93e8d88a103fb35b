// What the services outside hear of events: each gets them in its own way. EventLogger tells them.
#ifndef SERVICES_EVENT_BACK_ENDS_H
#define SERVICES_EVENT_BACK_ENDS_H

#include "services/outside.h"

struct AppsFlyerEventLogger : IEventLogger {
  void LogEvent(std::string_view name, const EventLogger::Parameters&) override;
};

struct FacebookEventLogger : IEventLogger {  // adds what device it is
  void LogEvent(std::string_view name, const EventLogger::Parameters&) override;
};

namespace QZCommon {
struct AdjustEventLogger : IEventLogger {  // only events that have a token there, and without their values
  void LogEvent(std::string_view name, const EventLogger::Parameters&) override;
  static void LogAdRevenue(const AdInfo&, std::string currency);
};
}  // namespace QZCommon

struct FirebaseEventLogger : IEventLogger {
  void LogEvent(std::string_view name, const EventLogger::Parameters&) override;
};

struct UmengEventLogger : IEventLogger {
  void LogEvent(std::string_view name, const EventLogger::Parameters&) override;
  void calEvent(std::string_view name, const EventLogger::Parameters&, int number) override;
};

#endif
