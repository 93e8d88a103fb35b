// The player's record on our servers. The record of the last start is used until a login returns a newer one.
#ifndef SERVICES_USER_INFO_CACHE_H
#define SERVICES_USER_INFO_CACHE_H

#include "engine/store/record.h"
#include "foundation/singleton.h"

namespace QZVClient {

// The servers also send an e-mail address and keys. The game doesn't need them, so they aren't stored.
struct QZVUser {
  std::string user_id, name, user_name;
  int coins = 0;
  std::string country_code;
  std::string ut;  // user type: "g", "m", "m2" or "l"
  int first_signup_user = 0;
  std::string custom_group;
  int timezone = 0;
  RECORD(user_id, name, user_name, coins, country_code, ut, first_signup_user, custom_group, timezone)
};

class QZVUserInfoCache : public SingletonClass<QZVUserInfoCache> {
 public:
  QZVUserInfoCache() : currentUser_(findLocalUser()) {}
  const QZVUser& CurrentUser() const { return currentUser_; }
  bool is_login() const { return serverTimeUponFirstLogin_ > 0; }
  void ReloadUser(const std::optional<QZVUser>&, std::int64_t serverTime);
  void UpdateCoinsInfo(const QZVUser&);
  void DeleteUserFromDevice();

 private:
  static QZVUser findLocalUser();
  void saveUserInfo() const;

  QZVUser currentUser_;
  std::int64_t serverTimeUponFirstLogin_ = -1;
};

}  // namespace QZVClient
#endif
