// Brings the resource package in line with its sources. Pictures, scenes and tables are known by their names alone,
// wherever they lie. What lies in a folder like "Fold.data" keeps that folder, and is taken as it is, whatever its
// kind: the game asks for "Main/Json/Fold/Level_7.json".
#ifndef CONTENT_BUILD_H
#define CONTENT_BUILD_H

#include <filesystem>
#include <iosfwd>
#include <vector>

#include "cache/cache.h"

namespace content {

// Makes anew what changed since the last time, takes away what has no source any more, and tells of both what it drew
// and what is wrong. False: something is wrong; all the rest is done.
bool Build(const std::filesystem::path& package, const std::vector<std::filesystem::path>& folders, std::ostream& told,
           const cache::Cache& = cache::Cache());

}  // namespace content
#endif
