// Fixture for physics tests: an empty level. The test fails if an error is logged.
#ifndef TESTS_EMPTY_LEVEL_H
#define TESTS_EMPTY_LEVEL_H

#include <gtest/gtest.h>

#include "engine/engine.h"
#include "engine/log.h"
#include "engine/run/frames_test.h"

struct EmptyLevel : testing::Test {
  EmptyLevel() {
    engine::ListenToLog([this](engine::LogLevel kind, const std::string& text) {
      if (kind == engine::LogLevel::Error) errors.push_back(text);
      return false;
    });
  }
  ~EmptyLevel() override {
    Begin();
    engine::ListenToLog(nullptr);
    EXPECT_EQ(errors, std::vector<std::string>());
  }

  void Begin() {  // replaces the level by a new one
    level.Destroy();
    Frames(1);
    level = engine::Scene().Create("Level");
  }

  engine::Node AddNode(std::string_view name, engine::Vec place, engine::Node parent = {}) {
    engine::Node node = (parent ? parent : level).Create(name);
    node.SetPosition(place);
    return node;
  }

  engine::Node level = engine::Scene().Create("Level");
  std::vector<std::string> errors;
};

#endif
