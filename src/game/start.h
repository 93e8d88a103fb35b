// The game starts: what it needs gets ready behind the splash, then the home screen opens.
#ifndef GAME_START_H
#define GAME_START_H

#include "engine/messages.h"
#include "foundation/singleton.h"

// Something that gets ready. It tells how far it is, from 0 to 1.
struct IProgress {
  std::string name;
  std::function<float()> GetProgress;
};

// What the first screens need, so that nobody waits for it later. It begins when the package is ready.
class PreloadManager : public Component {
 public:
  float GetProgress() const { return progress_; }
  void StartPreload();
  void StartMainPrefab(float share);  // that much more is done
  void Release() { screens_.clear(); }

 private:
  void OnBundleReady();

  Lasting packageReady_ = Listen("BundleUpdateFinish", {this, &PreloadManager::OnBundleReady});
  std::vector<std::shared_ptr<const void>> screens_;
  float progress_ = 0;
};

class GameLauncher : public Singleton<GameLauncher> {
 public:
  GameLauncher();
  Sequence OnLoadFinish();  // all is ready: the splash calls it, and fades when it ends

  static void SortScreen();                // tall, a tablet's, or neither
  static void HandlePause(bool isPaused);  // others listen to "ApplicationPause"
  static void OfferPanel();                // that testers have over all else

 private:
  void BeforeFirstFrame() override;
  void StartFirstLaunchEvent();

  Ref<PreloadManager> preload_ = object.Add<PreloadManager>();
};

#endif
