#include "stock/ui/lists_and_pictures.h"

#include <numbers>

#include "engine/draw/cut.h"
#include "engine/draw/sprite.h"

using inside::Object;

// ---- Lists

// Returns true if the list is more than 30 pixels beyond its end. Exactly at the end also counts, as a list without an
// elastic end can't go further.
bool ScrollViewHelper::IsPulled() const {
  constexpr float far = 30;
  return ScrollOffset() == length_ || ScrollOffset() > length_ + far;
}

void ScrollViewHelper::HandleDrag(const Finger& finger) {
  ScrollView::HandleDrag(finger);
  callback1(IsPulled());
}

void ScrollViewHelper::HandleDragEnd(const Finger& finger) {
  bool wasPulled = IsPulled();
  ScrollView::HandleDragEnd(finger);
  callback1(false);
  if (wasPulled) callback2();
}
COMPONENT(ScrollViewHelper);
COMPONENT(ScrollViewNevigation);

// ---- Pictures

void ExtendImage::Draw(const DrawStyle& look) {
  Object& thing = Object::Must(object);
  if (!thing.sprite || !mask_) return;
  inside::OnTexture outline = inside::OnGpu(*thing.sprite), picture = inside::OnGpu(*mask_);
  Rect area = thing.sprite->Area();
  float cell = width - off, all = cell * float(culumn);
  Rect part{(vec.x * cell + offset2.x - center.x + area.x) / all,
            (vec.y * cell + offset2.y + center.y - area.y - area.height) / all, area.width / all, area.height / all};
  part = {picture.part.x + part.x * picture.part.width, picture.part.y + part.y * picture.part.height,
          part.width * picture.part.width, part.height * picture.part.height};
  std::vector<draw::Mask> masks(look.masks.begin(), look.masks.end());
  masks.push_back({.shape = inside::Corners(thing.World(), area, outline.part), .picture = outline.texture});
  draw::Draw({.picture = picture.texture, .veil = look.veil, .isGrey = look.isGreyed},
             inside::Corners(thing.World(), area, part, look.color), masks);
}
COMPONENT(ExtendImage);

void ImageGradient::Show(std::vector<Key> keys, float angle) {
  keys.resize(std::min<size_t>(keys.size(), 5));
  keys_ = std::move(keys);
  angle_ = angle;
}

// Draws the band between two keys as one polygon, as colours change linearly between keys.
void ImageGradient::Draw(const DrawStyle& look) {
  Object& thing = Object::Must(object);
  if (!thing.sprite || keys_.empty()) return;
  Rect area = thing.sprite->Area();
  float turn = angle_ * std::numbers::pi_v<float> / 180;
  Vec way(std::cos(turn), std::sin(turn)), across(-way.y, way.x);
  float length = std::abs(way.x) * area.width + std::abs(way.y) * area.height;
  Vec start = area.Centre() - way * (length / 2);
  auto timeAt = [&](Vec point) { return ((point.x - start.x) * way.x + (point.y - start.y) * way.y) / length; };

  inside::OnTexture picture = inside::OnGpu(*thing.sprite);
  draw::Shape rest = inside::Corners({}, area, picture.part);
  for (size_t i = 0; i <= keys_.size() && !rest.empty(); i++) {
    const Key &from = keys_[i == 0 ? 0 : i - 1], &to = keys_[std::min(i, keys_.size() - 1)];
    Vec end = start + way * (length * to.time);
    const bool isLast = i == keys_.size();
    draw::Shape band = isLast ? rest : draw::LeftOf(end, end + across, rest);
    rest = isLast ? draw::Shape() : draw::LeftOf(end + across, end, rest);
    const float apart = to.time - from.time;
    for (draw::Vertex& corner : band) {
      float share = apart > 0 ? std::clamp((timeAt(corner.position) - from.time) / apart, 0.f, 1.f) : 1;
      corner.color = inside::Between(from.color, to.color, share);
      corner.color.a *= look.color.a;
      corner.position = thing.World().Point(corner.position);
    }
    draw::Draw({.picture = picture.texture, .veil = look.veil, .isGrey = look.isGreyed}, band, look.masks);
  }
}
COMPONENT(ImageGradient);
