/*
 * Keeps a record for each texture handle and moves its pixels to the GPU as late as possible.
 * MakeTexture only stores pixels or a source of rows, without calling OpenGL. The first Bind,
 * Prepare or FramebufferOf runs Upload, which sets `name` and drops the pixels. Until then, Update
 * writes to the waiting copy, and afterwards to the GPU. Functions that take a handle look it up
 * by id and treat a freed one as no texture. While textures are held, Free only queues them for
 * deletion.
 */
#include "engine/draw/textures.h"

#include <GLES3/gl3.h>

#include <unordered_map>

#include "engine/draw/device.h"

namespace engine::draw {

namespace {

// `name` is 0 until the upload, and `frame` is 0 until FramebufferOf is called. `width` and
// `height` keep the full size even if the GPU has a halved copy.
struct Stored {
  int width = 0, height = 0;
  TextureStyle style;
  std::vector<std::uint8_t> waiting;  // pixels that aren't uploaded yet
  NextRows next;                      // returns the pixels some rows at a time, instead of `waiting`
  GLuint name = 0, frame = 0;
  bool isFinal = false;     // made of rows from `next`: it can't be updated
  bool hasSmaller = false;  // has up-to-date mipmaps, with a half and a quarter of its size
  GLint filter = GL_LINEAR;
  std::uint32_t changes = 0;

