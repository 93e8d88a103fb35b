#include <cmath>

#include "engine/assets/scene.h"
#include "engine/assets/texture.h"
#include "engine/draw/sprite.h"
#include "engine/inside.h"
#include "engine/ui.h"
#include "engine/widgets/area.h"

namespace engine {

using inside::Object, inside::Sprite;

namespace {

using Corners = std::vector<draw::Vertex>;

// Makes the quad that shows a part of an image. `part` is measured from the image's lower left corner (0, 0) to its
// upper right one (1, 1), `to` is in local space.
void Put(Object& object, const Sprite& sprite, Rect part, Rect to, Color color, Corners& corners) {
  Rect all = inside::OnGpu(sprite).part;
  Rect cut{all.x + part.x * all.width, all.y + (1 - part.y - part.height) * all.height, part.width * all.width,
           part.height * all.height};
  inside::PutCorners(object.World(), to, cut, color, corners);
}

// Whether both come from the same drawing, like "Home.0.page" and "Home.1.page".
bool AreOfOneDrawing(const Sprite& a, const Sprite& b) {
  if (!a.texture || !b.texture) return a.texture == b.texture;
  std::string_view fileA = a.texture->file, fileB = b.texture->file;
  return fileA.substr(0, fileA.find('.')) == fileB.substr(0, fileB.find('.'));
}

bool AreAlike(float a, float b) { return std::abs(a - b) < 0.5f; }

// One dimension of a nine-slice image: the ends keep their size, and the middle is stretched.
struct Side {
  float from[4], to[4];
};
Side StretchedSide(float drawn, float at, float length, float other) {
  float end = AreAlike(drawn, length) ? 0 : std::min({drawn, other, length}) / 2 - 1;
  end = std::max(end, 0.f);
  return {{0, end / drawn, 1 - end / drawn, 1}, {at, at + end, at + length - end, at + length}};
}

void DrawStretched(Object& node, Rect area, const draw::Paint& paint, Color color, std::span<const draw::Mask> masks) {
  static Corners corners;
  Vec drawn = node.sprite->Size();
  bool isBackground = drawn.x >= 1125 && !AreAlike(drawn.x, area.width);
  Side x = StretchedSide(drawn.x, area.x, area.width, isBackground ? 0 : drawn.y);
  Side y = StretchedSide(drawn.y, area.y, area.height, drawn.x);
  for (int column = 0; column < 3; column++)
    for (int row = 0; row < 3; row++) {
      Rect part{x.from[column], y.from[row], x.from[column + 1] - x.from[column], y.from[row + 1] - y.from[row]};
      Rect to{x.to[column], y.to[row], x.to[column + 1] - x.to[column], y.to[row + 1] - y.to[row]};
      if (part.width <= 0 || part.height <= 0) continue;
      Put(node, *node.sprite, part, to, color, corners);
      draw::Draw(paint, corners, masks);
    }
}

}  // namespace

Image::Image()
    : place_(Object::Of(object)->sprite),
      fill_(FromScene("fill", 1)),
      grows_(FromScene("grows", Grows::Right)),
      isWhole_(FromScene("isWhole", false)) {}

void Image::CopyFrom(const Component& original) {
  CopyFields(original, &Image::place_, &Image::hasPlacesArea_, &Image::fill_, &Image::veil_);
}

// An image from the same drawing as the original one appears where it was drawn. Any other image fills the area of the
// original.
void Image::SetSprite(std::shared_ptr<const Sprite> sprite) {
  Object& node = Object::Must(object);
  bool isOurs = !place_ || AreOfOneDrawing(*sprite, *place_);
  if (!isOurs && node.area.width <= 0) node.area = place_->Area(), hasPlacesArea_ = true;
  if (isOurs && std::exchange(hasPlacesArea_, false)) node.area = {};
  node.sprite = std::move(sprite);
}

bool Image::SetSpriteIfThere(std::string_view path) {
  std::shared_ptr<const Sprite> sprite = inside::LoadSprite(path, inside::IfMissing::Fine);
  if (sprite) SetSprite(sprite);
  return bool(sprite);
}

void Image::SetPicture(const draw::Picture& picture) { SetSprite(inside::MakeSprite(picture)); }

void Image::SetFill(float fraction) { fill_ = std::clamp(fraction, 0.f, 1.f); }

Tween Image::FillTo(float to, Seconds time, Ease ease) {
  return Change(this, [this] { return fill_; }, to, time, [this](float fraction) { SetFill(fraction); }).Eased(ease);
}

Rect Image::Area() const { return inside::AreaOf(*Object::Of(object)); }

void Image::Draw(const DrawStyle& style) {
  Object& node = *Object::Of(object);
  if (!node.sprite || fill_ <= 0) return;
  const Sprite& sprite = *node.sprite;
  draw::Paint paint{.picture = inside::OnGpu(sprite).texture, .veil = style.veil, .isGrey = style.isGreyed};
  if (veil_.a > 0 && !style.isGreyed) paint.veil = veil_;
  std::vector<draw::Mask> masks(style.masks.begin(), style.masks.end());
  static Corners corners;
  Rect area = Area(), all{0, 0, 1, 1};
  auto maskWithPlace = [&] {
    draw::Mask& mask = masks.emplace_back();
    mask.picture = inside::OnGpu(*place_).texture;
    Put(node, *place_, all, area, {}, mask.shape);
  };

  if (place_ && !AreOfOneDrawing(sprite, *place_)) {
    Vec size = sprite.Size();
    float across = area.width / size.x, up = area.height / size.y;
    size = size * (isWhole_ ? std::min(across, up) : std::max(across, up));
    if (!isWhole_) maskWithPlace();
    Put(node, sprite, all, Rect::Around(area.Centre(), size), style.color, corners);
    return draw::Draw(paint, corners, masks);
  }
  if (node.area.width <= 0) area = sprite.Area();

  if (fill_ < 1 && grows_ == Grows::Right) {  // the image slides in behind a mask, so that its end stays round
    maskWithPlace();
    area.x -= area.width * (1 - fill_);
  } else if (fill_ < 1) {
    all.height = fill_;
    area.height *= fill_;
    Put(node, sprite, all, area, style.color, corners);
    return draw::Draw(paint, corners, masks);
  }
  DrawStretched(node, area, paint, style.color, masks);
}
COMPONENT(Image);

void Curtain::Draw(const DrawStyle& style) {
  std::vector<draw::Mask> masks(style.masks.begin(), style.masks.end());
  Object* hole = hole_ ? Object::Of(hole_) : nullptr;
  if (hole && hole->sprite && hole->scale.x != 0) {
    inside::OnTexture picture = inside::OnGpu(*hole->sprite);
    masks.push_back({inside::Corners(hole->World(), hole->sprite->Area(), picture.part), true, picture.texture});
  }
  Rect all = Canvas();
  all = {all.x - 8, all.y - 8, all.width + 16, all.height + 16};
  draw::Draw({.veil = style.veil}, inside::Corners(Object::Must(object).World(), all, {}, style.color), masks);
}
COMPONENT(Curtain);

}  // namespace engine
