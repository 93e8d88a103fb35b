// Brings the sounds of the resource package in line with their recipes.
#ifndef SOUNDS_BUILD_H
#define SOUNDS_BUILD_H

#include <filesystem>
#include <iosfwd>

#include "cache/cache.h"
#include "recipe.h"

namespace sounds {

Book ReadAll(const std::filesystem::path& folder);

// Makes anew what changed since the last time. False: something is wrong, and told; all the rest is done.
bool Build(const std::filesystem::path& package, const std::filesystem::path& folder, std::ostream& told,
           const cache::Cache& = cache::Cache());

}  // namespace sounds
#endif
