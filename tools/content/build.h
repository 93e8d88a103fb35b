// Brings the resource package in line with its sources.
#ifndef CONTENT_BUILD_H
#define CONTENT_BUILD_H

#include <filesystem>
#include <iosfwd>
#include <vector>

namespace content {

// Makes anew what changed since the last time, takes away what has no source any more, and tells of both what it drew
// and what is wrong. False: something is wrong; all the rest is done.
bool Build(const std::filesystem::path& package, const std::vector<std::filesystem::path>& folders, std::ostream& told);

}  // namespace content
#endif
