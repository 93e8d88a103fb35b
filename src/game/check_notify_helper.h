// Finds out whether the player lets the device show our notices.
#ifndef GAME_CHECK_NOTIFY_HELPER_H
#define GAME_CHECK_NOTIFY_HELPER_H

#include "foundation/singleton.h"

class CheckNotifyHelper : public Singleton<CheckNotifyHelper> {
 public:
  Sequence RequestAppNotifyAuthority();
};

#endif
