// The game's resources: pictures, scenes, texts, sounds, found by name in one folder that the build has filled.
#ifndef ENGINE_ASSETS_PACKAGE_H
#define ENGINE_ASSETS_PACKAGE_H

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine::inside {

void OpenPackage(std::string folder);  // from now on texts are written with its fonts
void WriteChinese(bool isChinese);     // simplified: there many characters look otherwise than in Japan
const std::string& PackageFolder();

// The game asks with long paths, "Main/Prefabs/Obj/Objs/A/AlpacaBath.prefab". Names are unique: the last part will do.
std::string_view NameIn(std::string_view path);

// Of "AlpacaBath.json" and its like; nothing, and an error unless it is optional, if there is none.
enum class IfMissing { Error, Fine };
std::vector<std::uint8_t> ReadBytes(std::string_view file, IfMissing = IfMissing::Error);
std::string ReadText(std::string_view file, IfMissing = IfMissing::Error);
bool IsInPackage(std::string_view file);

}  // namespace engine::inside
#endif
