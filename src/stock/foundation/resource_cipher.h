// Pictures and archives from outside the package may be enciphered, each as a whole: their names end in ".pnng",
// ".jppg" or ".ziip".
#ifndef STOCK_FOUNDATION_RESOURCE_CIPHER_H
#define STOCK_FOUNDATION_RESOURCE_CIPHER_H

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Util {

constexpr char keyPng[] = ".png", keyPnng[] = ".pnng", keyJpg[] = ".jpg", keyJppg[] = ".jppg";
constexpr char keyZip[] = ".zip", keyZiip[] = ".ziip";
extern std::string Key;  // 16 characters, a setting of the build: cmake -DRESOURCE_KEY=...

// Nothing without a key, or if the bytes were not enciphered with it.
std::optional<std::string> Encrypt(std::string_view bytes);
std::optional<std::string> DecryptString(std::string_view bytes);

// Makes the enciphered copy "Res1" of a folder "Res" beside it. Make-up for eyes, cheeks and lips stays readable.
bool StartEncryptWithPath(const std::string& path);
void TransformDictionResToRes1();            // the same with the cache, where the copy takes the place of the folder
void TransformStreamingAssetsRes1ToCache();  // once

// All folders or files at any depth, and copies of them, without the ".meta" of other tools
std::vector<std::string> GetAllFilesAndDirectory(const std::string& path);
std::vector<std::string> GetAllFiles(const std::string& path);
void CopyFileAndDir(const std::string& dir, const std::string& desDir);

}  // namespace Util

#endif
