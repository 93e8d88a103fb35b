// The one door to what was packed with the game: pictures, texts, sounds, by the path that the game knows them by.
// Whole scenes need no loading: thing.CreateFrom(path).
#ifndef FOUNDATION_RES_MANAGER_H
#define FOUNDATION_RES_MANAGER_H

#include <cstdint>

#include "engine/draw/picture.h"
#include "engine/engine.h"
#include "engine/store/json.h"

namespace ResManager {

using Sprite = std::shared_ptr<const inside::Sprite>;  // for Image::SetSprite

// Nothing, and an error, if there is none: an empty text or picture.
template <class T> T Load(std::string_view path);
template <> std::string Load(std::string_view path);
template <> Json Load(std::string_view path);
template <> Sprite Load(std::string_view path);
template <> draw::Picture Load(std::string_view path);  // the pixels of a sprite

bool IsExist(std::string_view path);
void LogMissing(std::string_view path);

void Unload(std::string_view path);  // what somebody still shows stays

// ---- When the game starts

// Where newer packages come from. Without any, as on a desktop, the folder beside the game is the newest.
struct Updates {
  std::function<Answer<std::int64_t>()> check;                     // how many bytes there are to load; 0: none
  std::function<Answer<bool>(Callback<float> progress)> download;  // false: it failed, or was cancelled
};
void Initialization(Updates updates = {});  // when all is ready, everybody hears "BundleUpdateFinish"
float GetProgress();                        // of that, from 0 to 1
bool IsBroken();                            // it can't get ready: the game has to be installed again

}  // namespace ResManager

#endif
