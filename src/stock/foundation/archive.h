// Unpacks downloaded zip archives.
#ifndef STOCK_FOUNDATION_ARCHIVE_H
#define STOCK_FOUNDATION_ARCHIVE_H

#include "engine/store/files.h"

namespace engine {

// Unpacks the archive as the folder `name`, and replaces an existing folder. Unpacks nothing and logs an error if the
// archive is broken, contains an unsafe path, or needs more than mostBytes.
bool Unzip(std::string_view archive, const Folder& into, std::string_view name, size_t mostBytes = 256 << 20);

}  // namespace engine
#endif
