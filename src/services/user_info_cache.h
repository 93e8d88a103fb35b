// Who plays, as our servers know the player. The record of the last start holds until a login brings a newer one.
#ifndef SERVICES_USER_INFO_CACHE_H
#define SERVICES_USER_INFO_CACHE_H

#include "engine/store/record.h"
#include "foundation/singleton.h"

namespace QZVClient {

// The servers know more: an address for letters, and keys. Nothing here needs them, so they are not kept.
struct QZVUser {
  std::string user_id, name, user_name;
  int coins = 0;
  std::string country_code;
  std::string ut;  // of which kind the player is: "g", "m", "l"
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
