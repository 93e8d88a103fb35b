// Updates the resource package from its sources. Pictures, scenes and tables are looked up by file name, so their names
// must be unique. Files in a folder like "Fold.data" are copied as they are, and keep that folder in their name:
// "Fold/Level_7.json".
#ifndef CONTENT_BUILD_H
#define CONTENT_BUILD_H

#include <filesystem>
#include <iosfwd>
#include <vector>

#include "cache/cache.h"

namespace content {

// Rebuilds the files whose sources have changed since the last build, and deletes those that have no source any more.
// Writes a line for each rendered picture and for each error to `log`. Returns false if there were errors; all other
// files are still built.
bool Build(const std::filesystem::path& package, const std::vector<std::filesystem::path>& folders, std::ostream& log,
           const cache::Cache& = cache::Cache());

}  // namespace content
#endif
