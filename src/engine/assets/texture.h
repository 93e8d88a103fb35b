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
  std::shared_ptr<const std::vector<std::uint8_t>> bytes;  // content of the file; null until it is first needed
  draw::Texture onGpu;                                     // empty until it is first drawn

  Page Pixels(Rect part);  // part of an atlas page, measured from the upper left corner; fewer rows are faster
  draw::Texture OnGpu();
  ~Texture();

 private:
  const std::vector<std::uint8_t>& Bytes();
};

// Returns the same texture to all callers that use the file.
std::shared_ptr<Texture> TextureOf(const std::string& file);
void ReadAhead(const std::shared_ptr<Texture>&);  // reads the file in the background, if there is a display

}  // namespace engine::inside
#endif
