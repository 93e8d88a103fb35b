// Loads packaged resources (images, texts, sprites) by the paths that the game uses for them. Scenes need no loading:
// call node.CreateFrom(path).
#ifndef FOUNDATION_RES_MANAGER_H
#define FOUNDATION_RES_MANAGER_H

#include <cstdint>

#include "engine/draw/picture.h"
#include "engine/engine.h"
#include "engine/store/json.h"

namespace ResManager {

using Sprite = std::shared_ptr<const inside::Sprite>;  // can be passed to Image::SetSprite

// If the file is missing, Load logs an error and returns an empty value.
template <class T> T Load(std::string_view path);
template <> std::string Load(std::string_view path);
template <> Json Load(std::string_view path);
template <> Sprite Load(std::string_view path);
template <> draw::Picture Load(std::string_view path);  // the decoded pixels of an image

bool IsExist(std::string_view path);
void LogMissing(std::string_view path);

void Unload(std::string_view path);  // frees all unused scenes; sprites that are still shown stay loaded

// ---- Start-up

// The source of newer packages. If it is empty, as on the desktop, the installed package is used.
struct Updates {
  std::function<Answer<std::int64_t>()> check;  // returns the size of the update in bytes; 0: there is none
  // Returns false if the download failed or was cancelled
  std::function<Answer<bool>(Callback<float> progress)> download;
};
void Initialization(Updates updates = {});  // sends "BundleUpdateFinish" when the package is ready
float GetProgress();                        // progress of the initialization, 0 to 1
bool IsBroken();                            // true if the package can't be read: the game must be reinstalled

}  // namespace ResManager

#endif