  int Channels() const { return style.isAlphaOnly ? 1 : 4; }
  size_t Bytes() const { return size_t(width) * height * Channels(); }
  void NoteChange() { changes++, hasSmaller = false; }  // also marks its mipmaps as outdated
};

struct Textures {
  std::unordered_map<std::uint32_t, Stored> byId;
  std::uint32_t last = 0;
  bool areHeld = false;
  std::vector<Texture> freed;  // to be deleted when areHeld becomes false
};
Textures& textures = *new Textures;  // never destroyed: other static objects may free their textures later

Stored* Find(Texture texture) {
  auto found = textures.byId.find(texture.id);
  return found == textures.byId.end() ? nullptr : &found->second;
}

// The average of four RGBA pixels. It handles two channels at a time, each with room for a carry.
std::uint32_t Mean(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
  // Each channel gets a lane of 16 bits, and four values of up to 255 plus 2 make at most 1022.
  // Adding 2 rounds to nearest: 1, 2, 2, 2 sum to 7, and 9 >> 2 is 2. The final masks remove bits
  // that the shift moved into the neighbouring lane.
  constexpr std::uint32_t odd = 0x00ff00ff, half = 0x00020002;
  std::uint32_t low = ((a & odd) + (b & odd) + (c & odd) + (d & odd) + half) >> 2;
  std::uint32_t high = ((a >> 8 & odd) + (b >> 8 & odd) + (c >> 8 & odd) + (d >> 8 & odd) + half) >> 2;
  return (low & odd) | (high & odd) << 8;
}

// Needs four channels. An odd last row or column is left out: 5 x 4 pixels become 2 x 2, though
// the fifth pixel still counts when stepping to the next row.
void Halve(std::span<const std::uint8_t> pixels, int width, int height, std::vector<std::uint8_t>& half) {
  half.resize(size_t(width / 2) * (height / 2) * 4);
  auto from = reinterpret_cast<const std::uint32_t*>(pixels.data());
  auto to = reinterpret_cast<std::uint32_t*>(half.data());
  for (int y = 0; y < height / 2; y++) {
    const std::uint32_t *upper = from + size_t(y) * 2 * width, *lower = upper + width;
    for (int x = 0; x < width / 2; x++) *to++ = Mean(upper[x * 2], upper[x * 2 + 1], lower[x * 2], lower[x * 2 + 1]);
  }
}

// To save memory on small devices, textures made of rows are stored at half their width and
// height. This works only because Update refuses them; its coordinates are in full-size pixels.
bool IsHalved(const Stored& texture) { return device.isSmall && texture.isFinal; }

// Runs once per texture, and leaves it bound to whichever unit is active.
void Upload(Stored& texture) {
  bool isEmpty = !texture.next && texture.waiting.empty();
  // Without pixels, the texture starts out as zeros, which is transparent, instead of undefined
  // memory.
  if (isEmpty) texture.waiting.resize(texture.Bytes());
  int left = IsHalved(texture), width = texture.width >> left, height = texture.height >> left;
  // From 4 pixels on, the quarter-size copy has at least one pixel in each direction. Empty
  // textures get no mipmaps, as their content is still to come.
  texture.hasSmaller = !isEmpty && texture.style.isSmooth && !texture.style.isAlphaOnly && std::min(width, height) >= 4;
  int copies = texture.hasSmaller ? 3 : 1;
  glGenTextures(1, &texture.name);
  glBindTexture(GL_TEXTURE_2D, texture.name);
  glTexStorage2D(GL_TEXTURE_2D, copies, texture.style.isAlphaOnly ? GL_R8 : GL_RGBA8, width, height);
  size_t row = size_t(texture.width) * texture.Channels();
  std::vector<std::uint8_t> halves[3];  // reused for all rows, as writing to fresh memory is slow
  // Waiting pixels arrive in one pass, rows from `next` in several. Batches before the last need a
  // row count that halves evenly down to the smallest copy, so a multiple of 8 for a halved
  // texture with mipmaps; otherwise rows get lost between them.
  for (int top = 0, count; top < texture.height; top += count) {
    std::span<const std::uint8_t> rows = texture.next ? texture.next() : texture.waiting;
    count = int(rows.size() / row);
    // Without this exit, `top` would stop growing and the loop would never end.
    if (count == 0) {
      LogError("A texture's rows end too early");
      break;
    }
    // Computes the mipmaps on the CPU: with a software driver, the first glGenerateMipmap takes a tenth of a second.
    for (int i = 0; i < left + copies; i++) {
      // Step i has the rows halved i times, each made from the step before. With `left` = 1, step
      // 0 is only a source and step 1 becomes level 0. Rows 32 to 47 of the full size then fill
      // rows 16 to 23 of level 0.
      if (i > 0) {
        Halve(rows, texture.width >> (i - 1), count >> (i - 1), halves[i - 1]);
        rows = halves[i - 1];
      }
      if (i >= left)
        glTexSubImage2D(GL_TEXTURE_2D, i - left, 0, top >> i, texture.width >> i, count >> i,
                        texture.style.isAlphaOnly ? GL_RED : GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
    }
  }
  texture.waiting = std::vector<std::uint8_t>();  // assigning {} would keep the memory
  texture.next = nullptr;
  // Only red is stored. Repeating it in the other channels makes shaders read white with
  // premultiplied alpha.
  if (texture.style.isAlphaOnly)
    for (GLenum part : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
      glTexParameteri(GL_TEXTURE_2D, part, GL_RED);
  GLint edge = texture.style.repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  texture.filter = texture.style.isSmooth ? GL_LINEAR : GL_NEAREST;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, texture.filter);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, texture.filter);
}

void Delete(Texture texture) {
  auto found = textures.byId.find(texture.id);
  if (found == textures.byId.end()) return;
  if (found->second.frame) glDeleteFramebuffers(1, &found->second.frame);
  if (found->second.name) glDeleteTextures(1, &found->second.name);
  textures.byId.erase(found);
}

}  // namespace

Texture MakeTexture(int width, int height, std::vector<std::uint8_t> pixels, TextureStyle style) {
  Stored stored{std::max(width, 1), std::max(height, 1), style, std::move(pixels)};
  // Update and Upload index `waiting` by the texture's size, so pixels of another size are dropped
  // and the texture starts empty.
  if (!stored.waiting.empty() && stored.waiting.size() != stored.Bytes()) {
    LogError("A texture's pixels don't fit its size");
    stored.waiting.clear();
  }
  // Ids start at 1, so a handle with id 0 finds nothing.
  textures.byId[++textures.last] = std::move(stored);
  return {textures.last};
}

Texture MakeTexture(int width, int height, NextRows next) {
  Texture texture = MakeTexture(width, height);
  Stored& stored = *Find(texture);
  stored.next = std::move(next), stored.isFinal = true;
  return texture;
}

Texture MakeTexture(const Picture& picture, TextureStyle style) {
  std::vector<std::uint8_t> pixels(picture.pixels.size());
  size_t row = size_t(picture.width) * 4;
  for (int y = 0; y < picture.height; y++) {
    // Turns the picture upside down: its last row becomes the first of the texture.
    const std::uint8_t* from = &picture.pixels[(picture.height - 1 - y) * row];
    std::uint8_t* to = &pixels[y * row];
    for (size_t i = 0; i < row; i += 4) {
      // Premultiplies colours by alpha; adding 127 rounds to nearest. A value of 200 with alpha
      // 128 gives (25600 + 127) / 255 = 100.
      for (size_t part = 0; part < 3; part++) to[i + part] = std::uint8_t((from[i + part] * from[i + 3] + 127) / 255);
      to[i + 3] = from[i + 3];
    }
  }
  // The pixels have four channels here, so an alpha-only style would make their size look wrong.
  style.isAlphaOnly = false;
  return MakeTexture(picture.width, picture.height, std::move(pixels), style);
}

void Update(Texture texture, int x, int y, int width, int height, std::span<const std::uint8_t> pixels) {
  Stored* stored = Find(texture);
  if (!stored || width <= 0 || height <= 0) return;
  size_t row = size_t(width) * stored->Channels();
  if (x < 0 || y < 0 || x + width > stored->width || y + height > stored->height || pixels.size() != row * height ||
      stored->isFinal)
    return LogError("An update doesn't fit its texture");
  // Not uploaded yet: the pixels are patched in memory and reach the GPU with the rest.
  if (!stored->name) {
    if (stored->waiting.empty()) stored->waiting.resize(stored->Bytes());
    for (int i = 0; i < height; i++)
      std::copy_n(&pixels[i * row], row, &stored->waiting[(size_t(y + i) * stored->width + x) * stored->Channels()]);
    return;
  }
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, stored->name);
  glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, stored->style.isAlphaOnly ? GL_RED : GL_RGBA, GL_UNSIGNED_BYTE,
                  pixels.data());
  // Only level 0 was written. As Upload doesn't run again, the texture is drawn without mipmaps
  // from now on.
  stored->NoteChange();
}

