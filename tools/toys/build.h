// Updates the toys of the resource package from their .toy files.
#ifndef TOYS_BUILD_H
#define TOYS_BUILD_H

#include <filesystem>
#include <iosfwd>

#include "cache/cache.h"

namespace toys {

// Remakes the toys whose texts have changed. Returns false if there were errors, which are written to `log`.
bool Build(const std::filesystem::path& package, const std::filesystem::path& folder, std::ostream& log,
           const cache::Cache& = cache::Cache());

}  // namespace toys
#endif
