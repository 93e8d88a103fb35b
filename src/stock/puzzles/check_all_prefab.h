// A clean-up tool: separates the files that triple-match levels use from unused ones.
#ifndef STOCK_PUZZLES_CHECK_ALL_PREFAB_H
#define STOCK_PUZZLES_CHECK_ALL_PREFAB_H

#include <filesystem>

namespace TripleMatch {

void CheckAllPrefab(const std::filesystem::path& package);  // moves used files into folders named "..._v1"

}  // namespace TripleMatch
#endif
