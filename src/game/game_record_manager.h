// Pictures of levels. RecordBefore takes those for the level lists, when a level is first won. RecordLevel is for
// developers.
#ifndef GAME_GAME_RECORD_MANAGER_H
#define GAME_GAME_RECORD_MANAGER_H

#include "engine/draw/picture.h"
#include "engine/engine.h"

namespace GameRecordManager {

// Whether RecordBefore has saved a picture of a level. `name` consists of the category's id and the level's id:
// "OneLine_Level_12".
bool CheckTxtIsExists(std::string_view name);
Answer<draw::Picture> GetRecordBefore(std::string name);  // the saved picture; empty if there is none

// Both functions take a square picture of the centre of a record camera's view, and write the file in the background.
// RecordBefore's picture is 512 screen pixels wide, RecordLevel's is as wide as the screen.
const draw::Picture& RecordBefore(std::string_view name, Vec position, Vec angles, float fieldOfViewOrSize,
                                  bool isUIRecordCamera = false, bool isOrthographic = true);
const draw::Picture& RecordLevel(std::string_view name, Vec position, Vec angles, float fieldOfViewOrSize,
                                 bool isOrthographic = true);
const draw::Picture& TextureBefore();  // the last picture taken
void Release();                        // frees the last picture

draw::Picture TakeTransparentScreenshot(Ref<Camera>, int pixels);  // the centre of the camera's view
void PersistentRecordBefore(std::string_view name, const draw::Picture&, std::string_view folder = "Records");
void PersistentRecordLevel(std::string_view name, const draw::Picture&, std::string_view folder = "Records");

}  // namespace GameRecordManager

#endif
