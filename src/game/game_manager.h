// For a game that comes in parts: when the first one is there, everybody hears "FinishAppLoading", once.
#ifndef GAME_GAME_MANAGER_H
#define GAME_GAME_MANAGER_H

#include "data/common_enum.h"
#include "engine/messages.h"
#include "foundation/singleton.h"

class GameManager : public Singleton<GameManager> {
 public:
  void OnComplete(std::string_view /*name*/) { DoStart(); }
  void CheckGames(std::string_view /*name*/) { DoStart(); }

 private:
  void DoStart() {
    if (std::exchange(hasStart_, true)) return;
    Log("初始化Manager");
    Send(EventsDefine::FinishAppLoading);
  }
  bool hasStart_ = false;
};

#endif
