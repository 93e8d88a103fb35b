// Further level pictures: of a made-up face, and of a level's end.
#ifndef STOCK_GAME_MAKEUP_PICTURES_H
#define STOCK_GAME_MAKEUP_PICTURES_H

#include "game/game_record_manager.h"

namespace GameRecordManager {

inline void SaveMakeupImageWithLevelId(std::string_view name, const draw::Picture& picture) {
  PersistentRecordBefore(name, picture, "Makeups");
}

draw::Picture PersistentRecordAfter(draw::Picture);  // converts premultiplied colours to straight ones; saves nothing
inline void RecordAfter(std::string_view /*level*/, bool) {}  // does nothing: level lists show pictures of the start

}  // namespace GameRecordManager
#endif
