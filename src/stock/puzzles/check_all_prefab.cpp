/*
 * Gathers the model and skin paths that the triple-match level tables refer to, then renames those
 * that exist in the package into a sibling folder. The paths go through a set, so a file that
 * several levels share is moved once.
 */
#include "stock/puzzles/check_all_prefab.h"

#include <set>

#include "puzzles/triple_match/item_look.h"

namespace fs = std::filesystem;

namespace {

std::set<fs::path> FilesOfAllLevels() {
  std::set<fs::path> files;
  for (const GameData::DataSource_LevelTable& level : GameData::tripleMatchLevelList())
    for (const auto* kinds : {&level.AimType, &level.ModelType})
      for (const std::string& kind : *kinds) {
        const CsvRow* row = level.FindWithId(kind);
        if (!row) continue;
        files.insert("toys/" + (*row)["prefab"] + ".model");
        if (kinds == &level.AimType) files.insert("toys/" + TripleMatch::PortraitOf(*row) + ".model");
        if (std::string skin = TripleMatch::SkinOf(*row); !skin.empty()) files.insert(skin);
      }
  return files;
}

}  // namespace

void TripleMatch::CheckAllPrefab(const fs::path& package) {
  for (const fs::path& file : FilesOfAllLevels()) {
    if (!fs::exists(package / file)) continue;
    // Adds the suffix to the whole parent path: "toys/cup.model" becomes "toys_v1/cup.model".
    const fs::path to = fs::path(file.parent_path().string() + "_v1") / file.filename();
    std::error_code error;
    fs::create_directories(package / to.parent_path(), error);
    // This call resets error, so a folder that couldn't be created shows up as a failed rename.
    fs::rename(package / file, package / to, error);
    if (error) LogError("Can't move " + file.string() + ": " + error.message());
    else Log("Moved " + file.string() + " to " + to.string());
  }
}
