// What peers and downloaded files expect: AES-128 block by block (ECB, PKCS#7 padding), MD5, Base64.
#ifndef ENGINE_STORE_CIPHER_H
#define ENGINE_STORE_CIPHER_H

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A key has 16 bytes. Nothing: it has not, or the bytes were never encrypted with it.
std::optional<std::string> Encrypt(std::string_view bytes, std::string_view key);
std::optional<std::string> Decrypt(std::string_view bytes, std::string_view key);

std::string Md5(std::string_view bytes);  // 32 lower-case hexadecimal digits

std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);

}  // namespace engine
#endif
