// Digests of texts, and what a build says about itself.
#ifndef STOCK_FOUNDATION_DIGESTS_H
#define STOCK_FOUNDATION_DIGESTS_H

#include <string>

#include "engine/store/cipher.h"

namespace QZCommon {

namespace MD5Extensions {
std::string GetASCIIBytes(std::string_view text);  // "?" for each letter that isn't one of ASCII
inline std::string CalculateMD5Hash(std::string_view text) { return engine::Md5(GetASCIIBytes(text)); }
}  // namespace MD5Extensions

struct BuildInfo {
  bool IsDebug = false, ForceShowDebugger = false;
  std::string Market, AppVersion;
  int AppCodeVersion = 0;
  std::string BundleId, BuildTime, NotifyType;
};

}  // namespace QZCommon

#endif
