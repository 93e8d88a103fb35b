// Updates the sounds of the resource package from their recipes.
#ifndef SOUNDS_BUILD_H
#define SOUNDS_BUILD_H

#include <filesystem>
#include <iosfwd>

#include "cache/cache.h"
#include "recipe.h"

namespace sounds {

Book ReadAll(const std::filesystem::path& folder);

// Remakes the sounds whose recipes have changed. If a sound can't be made, writes the reason to `log`, makes the
// others, and returns false. If a recipe file can't be read or has a syntax error, throws std::runtime_error and makes
// no sound.
bool Build(const std::filesystem::path& package, const std::filesystem::path& folder, std::ostream& log,
           const cache::Cache& = cache::Cache());

}  // namespace sounds
#endif
