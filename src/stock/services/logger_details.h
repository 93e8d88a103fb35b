// Further functions of our own event logger.
#ifndef STOCK_SERVICES_LOGGER_DETAILS_H
#define STOCK_SERVICES_LOGGER_DETAILS_H

#include "services/logger_sdk.h"

namespace QZLogger {

namespace QZLoggerAdFormat {
// As constexpr arrays these have internal linkage, so several source files can include the header
// without duplicate definitions.
constexpr char Rewarded[] = "rewarded", Interstitial[] = "interstitial", Banner[] = "banner", Native[] = "native",
               UnKnown[] = "unknown";
}

namespace QZLoggerSDK {
// Adds to the QZLoggerSDK namespace of logger_sdk.h. Each function forwards to the current
// IQZLoggerSDK and stores nothing, so the implementation must be in place before the first call.
inline std::string GetObfuscatedAccountId() { return The<IQZLoggerSDK>().GetObfuscatedAccountId(); }
inline std::string GetObfuscatedProfileId() { return The<IQZLoggerSDK>().GetObfuscatedProfileId(); }
inline void SetAppsflyerDeviceId(const std::string& id) { The<IQZLoggerSDK>().SetAppsflyerDeviceId(id); }
inline void SetIDFA(const std::string& idfa) { The<IQZLoggerSDK>().SetIDFA(idfa); }
// Passed on unchanged, so the caller must use the unit that the implementation expects.
inline void SetUserRegisterTime(std::int64_t time) { The<IQZLoggerSDK>().SetUserRegisterTime(time); }
inline void SetUserRegisterVersion(const std::string& version) { The<IQZLoggerSDK>().SetUserRegisterVersion(version); }
inline void Flush() { The<IQZLoggerSDK>().Flush(); }
}  // namespace QZLoggerSDK

namespace DebugLogger {
// Takes the text first and the tag second, the reverse of E(). Both are strings, so the compiler
// does not notice if they are swapped.
void W(const std::string& log, const std::string& tag);
void E(const std::string& tag, const std::string& log);
void E(const std::string& tag, const std::string& log, const std::exception&);
}  // namespace DebugLogger

}  // namespace QZLogger
#endif
