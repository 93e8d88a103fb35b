// Checks at the start whether the game may send notifications. Once the player has allowed them, this stays saved.
#ifndef GAME_CHECK_NOTIFY_HELPER_H
#define GAME_CHECK_NOTIFY_HELPER_H

#include "engine/messages.h"
#include "foundation/singleton.h"

class CheckNotifyHelper : public Singleton<CheckNotifyHelper> {
 public:
  void RequestAppNotifyAuthority();
  void AppNotifyRequestCallback(std::string answer);

 private:
  Lasting answers_ =
      Listen<std::string>("AppNotifyRequestCallback", {this, &CheckNotifyHelper::AppNotifyRequestCallback});
};

#endif
