// Records the steps that a level reports to analytics, for tests.
#ifndef LEVELS_CLEANING_STEP_RECORDER_TEST_H
#define LEVELS_CLEANING_STEP_RECORDER_TEST_H

#include "services/event_logger.h"
#include "services/outside.h"

struct StepRecorder : IEventLogger {
  inline static std::string steps;
  static void Begin() {
    // A static's initializer runs once, so the recorder is registered a single time however many
    // tests call Begin, and no step is appended twice.
    [[maybe_unused]] static const bool once = (EventLogger::AddEventLogger<StepRecorder>(), true);
    steps.clear();
  }

  void LogEvent(std::string_view name, const EventLogger::Parameters& values) override {
    if (name != "FinishStep") return;
    // Each name ends with a space, as in "pumpWater washDirt ".
    for (const auto& [key, value] : values)
      if (key == "stepName") steps += std::get<std::string>(value) + " ";
  }
};

#endif
