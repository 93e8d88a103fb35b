// Decides when the game may start. It waits for the login, for the ad attribution (which ad the player came from), and
// for a check whether the player's network belongs to an app store. The time limit is 10 seconds on the first launch,
// and later 5.
#ifndef GAME_START_GATE_H
#define GAME_START_GATE_H

#include "foundation/singleton.h"

class SDKManager : public Singleton<SDKManager> {
 public:
  SDKManager();
  float GetProgress() const { return progress_; }
  bool GetAppflyerComplete() const { return IsAppflyerComplete; }
  bool GetQzSuccess() const { return IsLoginSuccess; }

  bool IsLoginSuccess = false, IsLoginComplete = false;  // complete: the login has answered, even with an error
  bool IsAppflyerComplete = false;                       // the ad attribution has arrived
  bool IsReleaseCheckComplete = false;                   // the check of the network has answered
  int SecondsSinceStart() const;

 private:
  void BeforeFirstFrame() override { Run(Start()); }
  Sequence Start();
  Sequence CheckRelease();
  void AppLaunchLoginCompleteHandler();
  void AppLaunchLoginFailedCompleteHandler(std::string errorMsg);
  void AppFlyerCategoryDidConfirmed(bool);
  void CheckEnterGameCondition();
  void FinishCheck();

  const Seconds splashStartTime_;
  float progress_ = 0;
  bool isAllFinish_ = false;
  Lasting loginSuccess_, loginFailed_, attributionChanged_;
};

#endif
