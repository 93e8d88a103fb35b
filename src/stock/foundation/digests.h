// MD5 digests of texts.
#ifndef STOCK_FOUNDATION_DIGESTS_H
#define STOCK_FOUNDATION_DIGESTS_H

#include <string>

#include "engine/store/cipher.h"

namespace QZCommon::MD5Extensions {

std::string GetASCIIBytes(std::string_view text);  // replaces non-ASCII characters by question marks
inline std::string CalculateMD5Hash(std::string_view text) { return engine::Md5(GetASCIIBytes(text)); }

}  // namespace QZCommon::MD5Extensions

#endif
