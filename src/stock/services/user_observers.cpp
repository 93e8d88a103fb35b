/*
 * Handles messages that carry the player's record as JSON, and names the player's type. Both
 * handlers put the record into QZVUserInfoCache, from which UTString() reads.
 */
#include "stock/services/user_observers.h"

#include "data/local_data.h"

std::string QZVClient::setUser(const std::string& userJson) {
  QZVUserInfoCache::Instance().ReloadUser(ReadAs<QZVUser>(userJson, "user"), -1);
  return "complete";
}

// Updates the record before sending the message, so that observers already find the new one in the
// cache.
std::string QZVClient::userCardClaimed(const std::string& userJson) {
  setUser(userJson);
  Send("UserClaimedCard");
  return "complete";
}

std::string EventLogger::UTString() {
  const std::string& ut = QZVClient::QZVUserInfoCache::Instance().CurrentUser().ut;
  // The code must match exactly; "m" and "m2" share a type, and an empty or other code gives
  // "unknown".
  return ut == "g" ? "good_user" : ut == "m" || ut == "m2" ? "money_user" : ut == "l" ? "lady_user" : "unknown";
}
