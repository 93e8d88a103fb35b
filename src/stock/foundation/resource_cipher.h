// Encryption for images and archives. Encrypted files have the extension ".pnng", ".jppg" or ".ziip".
#ifndef STOCK_FOUNDATION_RESOURCE_CIPHER_H
#define STOCK_FOUNDATION_RESOURCE_CIPHER_H

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Util {

constexpr char keyPng[] = ".png", keyPnng[] = ".pnng", keyJpg[] = ".jpg", keyJppg[] = ".jppg";
constexpr char keyZip[] = ".zip", keyZiip[] = ".ziip";
extern std::string Key;  // 16 characters, a build setting: cmake -DRESOURCE_KEY=...

// Both return nothing if there is no key; DecryptString also if the data weren't encrypted with this key.
std::optional<std::string> Encrypt(std::string_view bytes);
std::optional<std::string> DecryptString(std::string_view bytes);

// Copies a folder "Res" to "Res1" beside it, and encrypts images and archives. Make-up images for eyes, cheeks and lips
// stay unencrypted.
bool StartEncryptWithPath(const std::string& path);
void TransformDictionResToRes1();            // encrypts the folder "Res" in the cache as "Res1", then deletes "Res"
void TransformStreamingAssetsRes1ToCache();  // copies the package's "Res1" to the cache, once

// Recursive listing and copying; ".meta" files are skipped. GetAllFilesAndDirectory returns only the folders.
std::vector<std::string> GetAllFilesAndDirectory(const std::string& path);
std::vector<std::string> GetAllFiles(const std::string& path);
void CopyFileAndDir(const std::string& dir, const std::string& desDir);

}  // namespace Util

#endif
