// For games that are downloaded in parts: sends "FinishAppLoading" once, when the first part is ready.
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

  // The steps of an update. This game is installed as a whole, so they do nothing.
  void AddListener() {}
  void RemoveLister() {}
  void GetHotupdateInfoEnd() {}
  void DoLocalAssetUpdate() {}
  void HotResUpdataStart() {}
  void OnUnpackComplete() {}
  void OnNeedNewClient() {}

  static constexpr int hostTries = 30;
  int tryGetHostTime = hostTries;  // attempts left to reach the server; this game makes none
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
