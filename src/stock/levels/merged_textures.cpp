#include "stock/levels/merged_textures.h"

#include "engine/assets/scene.h"
#include "engine/draw/sprite.h"

MergedTexture::Picture MergedTexture::Named(const std::string& path) {
  return path.empty() ? nullptr : inside::LoadSprite(path);
}

MergedTexture::~MergedTexture() {
  if (texture_) draw::Free(texture_);
}

void MergedTexture::Merge(const Picture& main, const Picture& second, Rect place, bool isMirror) {
  if (place.width == 0 || place.height == 0) return;
  constexpr Rect all{0, 0, size, size};
  place.y = size - place.y - place.height;
  if (isMirror) place.x += std::exchange(place.width, -place.width);

  if (!texture_) texture_ = draw::MakeTexture(size, size);
  draw::Begin(texture_, draw::View::Of(all), Color(0, 0, 0, 0));
  for (auto [picture, area] : {std::pair{main, all}, {second, place}}) {
    if (!picture) continue;
    auto [texture, part] = inside::OnGpu(*picture);
    draw::Draw({.picture = texture}, inside::Corners({}, area, part));
  }
  draw::End();
}
COMPONENT(CreateEyebrowMaskTextureScript);
COMPONENT(MergeTextureDiffSizeScript);
