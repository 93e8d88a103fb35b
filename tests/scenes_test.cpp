// Creates every scene of the game: its components must find all nodes, components and settings that they ask for.
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/assets/package.h"
#include "engine/log.h"
#include "engine/run/frame.h"
#include "game/level.h"
#include "game/level_table.h"
#include "play/game.h"

namespace {

// Starts the scene's level, or only creates the scene if the level table doesn't have it.
Node Make(const std::string& scene) {
  if (LevelTable::LevelOfScene(scene).empty()) return Scene().CreateFrom(scene);
  play::Start(scene);
  return GameController::CurrentGameObj();
}

std::string FirstErrorOf(const std::string& scene) {
  std::string error;
  ListenToLog([&](LogLevel level, const std::string& text) {
    if (level == LogLevel::Error && error.empty()) error = text;
    return false;
  });
  Node made = Make(scene);
  if (!made && error.empty()) error = "it isn't made";
  NextFrameOfGame();
  GameController::ResetGameState();
  made.Destroy();
  NextFrameOfGame();
  ListenToLog(nullptr);
  return error;
}

TEST(Scenes, HaveAllNodesAndComponentsThatTheirRulesNeed) {
  play::Levels();  // loads the level tables
  int scenes = 0;
  for (const auto& file : std::filesystem::directory_iterator(inside::PackageFolder())) {
    if (file.path().extension() != ".scene") continue;
    std::string name = file.path().stem();
    EXPECT_EQ(FirstErrorOf(name), "") << name;
    scenes++;
  }
  EXPECT_GT(scenes, 50);
}

}  // namespace
