// Updates the sounds of the resource package from their recipes.
#ifndef SOUNDS_BUILD_H
#define SOUNDS_BUILD_H

#include <filesystem>
#include <iosfwd>

#include "cache/cache.h"
#include "recipe.h"

namespace sounds {

Book ReadAll(const std::filesystem::path& folder);

// Remakes the sounds whose recipes have changed. Returns false if there were errors, which are written to `told`; all
// other sounds are still made.
bool Build(const std::filesystem::path& package, const std::filesystem::path& folder, std::ostream& told,
           const cache::Cache& = cache::Cache());

}  // namespace sounds
#endif
