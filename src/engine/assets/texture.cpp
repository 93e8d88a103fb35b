/*
 * Shares one texture among all users of a file and brings its pixels to the GPU when they are
 * first drawn, or earlier. ReadAhead reads the file in the background and then queues the texture,
 * and HandOverNext works through the queue. If a texture is drawn before its turn, OnGpu uploads
 * it at once.
 */
#include "engine/assets/texture.h"

#include <deque>
#include <map>

#include "engine/assets/package.h"
#include "engine/draw/device.h"
#include "engine/run/posted.h"
#include "engine/run/process.h"

namespace engine::inside {

namespace {

// Isn't empty exactly while a call of HandOverNext is due; this keeps a second chain of calls from
// starting. It also keeps its textures alive.
std::deque<std::shared_ptr<Texture>> arrived;

// Uploads one texture per frame, as a large one takes up much of a frame.
void HandOverNext() {
  draw::Prepare(arrived.front()->OnGpu());
  arrived.pop_front();
  if (!arrived.empty()) Delay({}, true, HandOverNext);
}

}  // namespace

const std::vector<std::uint8_t>& Texture::Bytes() {
  if (!bytes) bytes = std::make_shared<const std::vector<std::uint8_t>>(ReadBytes(file));
  return *bytes;
}

Page Texture::Pixels(Rect part) {
  Page page;
  if (!Unpack(Bytes(), page, part)) LogError(file + " is broken");
  return page;
}

draw::Texture Texture::OnGpu() {
  if (onGpu) return onGpu;
  if (file.ends_with(".png")) return onGpu = draw::MakeTexture(draw::FromPng(ReadBytes(file)));
  if (file.ends_with(".jpg")) return onGpu = draw::MakeTexture(draw::FromJpg(ReadBytes(file)));
  auto packed = std::make_shared<PackedPage>(Bytes());
  // The lambda holds the page and the file's bytes, so both last as long as it can still be asked
  // for rows. A broken file gets a texture of one pixel, so its error is logged only once.
  if (packed->Height() > 0)
    onGpu = draw::MakeTexture(packed->Width(), packed->Height(), [packed, kept = bytes] { return packed->NextRows(); });
  else LogError(file + " is broken"), onGpu = draw::MakeTexture(1, 1);
  return onGpu;
}

Texture::~Texture() {
  if (onGpu) draw::Free(onGpu);
}

std::shared_ptr<Texture> TextureOf(const std::string& file) {
  // Weak pointers let a texture go with its last user; the next request then makes a new one.
  static std::map<std::string, std::weak_ptr<Texture>> textures;
  std::weak_ptr<Texture>& known = textures[file];
  std::shared_ptr<Texture> texture = known.lock();
  if (!texture) known = texture = std::make_shared<Texture>(file);
  return texture;
}

void ReadAhead(const std::shared_ptr<Texture>& texture) {
  if (texture->onGpu || texture->file.empty() || !draw::device.IsOpen()) return;
  auto bytes = std::make_shared<std::vector<std::uint8_t>>();
  InBackground([bytes, file = texture->file] { *bytes = ReadBytes(file); },
               [bytes, texture] {
                 // It may have been drawn while the file was being read.
                 if (texture->onGpu) return;
                 texture->bytes = bytes;
                 arrived.push_back(texture);
                 if (arrived.size() == 1) Delay({}, true, HandOverNext);
               });
}

}  // namespace engine::inside
