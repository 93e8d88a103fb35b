/*
 * Passes the build's key to the engine's cipher, so that callers needn't handle it themselves.
 */
#include "stock/resource_cipher.h"

#include "engine/store/cipher.h"

namespace Util {

std::string Key = RESOURCE_KEY;

std::optional<std::string> Encrypt(std::string_view bytes) { return engine::Encrypt(bytes, Key); }
std::optional<std::string> DecryptString(std::string_view bytes) { return engine::Decrypt(bytes, Key); }

}  // namespace Util
