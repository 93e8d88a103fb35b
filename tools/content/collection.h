// The order of the main collection names every level, also those that nobody has made yet. Players get the ones that
// a play script wins.
#ifndef CONTENT_COLLECTION_H
#define CONTENT_COLLECTION_H

#include <set>
#include <string>
#include <string_view>

namespace content {

constexpr char collectionFile[] = "CalmoGame_Level.json", levelTableFile[] = "LevelTable.json";

// The collection without the rows that have no script. A script is called like its level, or like a scene that the
// level has to itself: what wins one board of a shared scene says nothing of the others. Throws if a text is broken.
std::string KeepPlayable(std::string_view collection, std::string_view levelTable,
                         const std::set<std::string>& scripts);

}  // namespace content
#endif
