#include <cmath>

#include "engine/inside.h"
#include "engine/store/formats.h"
#include "engine/ui.h"
#include "engine/widgets/area.h"

namespace engine {

using inside::Object;

namespace {

constexpr float worldPixels = 2436 / 18.f;  // pixels per world unit; text sizes are always in pixels
constexpr float smallest = 0.4f;            // a text that is too long shrinks, but not below this fraction of its size

std::string (*translate)(const std::string&) = nullptr;

float Unit(const Object& object) { return object.isOnScreen ? 1 : 1 / worldPixels; }

}  // namespace

void SetTranslator(std::string (*function)(const std::string&)) { translate = function; }

Text::Text() : text_(FromScene("text", std::string())), lines_(FromScene("lines", 1)), room_(FromScene("room", Vec())) {
  Object& node = *Object::Of(object);
  for (size_t at; (at = text_.find("\\n")) != text_.npos;) text_.replace(at, 2, "\n");
  if (translate && !text_.empty()) text_ = translate(text_);
  float unit = Unit(node);
  Color rim = FromScene("rimColor", Color(0, 0, 0, 0));
  style_.size = float(FromScene("size", 54)) * unit;
  style_.align = FromScene("align", draw::Align::Centre);
  style_.rimColor = rim;
  style_.rim = rim.a > 0 ? float(FromScene("rim", style_.size / unit / 11)) * unit : 0;
  style_.bold = float(FromScene("bold", 0)) * unit;
  style_.lip = float(FromScene("lip", 0)) * unit;
  style_.lipColor = FromScene("lipColor", Color("#ECC9A4"));
  style_.color = FromScene("color", rim.a > 0 ? Color("#FFFFFF") : Color("#8B4644"));
  style_.lineHeight = FromScene("lineHeight", 1.25f);
}

void Text::CopyFrom(const Component& original) {
  CopyFields(original, &Text::text_, &Text::style_);
  isFitted_ = isWritten_ = false;
}

void Text::SetText(std::string_view text) {
  if (text == text_) return;
  text_ = text;
  isFitted_ = isWritten_ = false;
}

void Text::SetNumber(int number, int digits) { SetText(WithDigits(number, digits)); }

void Text::SetColor(Color color) {
  style_.color = color;
  isFitted_ = isWritten_ = false;
}

void Text::SetSize(float size) {
  float fraction = size * Unit(Object::Must(object)) / style_.size;
  style_.size *= fraction;
  for (float* length : {&style_.rim, &style_.lip, &style_.bold}) *length *= fraction;
  isFitted_ = isWritten_ = false;
}

// Returns the space for the text: the node's own rectangle, or else the free space around the text in the nearest
// parent that has a rectangle.
Vec Text::Room() const {
  Object& node = Object::Must(object);
  float unit = Unit(node);
  if (room_ != Vec()) return room_ * unit;
  Rect own = inside::AreaOf(node);
  if (own.width > 0) return {own.width - 60 * unit, own.height};
  Vec at;
  for (Object* o = &node; o->parent; o = o->parent) {
    at = {at.x * o->scale.x + o->position.x, at.y * o->scale.y + o->position.y};
    Rect area = inside::AreaOf(*o->parent);
    if (area.width <= 0) continue;
    float left = at.x - area.x, right = area.x + area.width - at.x;
    if (style_.align == draw::Align::Left) return {right - 40 * unit, INFINITY};
    if (style_.align == draw::Align::Right) return {left - 40 * unit, INFINITY};
    return {std::min(left, right) * 2 - 80 * unit, INFINITY};
  }
  return {INFINITY, INFINITY};
}

void Text::Fit() const {
  if (isFitted_) return;
  isFitted_ = true;
  fitted_ = style_;
  Vec room = Room();
  if (room.x <= 0) return;
  auto shrink = [&](float fraction) {
    for (float* length : {&fitted_.size, &fitted_.rim, &fitted_.lip, &fitted_.bold}) *length *= fraction;
  };
  if (lines_ > 1 && std::isfinite(room.x)) fitted_.width = room.x;
  Vec size = draw::SizeOf(text_, fitted_);
  if (lines_ <= 1) {
    float fraction = std::min(room.x / std::max(size.x, 1e-6f), 1.f);
    return shrink(std::max(fraction, smallest));
  }
  fitted_.breaksWords = false;
  while (fitted_.size > style_.size * smallest) {
    size = draw::SizeOf(text_, fitted_);
    float most = std::min(float(lines_) * fitted_.lineHeight * fitted_.size * 1.01f, room.y);
    if (size.y <= most && size.x <= room.x * 1.001f) break;
    shrink(0.95f);
  }
  fitted_.breaksWords = fitted_.size <= style_.size * smallest;
}

Vec Text::Size() const {
  Fit();
  return draw::SizeOf(text_, fitted_);
}

Rect Text::Area() const {
  Vec size = Size() + Vec(fitted_.rim, fitted_.rim) * 2;
  Rect area = Rect::Around({}, size);
  if (style_.align == draw::Align::Left) area.x = 0;
  if (style_.align == draw::Align::Right) area.x = -size.x;
  return area;
}

void Text::Draw(const DrawStyle& look) {
  if (text_.empty()) return;
  Fit();
  if (std::exchange(isGreyed_, look.isGreyed) != look.isGreyed) isWritten_ = false;
  if (!std::exchange(isWritten_, true)) {
    draw::TextStyle style = fitted_;
    if (isGreyed_) style.color = Color("#B79F89"), style.rim = 0;
    words_ = draw::Write(text_, style);
  }
  Object& node = *Object::Of(object);
  const inside::Affine& at = node.World();
  Vec middle = style_.align == draw::Align::Left    ? Vec(words_.size.x / 2, 0)
               : style_.align == draw::Align::Right ? Vec(-words_.size.x / 2, 0)
                                                    : Vec();
  for (const draw::TextMesh::Part& part : words_.parts) {
    static draw::Mesh mesh;
    mesh = part.mesh;
    for (draw::Vertex& corner : mesh.vertices) {
      corner.position = at.Point(corner.position + middle);
      corner.color.a *= look.color.a;
    }
    draw::Paint paint = part.paint;
    if (!isGreyed_) paint.veil = look.veil;
    draw::Draw(paint, mesh, look.masks);
  }
}
COMPONENT(Text);

}  // namespace engine
