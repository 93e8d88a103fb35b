// Pictures of levels: taken when a level is won for the first time, and shown by the lists of levels.
#ifndef GAME_GAME_RECORD_MANAGER_H
#define GAME_GAME_RECORD_MANAGER_H

#include "engine/draw/picture.h"
#include "engine/engine.h"

namespace GameRecordManager {

// Names are a category's id and a level's: "OneLine_12".
bool CheckTxtIsExists(std::string_view name);
Answer<draw::Picture> GetRecordBefore(std::string name);  // an empty one if there is none

// A square around what the record camera looks at: as large in the world as 512 pixels of the screen, or as wide as the
// whole screen. The file comes a little later.
const draw::Picture& RecordBefore(std::string_view name, Vec position, Vec angles, float fieldOfViewOrSize,
                                  bool isUIRecordCamera = false, bool isOrthographic = true);
const draw::Picture& RecordLevel(std::string_view name, Vec position, Vec angles, float fieldOfViewOrSize,
                                 bool isOrthographic = true);
const draw::Picture& TextureBefore();  // the one taken last
void Release();                        // forgets it

draw::Picture TakeTransparentScreenshot(Ref<Camera>, int pixels);  // the middle of what it would show on the screen
void PersistentRecordBefore(std::string_view name, const draw::Picture&, std::string_view folder = "Records");
void PersistentRecordLevel(std::string_view name, const draw::Picture&, std::string_view folder = "Records");

}  // namespace GameRecordManager

#endif
