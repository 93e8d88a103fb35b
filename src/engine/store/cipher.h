// Encryption and hashes in the formats that servers and downloaded files use: AES-128 in ECB mode with PKCS#7 padding,
// MD5, Base64.
#ifndef ENGINE_STORE_CIPHER_H
#define ENGINE_STORE_CIPHER_H

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// The key must have 16 bytes. The result is empty if it has another length, or if the bytes can't be decrypted with it.
std::optional<std::string> Encrypt(std::string_view bytes, std::string_view key);
std::optional<std::string> Decrypt(std::string_view bytes, std::string_view key);

std::string Md5(std::string_view bytes);  // 32 lower-case hexadecimal digits

std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);

}  // namespace engine
#endif
