// Images in memory: access to their pixels, and PNG and JPEG files.
#ifndef ENGINE_DRAW_PICTURE_H
#define ENGINE_DRAW_PICTURE_H

#include <cstdint>
#include <span>
#include <vector>

#include "engine/values.h"

namespace engine::draw {

// Converts a colour channel from 0-1 to 0-255, and clamps what lies outside.
inline std::uint8_t ToByte(float part) { return part > 0 ? part < 1 ? std::uint8_t(part * 255 + 0.5f) : 255 : 0; }

struct Picture {
  int width = 0, height = 0;
  std::vector<std::uint8_t> pixels;  // RGBA without premultiplied alpha; rows start at the bottom

  Picture() = default;
  Picture(int width, int height) : width(width), height(height), pixels(size_t(width) * height * 4) {}
  explicit operator bool() const { return !pixels.empty(); }

  Color At(int x, int y) const;   // outside the image, returns the nearest pixel at the edge
  void Set(int x, int y, Color);  // does nothing outside the image
};

// Both decoders return an empty picture if the file is broken.
Picture FromPng(std::span<const std::uint8_t>);
Picture FromJpg(std::span<const std::uint8_t>);
Vec SizeInFile(std::span<const std::uint8_t>);  // reads only the header of a PNG or JPEG file
std::vector<std::uint8_t> ToPng(const Picture&);
std::vector<std::uint8_t> ToJpg(const Picture&, int quality = 75);  // transparent areas become white

Picture Shrunk(const Picture&, int width, int height);  // each new pixel is the mean of those it covers

}  // namespace engine::draw
#endif
