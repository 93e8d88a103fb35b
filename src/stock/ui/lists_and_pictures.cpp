/*
 * Extends scroll lists with a pull past the end, and draws two special kinds of pictures. The list
 * lets the base class scroll and then reports through its callbacks. Both pictures take their area
 * from the node's sprite, work out corners with texture positions and colours, and pass on the
 * style's veil, greying and masks.
 */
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
  // With a largest offset of 500, an offset of 500 counts, 515 doesn't, and 531 does.
  return ScrollOffset() == maxOffset_ || ScrollOffset() > maxOffset_ + far;
}

void ScrollViewHelper::HandleDrag(const Finger& finger) {
  // The base class moves the list first, so that the callback reports the new offset.
  ScrollView::HandleDrag(finger);
  callback1(IsPulled());
}

void ScrollViewHelper::HandleDragEnd(const Finger& finger) {
  // Read before the base class ends the drag, as that may move the list. The "pulled" state is
  // then cleared before callback2 starts loading.
  bool wasPulled = IsPulled();
  ScrollView::HandleDragEnd(finger);
  callback1(false);
  if (wasPulled) callback2();
}
COMPONENT(ScrollViewHelper);
COMPONENT(ScrollViewNevigation);

// ---- Pictures

void ExtendImage::Draw(const DrawStyle& style) {
  Object& node = Object::Must(object);
  if (!node.sprite || !mask_) return;
  // The node's own sprite gives the outline, and the picture from SetMask fills it.
  inside::OnTexture outline = inside::OnGpu(*node.sprite), picture = inside::OnGpu(*mask_);
  Rect area = node.sprite->Area();
  // By default a cell is 220 - 70 = 150 wide, and four columns make 600. Heights are divided by
  // the same number, so the image is taken as a square with as many rows as columns.
  float cell = width - off, all = cell * float(culumn);
  Rect part{(vec.x * cell + offset2.x - center.x + area.x) / all,
            (vec.y * cell + offset2.y + center.y - area.y - area.height) / all, area.width / all, area.height / all};
  // So far the part is a fraction of the image. The image may itself fill just a part of its
  // texture: if it starts at 0.5 and is 0.25 wide, 0.2 becomes 0.5 + 0.2 * 0.25 = 0.55.
  part = {picture.part.x + part.x * picture.part.width, picture.part.y + part.y * picture.part.height,
          part.width * picture.part.width, part.height * picture.part.height};
  std::vector<draw::Mask> masks(style.masks.begin(), style.masks.end());
  // Added to the inherited masks, so that a piece is still cut off by a surrounding scroll view.
  masks.push_back({.shape = inside::Corners(node.World(), area, outline.part), .picture = outline.texture});
  draw::Draw({.picture = picture.texture, .veil = style.veil, .isGrey = style.isGreyed},
             inside::Corners(node.World(), area, part, style.color), masks);
}
COMPONENT(ExtendImage);

void ImageGradient::Show(std::vector<Key> keys, float angle) {
  // Further keys are dropped. Draw cuts the area in the order of this list, so the times have to
  // ascend.
  keys.resize(std::min<size_t>(keys.size(), 5));
  keys_ = std::move(keys);
  angle_ = angle;
}

// Draws the band between two keys as one polygon, as colours change linearly between keys.
void ImageGradient::Draw(const DrawStyle& style) {
  Object& node = Object::Must(object);
  if (!node.sprite || keys_.empty()) return;
  Rect area = node.sprite->Area();
  float turn = angle_ * std::numbers::pi_v<float> / 180;
  Vec way(std::cos(turn), std::sin(turn)), across(-way.y, way.x);
  // The extent of the area along the gradient: for 200 by 100 it is 200 at 0 degrees and 100 at
  // 90. Starting half of it before the centre makes the times run from 0 to 1 across the whole
  // area.
  float length = std::abs(way.x) * area.width + std::abs(way.y) * area.height;
  Vec start = area.Centre() - way * (length / 2);
  auto timeAt = [&](Vec point) { return ((point.x - start.x) * way.x + (point.y - start.y) * way.y) / length; };

  inside::OnTexture picture = inside::OnGpu(*node.sprite);
  draw::Shape rest = inside::Corners({}, area, picture.part);
  // One round more than there are keys. In the first and the last round both keys are the same,
  // which gives plain bands before the first key and after the last.
  for (size_t i = 0; i <= keys_.size() && !rest.empty(); i++) {
    const Key &from = keys_[i == 0 ? 0 : i - 1], &to = keys_[std::min(i, keys_.size() - 1)];
    Vec end = start + way * (length * to.time);
    const bool isLast = i == keys_.size();
    draw::Shape band = isLast ? rest : draw::LeftOf(end, end + across, rest);
    // The same line with its ends swapped keeps the other side, so the bands meet without
    // overlapping.
    rest = isLast ? draw::Shape() : draw::LeftOf(end + across, end, rest);
    const float apart = to.time - from.time;
    for (draw::Vertex& corner : band) {
      // Keys at the same time would divide by zero; the fraction 1 takes the later colour.
      float fraction = apart > 0 ? std::clamp((timeAt(corner.position) - from.time) / apart, 0.f, 1.f) : 1;
      corner.color = inside::Between(from.color, to.color, fraction);
      // The node's own colour contributes its opacity alone; the hue comes from the keys.
      corner.color.a *= style.color.a;
      // Moved into the world last, because timeAt expects positions in the node's own space.
      corner.position = node.World().Point(corner.position);
    }
    draw::Draw({.picture = picture.texture, .veil = style.veil, .isGrey = style.isGreyed}, band, style.masks);
  }
}
COMPONENT(ImageGradient);
