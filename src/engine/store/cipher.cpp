#include "engine/store/cipher.h"

#include <openssl/evp.h>

#include <memory>

namespace engine {

namespace {

auto Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }
auto Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

std::optional<std::string> Transform(std::string_view bytes, std::string_view key, bool encrypts) {
  std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  std::string result(bytes.size() + 16, 0);
  int size = 0, rest = 0;
  bool isRight = key.size() == 16 &&
                 EVP_CipherInit_ex(cipher.get(), EVP_aes_128_ecb(), nullptr, Bytes(key), nullptr, encrypts) &&
                 EVP_CipherUpdate(cipher.get(), Bytes(result), &size, Bytes(bytes), int(bytes.size())) &&
                 EVP_CipherFinal_ex(cipher.get(), Bytes(result) + size, &rest);
  result.resize(size + rest);
  return isRight ? std::optional(std::move(result)) : std::nullopt;
}

}  // namespace

std::optional<std::string> Encrypt(std::string_view bytes, std::string_view key) { return Transform(bytes, key, true); }

std::optional<std::string> Decrypt(std::string_view bytes, std::string_view key) {
  return Transform(bytes, key, false);
}

std::string Md5(std::string_view bytes) {
  static constexpr char digits[] = "0123456789abcdef";
  unsigned char hash[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  EVP_Digest(bytes.data(), bytes.size(), hash, &size, EVP_md5(), nullptr);
  std::string text;
  for (unsigned i = 0; i < size; i++) text += {digits[hash[i] >> 4], digits[hash[i] & 15]};
  return text;
}

std::string ToBase64(std::string_view bytes) {
  std::string text((bytes.size() + 2) / 3 * 4 + 1, 0);
  text.resize(EVP_EncodeBlock(Bytes(text), Bytes(bytes), int(bytes.size())));
  return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
  size_t padding = text.ends_with("==") ? 2 : text.ends_with("=");
  if (text.size() % 4 != 0 || text.find('=') < text.size() - padding) return std::nullopt;
  std::string bytes(text.size() / 4 * 3, 0);
  if (EVP_DecodeBlock(Bytes(bytes), Bytes(text), int(text.size())) != int(bytes.size())) return std::nullopt;
  bytes.resize(bytes.size() - padding);
  return bytes;
}

}  // namespace engine
