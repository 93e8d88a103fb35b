// For tests: reads records from JSON, and simulates a player who has just installed the game.
#ifndef DATA_PLAYER_TEST_H
#define DATA_PLAYER_TEST_H

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "data/engine_setting.h"
#include "engine/assets/package.h"
#include "engine/log.h"
#include "engine/run/posted.h"
#include "engine/store/files.h"
#include "engine/store/formats.h"
#include "engine/store/record.h"
#include "engine/time.h"

template <class T> T ReadRecord(std::string_view json) {
  std::string message;
  auto tree = Json::Parse(json, "test", message);
  T record;
  EXPECT_TRUE(tree && FromJson(*tree, record)) << message;
  return record;
}

class PlayerTest : public testing::Test {
 protected:
  PlayerTest() {
    inside::OpenPackage("resources");
    UseDataFolder(path);
    EngineSetting::Reopen();
    ListenToLog([this](LogLevel level, const std::string& text) {
      if (level >= LogLevel::Warning) complaints.push_back(text);
      return false;
    });
  }
  ~PlayerTest() override {
    FinishWriting();
    ListenToLog({});
    SetWallClock({});
    EngineSetting::Reopen();  // closes the file before its folder is deleted
    std::filesystem::remove_all(path);
  }

  // Waits for files that are being written. Twice, because the callbacks of the first round may write again.
  static void FinishWriting() {
    for (int i = 0; i < 2; i++) FinishBackgroundWork(), RunPosted();
  }

  static void SetClock(DateTime time) {
    SetWallClock([now = UnixSecondsOf(time) * 1000] { return now; });
  }

  const std::string path = std::filesystem::temp_directory_path() / ("calmo-player-" + std::to_string(getpid()));
  std::vector<std::string> complaints;
};

#endif
