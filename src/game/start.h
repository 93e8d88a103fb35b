// Starts the game: loads everything behind the splash screen, then opens the home screen.
#ifndef GAME_START_H
#define GAME_START_H

#include "engine/messages.h"
#include "foundation/singleton.h"

// One part of the loading, with its progress from 0 to 1
struct IProgress {
  std::string name;
  std::function<float()> GetProgress;
};

// Prepares the sounds and the first screens, once the resource package is ready.
class PreloadManager : public Component {
 public:
  float GetProgress() const { return progress_; }
  void StartPreload();
  void StartMainPrefab(float fraction);  // adds this fraction to the progress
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
  Sequence OnLoadFinish();  // called when everything is loaded; the splash screen closes when this returns

  static void ClassifyScreen();            // sets Global::IS_IPHONEX (tall screens) and IS_IPAD
  static void HandlePause(bool isPaused);  // called when the game goes to the background, or comes back
  static void OpenDebugPanel();            // opens the testers' debug panel in front of all screens

 private:
  void BeforeFirstFrame() override;
  void StartFirstLaunchEvent();

  Ref<PreloadManager> preload_ = object.Add<PreloadManager>();
};

#endif
