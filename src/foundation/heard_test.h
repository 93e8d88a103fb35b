// Fixture for tests of managers. `errors` collects logged errors; the tests' callbacks report to `heard`.
#ifndef FOUNDATION_HEARD_TEST_H
#define FOUNDATION_HEARD_TEST_H

#include <gtest/gtest.h>

#include "engine/assets/package.h"
#include "engine/engine.h"
#include "engine/log.h"

inline std::string heard;

class HearingTest : public testing::Test {
 protected:
  HearingTest() {
    inside::OpenPackage("resources");
    heard.clear();
    ListenToLog([this](LogLevel level, const std::string& text) {
      if (level == LogLevel::Error) errors.push_back(text);
      return false;
    });
  }
  ~HearingTest() override { ListenToLog({}); }

  std::vector<std::string> errors;
};

inline Sequence SayTwice(const Component&, std::string word) {
  heard += word;
  co_await 0.1s;
  heard += word;
}

#endif