// Uploads ahead of time, so that the first Bind needn't. While the device is closed, the pixels go
// on waiting.
void Prepare(Texture texture) {
  Stored* stored = device.IsOpen() ? Find(texture) : nullptr;
  if (stored && !stored->name) Upload(*stored);
}

void Free(Texture texture) {
  if (textures.areHeld) textures.freed.push_back(texture);
  else Delete(texture);
}

Vec SizeOf(Texture texture) {
  Stored* stored = Find(texture);
  return stored ? Vec(stored->width, stored->height) : Vec();
}

// ---- For the renderer

void Bind(int unit, Texture texture, bool isSmall) {
  glActiveTexture(GL_TEXTURE0 + unit);
  Stored* stored = Find(texture);
  if (!stored) return glBindTexture(GL_TEXTURE_2D, 0);
  if (!stored->name) Upload(*stored);
  glBindTexture(GL_TEXTURE_2D, stored->name);
  if (!stored->style.isSmooth) return;
  // Mipmaps cost time on weak machines, so they are only used where they are needed.
  GLint filter = isSmall && stored->hasSmaller ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR;
  // The filter belongs to the texture, not to the unit, so it is remembered and set only when it
  // changes.
  if (filter == stored->filter) return;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
  stored->filter = filter;
}

// The framebuffer is made once and deleted with the texture. Only the first call leaves it bound,
// so callers must bind it themselves, and report what they draw with NoteDrawnInto.
unsigned FramebufferOf(Texture texture) {
  Stored* stored = Find(texture);
  if (!stored) return 0;
  if (stored->frame) return stored->frame;
  if (!stored->name) Upload(*stored);
  glGenFramebuffers(1, &stored->frame);
  glBindFramebuffer(GL_FRAMEBUFFER, stored->frame);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, stored->name, 0);
  return stored->frame;
}

void NoteDrawnInto(Texture texture) {
  if (Stored* stored = Find(texture)) stored->NoteChange();
}

float TexelsOf(Texture texture) {
  Stored* stored = Find(texture);
  // Counts what is in GPU memory: a halved texture of 1024 x 1024 has 262144 texels.
  return stored ? float(stored->width) * stored->height / (IsHalved(*stored) ? 4 : 1) : 0;
}

std::uint32_t ChangesOf(Texture texture) {
  Stored* stored = Find(texture);
  return stored ? stored->changes : 0;
}

void HoldTextures(bool areHeld) {
  textures.areHeld = areHeld;
  // Takes the list out before deleting, so it is empty for the next frame.
  if (!areHeld) std::ranges::for_each(std::exchange(textures.freed, {}), Delete);
}

// Goes on counting ids, so that old handles never refer to new textures.
void ForgetTextures() { textures = {.last = textures.last}; }

}  // namespace engine::draw
