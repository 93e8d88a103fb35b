// Images from which sprites are cut. Their pixels are only read when they are drawn or a coverage layer needs them.
#ifndef ENGINE_ASSETS_TEXTURE_H
#define ENGINE_ASSETS_TEXTURE_H

#include <cstdint>
#include <memory>
#include <string>

#include "engine/assets/drawing.h"
#include "engine/draw/gpu.h"

namespace engine::inside {

struct Texture {
  std::string file;                                        // name in the package
  std::shared_ptr<const std::vector<std::uint8_t>> bytes;  // content of the file, once it was needed
  draw::Texture onGpu;                                     // set once it was drawn

  Page Pixels(Rect part);  // pixels of a part, measured from the upper left corner; fewer rows are faster
  draw::Texture OnGpu();
  ~Texture();

 private:
  const std::vector<std::uint8_t>& Bytes();
};

std::shared_ptr<Texture> TextureOf(const std::string& file);  // returns the same texture to all who use the file
void ReadAhead(const std::shared_ptr<Texture>&);              // reads the file in the background, if there is a display

}  // namespace engine::inside
#endif
