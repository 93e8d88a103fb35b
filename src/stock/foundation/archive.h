// Downloads come as zip archives.
#ifndef STOCK_FOUNDATION_ARCHIVE_H
#define STOCK_FOUNDATION_ARCHIVE_H

#include "engine/store/files.h"

namespace engine {

// Unpacks all of it as the folder `name`, in place of one that is there; or nothing, and an error, if the archive is
// broken, names a file that the folder refuses, or needs more room than that.
bool Unzip(std::string_view archive, const Folder& into, std::string_view name, size_t mostBytes = 256 << 20);

}  // namespace engine
#endif
