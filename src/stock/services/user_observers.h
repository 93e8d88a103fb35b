// More about who plays: whoever wants to hear of changes, what the device knows of them, and of which kind the player
// is.
#ifndef STOCK_SERVICES_USER_OBSERVERS_H
#define STOCK_SERVICES_USER_OBSERVERS_H

#include "engine/messages.h"
#include "services/user_info_cache.h"

namespace QZVClient {

// Each observer hears of changes for as long as it keeps the answer.
inline Lasting AddUserFirstLoadedObserver(Callback<> observer) { return Listen("UserFirstLoaded", observer); }
inline Lasting AddUserReLoadedObservers(Callback<> observer) { return Listen("UserReLoaded", observer); }
inline Lasting AddCoinsChangedObserver(Callback<> observer) { return Listen("UserCoinsChanged", observer); }
inline Lasting AddUserClaimCardObservers(Callback<> observer) { return Listen("UserClaimedCard", observer); }

// Messages of the device; the answer is for it.
constexpr std::string_view QZVMessageSetUser = "set_user", QZVMessageUserCardClaimed = "user_card_claimed";
std::string setUser(const std::string& userJson);
std::string userCardClaimed(const std::string& userJson);

}  // namespace QZVClient

namespace EventLogger {
std::string UTString();  // "good_user"
}
#endif
