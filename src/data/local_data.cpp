/*
 * Turns a short name into a package path, "Dot/Level_3" into "Main/Json/Dot/Level_3.json", and
 * loads it only if it exists.
 */
#include "data/local_data.h"

#include "foundation/res_manager.h"

std::optional<std::string> LoadLocalText(std::string_view fileName) {
  const std::string path = "Main/Json/" + std::string(fileName) + ".json";
  if (ResManager::IsExist(path)) return ResManager::Load<std::string>(path);
  LogWarning("load resources data error");
  return std::nullopt;
}
