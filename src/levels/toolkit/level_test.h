// Test fixture: a running level, for checks that a play script can't make.
#ifndef LEVELS_TOOLKIT_LEVEL_TEST_H
#define LEVELS_TOOLKIT_LEVEL_TEST_H

#include "engine/assets/package.h"
#include "levels/toolkit/stage_test.h"
#include "play/game.h"
#include "play/stage.h"

struct InLevel : OnStage {
  Node level;
  explicit InLevel(const std::string& name) {
    inside::OpenPackage("resources");
    play::Start(name);
    level = GameController::CurrentGameObj();
    Frames(60);
  }
  ~InLevel() override { GameController::ResetGameState(); }

  void PlayAgain(int frames = 10) {
    GameController::DoReplayCurrentGame();
    level = GameController::CurrentGameObj();
    Frames(frames);
  }
  void Enter(const std::string& category, const std::string& id) {
    GameController::ResetGameState();
    play::StartInCategory(category, id);
    level = GameController::CurrentGameObj();
    Frames(2);
  }
  static bool IsOpen(std::string_view screen) { return bool(ViewController::FindView(screen)); }
  static bool IsWonNow() { return IsOpen("PetGameCompletedView"); }  // play::IsWon() is also true after an earlier win

  // Drags the object to its target position `home` and drops it there, even if the object hangs above the finger.
  void LayByFinger(Node node, Vec home) {
    Press(node.Bounds().Centre()), Frames(15);
    Move(home + node.Bounds().Centre() - node.Position()), Lift(), Frames(30);
  }
  void Push(Node button) { PressFinger(0, play::ScreenPointOf(button)), Frames(1), Lift(); }
};

#endif
