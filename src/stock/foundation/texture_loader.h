// Pictures from outside the package's scenes: files beside it, downloads, and levels that were photographed.
#ifndef STOCK_FOUNDATION_TEXTURE_LOADER_H
#define STOCK_FOUNDATION_TEXTURE_LOADER_H

#include "foundation/res_manager.h"

namespace TextureLoader {

// A PNG or a JPG, also an enciphered one. The name is seen from the package and then from the cache; or it is a whole
// path. Nothing, and a line in the log, if there is none or if it is broken.
draw::Picture LoadTexture(const std::string& fileName);
void LoadSprite(const std::string& fileName, Callback<ResManager::Sprite> callback);  // called at once

// Read beside the game. A small empty picture comes in place of a missing one.
void LoadTextureAsync(const std::string& fileName, Callback<draw::Picture> callback);

}  // namespace TextureLoader

#endif
