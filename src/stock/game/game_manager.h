// For a game that comes in parts: when the first one is there, everybody hears "FinishAppLoading", once.
#ifndef STOCK_GAME_GAME_MANAGER_H
#define STOCK_GAME_GAME_MANAGER_H

#include "data/common_enum.h"
#include "engine/messages.h"
#include "foundation/singleton.h"

class GameManager : public Singleton<GameManager> {
 public:
  void InitGameManager() { isInit = true; }
  void OnStartAppLoading() { tryGetHostTime = hostTries; }
  void OnComplete(std::string_view /*name*/) { DoStart(); }
  void CheckGames(std::string_view /*name*/) { DoStart(); }

  // The steps of an update. This game comes whole, so there is nothing to do at any of them.
  void AddListener() {}
  void RemoveLister() {}
  void GetHotupdateInfoEnd() {}
  void DoLocalAssetUpdate() {}
  void HotResUpdataStart() {}
  void OnUnpackComplete() {}
  void OnNeedNewClient() {}

  static constexpr int hostTries = 30;
  int tryGetHostTime = hostTries;  // how often the host of the parts may still be asked
  bool isInit = false;

 private:
  void DoStart() {
    if (std::exchange(hasStart_, true)) return;
    Log("初始化Manager (all managers begin)");
    Send(EventsDefine::FinishAppLoading);
  }
  bool hasStart_ = false;
};

#endif
