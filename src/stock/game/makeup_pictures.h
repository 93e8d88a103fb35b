// More pictures of levels: of a face that is made up, and how a level ends.
#ifndef STOCK_GAME_MAKEUP_PICTURES_H
#define STOCK_GAME_MAKEUP_PICTURES_H

#include "game/game_record_manager.h"

namespace GameRecordManager {

inline void SaveMakeupImageWithLevelId(std::string_view name, const draw::Picture& picture) {
  PersistentRecordBefore(name, picture, "Makeups");
}

draw::Picture PersistentRecordAfter(draw::Picture);  // its colours as they were before they faded; nothing is kept
inline void RecordAfter(std::string_view /*level*/, bool) {}  // lists show levels as they begin

}  // namespace GameRecordManager
#endif
