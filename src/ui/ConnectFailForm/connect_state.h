// Shows a message on the screen while the device is offline.
#ifndef UI_CONNECT_FAIL_FORM_CONNECT_STATE_H
#define UI_CONNECT_FAIL_FORM_CONNECT_STATE_H

#include "foundation/threads.h"
#include "game/view.h"

namespace QZCommonMain {

// Checks the connection once a second.
class ConnectState : public IUpdate {
 public:
  ConnectState();  // replaces the previous instance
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
