// The game begins when three things are known: who plays, from where the player came, and whether a store still reviews
// this version. If an answer doesn't come, it begins without.
#ifndef GAME_START_GATE_H
#define GAME_START_GATE_H

#include "foundation/singleton.h"

class SDKManager : public Singleton<SDKManager> {
 public:
  SDKManager();
  float GetProgress() const { return progress_; }
  bool GetAppflyerComplete() const { return IsAppflyerComplete; }
  bool GetQzSuccess() const { return IsLoginSuccess; }

  bool IsLoginSuccess = false, IsLoginComplete = false;  // it answered, whatever it said
  bool IsAppflyerComplete = false;                       // so did those who know which ad a player came through,
  bool IsReleaseCheckComplete = false;                   // and the look-up of stores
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
