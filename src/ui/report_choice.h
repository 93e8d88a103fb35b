// Reports the player's answer in a small dialog to analytics.
#ifndef UI_REPORT_CHOICE_H
#define UI_REPORT_CHOICE_H

#include "foundation/engine_main_thread_dispatcher.h"
#include "services/event_logger.h"

inline void ReportChoice(std::string event, std::string choice) {  // sent in the next frame
  EngineMainThreadDispatcher::Enqueue([=] { EventLogger::LogEvent(event, {{"choice", choice}}); }, false);
}

#endif
