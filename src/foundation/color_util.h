// Reads the pixels of a sprite.
#ifndef FOUNDATION_COLOR_UTIL_H
#define FOUNDATION_COLOR_UTIL_H

#include "engine/draw/picture.h"
#include "engine/engine.h"

namespace ColorUtil {

draw::Picture TextureToTexture2D(const inside::Sprite&);

}  // namespace ColorUtil

#endif
