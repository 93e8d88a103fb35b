// For whoever tidies a package up: what the levels of the triple match use is set apart from what they don't.
#ifndef STOCK_PUZZLES_CHECK_ALL_PREFAB_H
#define STOCK_PUZZLES_CHECK_ALL_PREFAB_H

#include <filesystem>

namespace TripleMatch {

void CheckAllPrefab(const std::filesystem::path& package);  // moves what they use into folders "..._v1"

}  // namespace TripleMatch
#endif
