// Pixels that sprites are cut from. They are read when somebody first looks at them: headless, nobody does.
#ifndef ENGINE_ASSETS_TEXTURE_H
#define ENGINE_ASSETS_TEXTURE_H

#include <cstdint>
#include <memory>
#include <string>

#include "engine/assets/drawing.h"
#include "engine/draw/gpu.h"

namespace engine::inside {

struct Texture {
  std::string file;                                        // in the package
  std::shared_ptr<const std::vector<std::uint8_t>> bytes;  // of the file, once somebody needed them
  draw::Texture onGpu;                                     // once it was drawn

  Page Pixels(Rect part);  // from its upper left corner; the fewer rows, the quicker
  draw::Texture OnGpu();
  ~Texture();

 private:
  const std::vector<std::uint8_t>& Bytes();
};

std::shared_ptr<Texture> TextureOf(const std::string& file);  // things that use the same file share it
void ReadAhead(const std::shared_ptr<Texture>&);              // beside the game, if it is drawn

}  // namespace engine::inside
#endif
