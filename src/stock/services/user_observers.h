// Observers for changes of the player's record, messages that update it, and the player's type.
#ifndef STOCK_SERVICES_USER_OBSERVERS_H
#define STOCK_SERVICES_USER_OBSERVERS_H

#include "engine/messages.h"
#include "services/user_info_cache.h"

namespace QZVClient {

// Each observer is called until its handle is destroyed.
inline Lasting AddUserFirstLoadedObserver(Callback<> observer) { return Listen("UserFirstLoaded", observer); }
inline Lasting AddUserReLoadedObservers(Callback<> observer) { return Listen("UserReLoaded", observer); }
inline Lasting AddCoinsChangedObserver(Callback<> observer) { return Listen("UserCoinsChanged", observer); }
inline Lasting AddUserClaimCardObservers(Callback<> observer) { return Listen("UserClaimedCard", observer); }

// Messages from the device, and the functions that handle them. Each function returns the reply for the device.
constexpr std::string_view QZVMessageSetUser = "set_user", QZVMessageUserCardClaimed = "user_card_claimed";
std::string setUser(const std::string& userJson);
std::string userCardClaimed(const std::string& userJson);

}  // namespace QZVClient

namespace EventLogger {
std::string UTString();  // e.g. "good_user"
}
#endif
