// For tests: a level of the game, for what a play script can't tell.
#ifndef LEVELS_TOOLKIT_LEVEL_TEST_H
#define LEVELS_TOOLKIT_LEVEL_TEST_H

#include "levels/toolkit/stage_test.h"
#include "play/game.h"

struct InLevel : OnStage {
  Node level;
  explicit InLevel(const std::string& name) {
    inside::OpenPackage("resources");
    play::Start(name);
    level = GameController::CurrentGameObj();
    Frames(60);
  }
  ~InLevel() override { GameController::ResetGameState(); }
};

#endif
