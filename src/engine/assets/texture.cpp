#include "engine/assets/texture.h"

#include <deque>
#include <map>

#include "engine/assets/package.h"
#include "engine/run/posted.h"
#include "engine/run/process.h"

namespace engine::inside {

namespace {

std::deque<std::shared_ptr<Texture>> arrived;

// One in each frame, as a large one takes much of it.
void HandOverNext() {
  draw::Prepare(arrived.front()->OnGpu());
  arrived.pop_front();
  if (!arrived.empty()) Delay({}, true, HandOverNext);
}

}  // namespace

const Page& Texture::Pixels() {
  if (!page) {
    page = std::make_unique<Page>();
    if (!Unpack(ReadBytes(file), *page)) LogError(file + " is broken");
  }
  return *page;
}

// The pixels themselves aren't needed any more: whoever asks for them reads them again.
draw::Texture Texture::OnGpu() {
  if (onGpu) return onGpu;
  Pixels();
  onGpu = draw::MakeTexture(page->width, page->height, std::move(page->pixels), {.isFinal = true});
  page = nullptr;
  return onGpu;
}

Texture::~Texture() {
  if (onGpu) draw::Free(onGpu);
}

std::shared_ptr<Texture> TextureOf(const std::string& file) {
  static std::map<std::string, std::weak_ptr<Texture>> textures;
  std::weak_ptr<Texture>& known = textures[file];
  std::shared_ptr<Texture> texture = known.lock();
  if (!texture) known = texture = std::make_shared<Texture>(file);
  return texture;
}

void ReadAhead(const std::shared_ptr<Texture>& texture) {
  if (texture->page || texture->onGpu || texture->file.empty()) return;
  auto page = std::make_shared<Page>();
  auto read = [page, file = texture->file] { Unpack(ReadBytes(file), *page); };
  InBackground(read, [page, texture] {
    if (texture->page || texture->onGpu || page->pixels.empty()) return;
    texture->page = std::make_unique<Page>(std::move(*page));
    arrived.push_back(texture);
    if (arrived.size() == 1) Delay({}, true, HandOverNext);
  });
}

}  // namespace engine::inside
