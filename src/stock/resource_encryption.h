// Makes the enciphered files that resource_cipher.h reads.
#ifndef STOCK_RESOURCE_ENCRYPTION_H
#define STOCK_RESOURCE_ENCRYPTION_H

#include <vector>

#include "stock/resource_cipher.h"

namespace Util {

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
