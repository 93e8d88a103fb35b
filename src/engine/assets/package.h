// The game's resources, such as images, scenes, texts and sounds. The build puts them into one folder, and they are
// found by file name.
#ifndef ENGINE_ASSETS_PACKAGE_H
#define ENGINE_ASSETS_PACKAGE_H

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine::inside {

void OpenPackage(std::string folder);  // also sets the fonts
// Prefers the font for simplified Chinese, in which many characters look different than in Japanese.
void WriteChinese(bool isChinese);
const std::string& PackageFolder();

// Returns "AlpacaBath" for "Main/Prefabs/Obj/Objs/A/AlpacaBath.prefab". The game asks for resources with such long
// paths, but their names are unique.
std::string_view NameIn(std::string_view path);

// These read a file such as "AlpacaBath.json". If the file is missing, they return an empty result, and with
// IfMissing::Error also log an error.
enum class IfMissing { Error, Fine };
std::vector<std::uint8_t> ReadBytes(std::string_view file, IfMissing = IfMissing::Error);
std::string ReadText(std::string_view file, IfMissing = IfMissing::Error);
bool IsInPackage(std::string_view file);

}  // namespace engine::inside
#endif
