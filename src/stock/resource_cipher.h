// Pictures and archives from outside the package may be enciphered, each as a whole: their names end in ".pnng",
// ".jppg" or ".ziip".
#ifndef STOCK_RESOURCE_CIPHER_H
#define STOCK_RESOURCE_CIPHER_H

#include <optional>
#include <string>
#include <string_view>

namespace Util {

constexpr char keyPng[] = ".png", keyPnng[] = ".pnng", keyJpg[] = ".jpg", keyJppg[] = ".jppg";
constexpr char keyZip[] = ".zip", keyZiip[] = ".ziip";
extern std::string Key;  // 16 characters, a setting of the build: cmake -DRESOURCE_KEY=...

// Nothing without a key, or if the bytes were not enciphered with it.
std::optional<std::string> Encrypt(std::string_view bytes);
std::optional<std::string> DecryptString(std::string_view bytes);

}  // namespace Util

#endif
