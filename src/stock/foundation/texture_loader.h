// Loads images that aren't sprites of a scene: packaged files, downloads, and level screenshots.
#ifndef STOCK_FOUNDATION_TEXTURE_LOADER_H
#define STOCK_FOUNDATION_TEXTURE_LOADER_H

#include "foundation/res_manager.h"

namespace TextureLoader {

// Loads a PNG or JPG file, also an encrypted one. fileName is an absolute path, or relative to the package or the
// download cache. If the file is missing or broken, a message is logged and an empty picture returned.
draw::Picture LoadTexture(const std::string& fileName);
void LoadSprite(const std::string& fileName, Callback<ResManager::Sprite> callback);  // calls back at once

// Loads in the background. If that fails, calls back with an empty picture of 2 x 2 pixels.
void LoadTextureAsync(const std::string& fileName, Callback<draw::Picture> callback);

}  // namespace TextureLoader

#endif
