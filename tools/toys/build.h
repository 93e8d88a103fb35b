// Brings the toys of the resource package in line with their texts.
#ifndef TOYS_BUILD_H
#define TOYS_BUILD_H

#include <filesystem>
#include <iosfwd>

#include "cache/cache.h"

namespace toys {

// Makes anew what changed since the last time. False: something is wrong, and told.
bool Build(const std::filesystem::path& package, const std::filesystem::path& folder, std::ostream& told,
           const cache::Cache& = cache::Cache());

}  // namespace toys
#endif
