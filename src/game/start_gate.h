// Decides when the game may start: after the login, after the ad attribution (which ad the player came from), and after
// checking whether a store still reviews this version. It waits for these answers only 10 s on the first launch, and 5
// s later.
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
  bool IsAppflyerComplete = false;                       // the attribution has arrived
  bool IsReleaseCheckComplete = false;                   // the store check has answered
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
