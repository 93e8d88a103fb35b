/*
 * Decodes PNG and JPEG files into RGBA pixels, encodes them again, and scales pictures down. The
 * files store their top row first but Picture starts at the bottom, so the rows are flipped on the
 * way. libjpeg reports fatal errors through a callback that must not return, so it jumps back into
 * the function that called the library, which then cleans up. Failure shows only as an empty or
 * default result.
 */
#include "engine/draw/picture.h"

#include <jpeglib.h>
#include <png.h>

#include <cmath>
#include <csetjmp>
#include <cstdio>
#include <cstdlib>

namespace engine::draw {

namespace {

// Protects against broken files: even a small one may claim a huge size.
bool IsTooLarge(size_t width, size_t height) {
  constexpr size_t longestSide = 16384, mostPixels = 32 << 20;
  // The sides are checked first, so the product can't overflow. 16384 x 2048 is exactly the limit
  // and passes; one more row fails.
  return std::max(width, height) > longestSide || width * height > mostPixels;
}

struct JpgError : jpeg_error_mgr {
  std::jmp_buf back;
};

void Quiet(j_common_ptr) {}

// libjpeg requires that error_exit doesn't return. The cast works because CatchInto made `err`
// point to a JpgError.
void Escape(j_common_ptr info) { std::longjmp(static_cast<JpgError*>(info->err)->back, 1); }

jpeg_error_mgr* CatchInto(JpgError& error) {
  jpeg_std_error(&error);
  error.error_exit = Escape;
  error.output_message = Quiet;
  return &error;
}

// The caller owns `picture`: after an error, longjmp would not run the destructor of a local one.
bool ReadJpg(std::span<const std::uint8_t> bytes, Picture& picture) {
  jpeg_decompress_struct file{};
  JpgError error;
  file.err = CatchInto(error);
  // Has to be set before the first call that can fail. `file` starts zeroed, so destroying it
  // works even if creating it failed.
  if (setjmp(error.back)) {
    jpeg_destroy_decompress(&file);
    return false;
  }
  jpeg_create_decompress(&file);
  jpeg_mem_src(&file, bytes.data(), bytes.size());
  jpeg_read_header(&file, TRUE);
  if (IsTooLarge(file.image_width, file.image_height)) Escape(reinterpret_cast<j_common_ptr>(&file));
  file.out_color_space = JCS_EXT_RGBA;
  jpeg_start_decompress(&file);
  picture = Picture(int(file.output_width), int(file.output_height));
  while (file.output_scanline < file.output_height) {
    // Scanline 0 is the top of the image: with a height of 100 it goes to row 99.
    JSAMPROW row = &picture.pixels[size_t(picture.height - 1 - file.output_scanline) * picture.width * 4];
    jpeg_read_scanlines(&file, &row, 1);
  }
  jpeg_finish_decompress(&file);
  // For damaged data, such as a cut-off file, libjpeg often gives just a warning and fills up the
  // rest, so warnings count as failure too.
  bool isWhole = file.err->num_warnings == 0;
  jpeg_destroy_decompress(&file);
  return isWhole;
}

// The old pixels in a row or column that one new pixel covers: the index of the first, and the weight of each.
struct Share {
  int from;
  std::vector<float> parts;
};

// The weights of a new pixel add up to 1. From 5 pixels to 2, the step is 2.5: the first takes
// pixels 0 to 2 with 0.4, 0.4 and 0.2, the second starts at pixel 2 with 0.2, 0.4 and 0.4.
std::vector<Share> Shares(int before, int after) {
  std::vector<Share> fractions(after);
  double step = double(before) / after;
  for (int i = 0; i < after; i++) {
    // Rounding could push the last end past `before`, and the loop would then add a pixel that
    // doesn't exist.
    double begin = i * step, end = std::min<double>(begin + step, before);
    fractions[i].from = int(begin);
    for (int old = int(begin); old < end; old++)
      fractions[i].parts.push_back(
          float((std::min<double>(end, old + 1) - std::max<double>(begin, old)) / (end - begin)));
  }
  return fractions;
}

}  // namespace

Color Picture::At(int x, int y) const {
  if (pixels.empty()) return {0, 0, 0, 0};
  const std::uint8_t* pixel = &pixels[(size_t(std::clamp(y, 0, height - 1)) * width + std::clamp(x, 0, width - 1)) * 4];
  return {pixel[0] / 255.f, pixel[1] / 255.f, pixel[2] / 255.f, pixel[3] / 255.f};
}

void Picture::Set(int x, int y, Color color) {
  if (x < 0 || y < 0 || x >= width || y >= height) return;
  std::uint8_t* pixel = &pixels[(size_t(y) * width + x) * 4];
  pixel[0] = ToByte(color.r), pixel[1] = ToByte(color.g), pixel[2] = ToByte(color.b), pixel[3] = ToByte(color.a);
}

Picture FromPng(std::span<const std::uint8_t> bytes) {
  png_image file{.version = PNG_IMAGE_VERSION};
  if (!png_image_begin_read_from_memory(&file, bytes.data(), bytes.size())) return {};
  file.format = PNG_FORMAT_RGBA;
  Picture picture;
  if (!IsTooLarge(file.width, file.height)) {
    picture = Picture(int(file.width), int(file.height));
    // libpng takes a negative row stride to mean that the buffer starts with the bottom row.
    int upwards = -picture.width * 4;
    if (!png_image_finish_read(&file, nullptr, picture.pixels.data(), upwards, nullptr)) picture = {};
  }
  png_image_free(&file);
  return picture;
}

std::vector<std::uint8_t> ToPng(const Picture& picture) {
  png_image file{.version = PNG_IMAGE_VERSION};
  file.width = png_uint_32(picture.width), file.height = png_uint_32(picture.height);
  file.format = PNG_FORMAT_RGBA;
  // An upper bound. Writing replaces it with the real size, to which `bytes` is then cut; after a
  // failure that is 0.
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(file);
  std::vector<std::uint8_t> bytes(size);
  int upwards = -picture.width * 4;
  if (!png_image_write_to_memory(&file, bytes.data(), &size, 0, picture.pixels.data(), upwards, nullptr)) size = 0;
  bytes.resize(size);
  return bytes;
}

Picture FromJpg(std::span<const std::uint8_t> bytes) {
  Picture picture;
  return ReadJpg(bytes, picture) ? picture : Picture();
}

Vec SizeInFile(std::span<const std::uint8_t> bytes) {
  auto numberAt = [&](size_t at, size_t length) {
    size_t number = 0;
    for (size_t i = at; i < at + length && i < bytes.size(); i++) number = number * 256 + bytes[i];
    return number;
  };
  if (numberAt(0, 4) == 0x89504E47) return Vec(numberAt(16, 4), numberAt(20, 4));
  // In a JPEG file, the size is in the segment with a marker from 0xFFC0 to 0xFFCF. Three of these mean other things.
  for (size_t at = 2; at < bytes.size(); at += 2 + numberAt(at + 2, 2)) {
    // The length behind the marker counts its own two bytes but not the marker: a segment at 2
    // with length 16 leads to 20. Height comes before width, at offsets 5 and 7.
    const size_t mark = numberAt(at, 2);
    if (mark >= 0xFFC0 && mark <= 0xFFCF && mark != 0xFFC4 && mark != 0xFFC8 && mark != 0xFFCC)
      return Vec(numberAt(at + 7, 2), numberAt(at + 5, 2));
  }
  return {};
}

std::vector<std::uint8_t> ToJpg(const Picture& picture, int quality) {
  if (!picture) return {};
  std::vector<std::uint8_t> row(size_t(picture.width) * 3);
  unsigned char* written = nullptr;
  unsigned long size = 0;
  jpeg_compress_struct file{};
  JpgError error;
  file.err = CatchInto(error);
  if (setjmp(error.back)) {
    jpeg_destroy_compress(&file);
    std::free(written);
    return {};
  }
  jpeg_create_compress(&file);
  jpeg_mem_dest(&file, &written, &size);
  file.image_width = JDIMENSION(picture.width), file.image_height = JDIMENSION(picture.height);
  file.input_components = 3;
  file.in_color_space = JCS_RGB;
  jpeg_set_defaults(&file);
  jpeg_set_quality(&file, quality, TRUE);
  file.optimize_coding = TRUE;  // makes the file a twentieth smaller without any loss
  jpeg_start_compress(&file, TRUE);
  while (file.next_scanline < file.image_height) {
    const std::uint8_t* from = &picture.pixels[size_t(picture.height - 1 - file.next_scanline) * picture.width * 4];
    // Lays the colour over white, as JPEG has no alpha: a black part with alpha 128 becomes 255 -
    // 255 * 128 / 255 = 127, and alpha 0 gives 255.
    for (int x = 0; x < picture.width; x++)
      for (int part = 0; part < 3; part++)
        row[x * 3 + part] = std::uint8_t(255 - (255 - from[x * 4 + part]) * from[x * 4 + 3] / 255);
    JSAMPROW line = row.data();
    jpeg_write_scanlines(&file, &line, 1);
  }
  jpeg_finish_compress(&file);
  jpeg_destroy_compress(&file);
  std::vector<std::uint8_t> bytes(written, written + size);
  std::free(written);
  return bytes;
}

// Averages along the rows first and then along the columns, which takes fewer steps than visiting
// the whole covered area for each new pixel.
Picture Shrunk(const Picture& picture, int width, int height) {
  if (!picture || width <= 0 || height <= 0) return {};
  auto columns = Shares(picture.width, width), rows = Shares(picture.height, height);
  Picture small(width, height);
  std::vector<float> narrow(size_t(width) * picture.height * 4);  // premultiplied: transparent pixels add no colour
  for (int y = 0; y < picture.height; y++)
    for (int x = 0; x < width; x++) {
      float* to = &narrow[(size_t(y) * width + x) * 4];
      const std::uint8_t* from = &picture.pixels[(size_t(y) * picture.width + columns[x].from) * 4];
      for (float part : columns[x].parts) {
        float alpha = from[3] * part;
        for (int i = 0; i < 3; i++) to[i] += from[i] * alpha;
        to[3] += alpha;
        from += 4;
      }
    }
  for (int y = 0; y < height; y++)
    for (int x = 0; x < width; x++) {
      float sum[4] = {};
      for (size_t i = 0; i < rows[y].parts.size(); i++)
        for (int c = 0; c < 4; c++) sum[c] += narrow[((rows[y].from + i) * width + x) * 4 + c] * rows[y].parts[i];
      std::uint8_t* to = &small.pixels[(size_t(y) * width + x) * 4];
      // Divides the alpha out again. Opaque red and an empty pixel, half each, give 32512.5 /
      // 127.5 = 255 with alpha 128, so the red doesn't darken. The limit keeps rounding errors
      // from exceeding a byte.
      for (int i = 0; i < 3; i++) to[i] = sum[3] > 0 ? std::uint8_t(std::min(sum[i] / sum[3], 255.f) + 0.5f) : 0;
      to[3] = std::uint8_t(std::min(sum[3], 255.f) + 0.5f);
    }
  return small;
}

}  // namespace engine::draw
