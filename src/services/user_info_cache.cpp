/*
 * Keeps the player's record in memory with a JSON copy in the settings, and announces changes by
 * messages. The constructor loads the copy, and ReloadUser() replaces both.
 */
#include "services/user_info_cache.h"

#include "data/engine_setting.h"
#include "data/local_data.h"
#include "engine/messages.h"
#include "services/outside.h"

namespace QZVClient {

namespace {

constexpr char ENGINE_LOCAL_SAVED_USER_INFO_KEY[] = "engine_local_user_info";

std::optional<QZVUser> Parse(const std::string& text) { return ReadAs<QZVUser>(text, "user"); }

}  // namespace

QZVUser QZVUserInfoCache::findLocalUser() {
  std::string saved = EngineSetting::GetString(ENGINE_LOCAL_SAVED_USER_INFO_KEY);
  std::optional<QZVUser> kept = saved.empty() ? std::nullopt : Parse(saved);
  // Unreadable data counts as none. The device's country is used only for a new record, but its
  // user name also fills an empty name in a saved one.
  QZVUser user = kept.value_or(QZVUser{.country_code = The<Device>().CountryCode()});
  if (user.name.empty()) user.name = The<Device>().DeviceSavedUserName();
  return user;
}

void QZVUserInfoCache::saveUserInfo() const {
  EngineSetting::SetString(ENGINE_LOCAL_SAVED_USER_INFO_KEY, ToJson(currentUser_).ToText());
}

void QZVUserInfoCache::ReloadUser(const std::optional<QZVUser>& user, std::int64_t serverTime) {
  // The first positive time stays and makes is_login() true, even if no user came with it.
  if (serverTime > 0 && serverTimeUponFirstLogin_ < 0) serverTimeUponFirstLogin_ = serverTime;
  if (!user || user->user_id.empty()) return;
  // The old record is needed for the comparisons below. Messages follow the save, so receivers see
  // the new state.
  const QZVUser before = std::exchange(currentUser_, *user);
  saveUserInfo();
  if (before.user_id.empty()) Send("UserFirstLoaded");
  Send("UserReLoaded");
  if (currentUser_.coins != before.coins) Send("UserCoinsChanged");
}

// Changes only the record in memory; saveUserInfo() isn't called.
void QZVUserInfoCache::UpdateCoinsInfo(const QZVUser& user) {
  if (std::exchange(currentUser_.coins, user.coins) != user.coins) Send("UserCoinsChanged");
}

void QZVUserInfoCache::DeleteUserFromDevice() {
  EngineSetting::Remove(ENGINE_LOCAL_SAVED_USER_INFO_KEY);
  EngineSetting::Save();
  The<Device>().DeleteUserFromDevice();
  currentUser_ = findLocalUser();
}

}  // namespace QZVClient
