// The news that the device is offline.
#ifndef UI_CONNECT_FAIL_FORM_CONNECT_STATE_H
#define UI_CONNECT_FAIL_FORM_CONNECT_STATE_H

#include "foundation/threads.h"
#include "game/view.h"

namespace QZCommonMain {

// Looks once a second whether the device is online, and says so on the screen for as long as it isn't.
class ConnectState : public IUpdate {
 public:
  ConnectState();  // takes the place of the one before
  ~ConnectState() override;
  void OnUpdate() override;
  void Remove();
  static bool IsDisconnect();

  inline static ConnectState* Instance = nullptr;

 private:
  bool isShown_ = false;
  Seconds checkDelay_{1}, lastCheck_;
  Node form_;
};

}  // namespace QZCommonMain

#endif
