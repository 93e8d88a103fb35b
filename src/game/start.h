// The game starts: what it needs gets ready behind the splash, then the home screen opens.
#ifndef GAME_START_H
#define GAME_START_H

#include "foundation/singleton.h"

// Something that gets ready. It tells how far it is, from 0 to 1.
struct IProgress {
  std::string name;
  std::function<float()> GetProgress;
};

class GameLauncher : public Singleton<GameLauncher> {
 public:
  GameLauncher();
  Sequence OnLoadFinish();  // all is ready: the splash calls it, and fades when it ends

  static void SortScreen();  // tall, a tablet's, or neither
  static void HandlePause(bool isPaused);

 private:
  void BeforeFirstFrame() override;
  void Preload();  // what the first screens need, so that nobody waits for it later
  void StartFirstLaunchEvent();

  Lasting packageReady_;
  std::vector<std::shared_ptr<const void>> preloaded_;  // until home is there
  bool isPreloaded_ = false;
};

#endif
