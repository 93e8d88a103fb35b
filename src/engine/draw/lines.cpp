/*
 * Draws two kinds of component as lines in the world. A line holds its points either in its node's
 * space or in world space; its length and its drawing go through WorldPoints, so both kinds are
 * treated alike there. A trail collects its node's positions in AfterMoves, drops those that have
 * grown too old and draws the rest, clear and thin at the oldest point, wide and coloured at the
 * newest. Both build a new mesh at each draw and pass it on with the caller's veil and masks.
 */
#include "engine/draw/line.h"

#include <cmath>

#include "engine/draw/sprite.h"
#include "engine/inside.h"
#include "engine/line.h"
#include "engine/time.h"

namespace engine {

using inside::Object;
using inside::Tinted;

// The end values default to the begin values, so a scene that gives one width and one colour gets
// an even line. This needs the begin fields to be initialized first.
Line::Line()
    : points_(FromScene("points", std::vector<Vec>())),
      isClosed_(FromScene("isClosed", false)),
      width_(FromScene("width", Object::Of(object)->isOnScreen ? 10.0f : 0.1f)),
      endWidth_(FromScene("endWidth", width_)),
      color_(FromScene("color", Color())),
      endColor_(FromScene("endColor", color_)) {
  // The distance from one dash to the next. At 0, Draw leaves the line solid.
  dashes_.every = FromScene("dashes", 0);
  dashes_.speed = FromScene("dashSpeed", dashes_.speed);
}

void Line::CopyFrom(const Component& original) {
  CopyFields(original, &Line::points_, &Line::isInWorld_, &Line::isClosed_, &Line::width_, &Line::endWidth_,
             &Line::color_, &Line::endColor_, &Line::dashes_);
}

void Line::SetPoints(std::vector<Vec> points) { points_ = std::move(points), isInWorld_ = false; }
void Line::SetWorldPoints(std::vector<Vec> points) { points_ = std::move(points), isInWorld_ = true; }

// Points set in the node's space follow the node; points set in the world stay where they are when
// it moves.
std::vector<Vec> Line::WorldPoints() const {
  std::vector<Vec> points = points_;
  const inside::Affine& at = Object::Must(object).World();
  if (!isInWorld_)
    for (Vec& point : points) point = at.Point(point);
  return points;
}

float Line::Length() const {
  std::vector<Vec> points = WorldPoints();
  // A closed line also counts the way back to its start: the corners of a unit square give 4, not
  // 3.
  if (isClosed_ && !points.empty()) points.push_back(points[0]);
  float length = 0;
  for (size_t i = 1; i < points.size(); i++) length += engine::Length(points[i] - points[i - 1]);
  return length;
}

Rect Line::Area() const {
  if (points_.empty()) return {};
  auto place = [this](Vec point) {
    if (isInWorld_) point = object.ToLocal(point);
    return Rect{point.x, point.y, 0, 0};
  };
  // Starts from a real point, as an empty rectangle would pull the origin into the area.
  Rect area = place(points_[0]);
  for (Vec point : points_) area.Encapsulate(place(point));
  return area;
}

void Line::Draw(const DrawStyle& look) {
  float length = Length();
  // True for no points, for a single one and for points that all coincide.
  if (length <= 0) return;
  draw::LineStyle style{.begin = {width_, Tinted(color_, look.color)},
                        .end = {endWidth_, Tinted(endColor_, look.color)},
                        .isClosed = isClosed_};
  if (dashes_.every > 0) {
    style.dashes = length / dashes_.every;
    style.dashed = dashes_.fraction;
    // With a pixel of 0.01, a spacing of 0.5 and a way of 0.237, the way is cut to 0.23 and
    // travelled becomes 0.46.
    const float pixel = draw::PixelSize(), way = GameTime().count() * dashes_.speed;
    // The dashes move in steps of whole pixels, as each step costs a redraw.
    style.travelled = std::floor(way / pixel) * pixel / dashes_.every;
  }
  draw::Draw({.veil = look.veil}, draw::Line(WorldPoints(), style, draw::PixelSize(), draw::ViewOfFrame()), look.masks);
}
COMPONENT(Line);

Trail::Trail()
    : width_(FromScene("width", 0.2f)), lasts_(FromScene("lasts", 0.5f)), color_(FromScene("color", Color())) {}

void Trail::AfterMoves(Seconds time) {
  for (Point& point : points_) point.age += time.count();
  std::erase_if(points_, [this](const Point& point) { return point.age > lasts_; });
  Vec here = object.Position();
  // A node that stands still adds no points, so its newest point ages and Draw fades the whole
  // trail.
  if (isGrowing_ && (points_.empty() || points_.back().place != here)) points_.push_back({here, 0});
}

void Trail::Draw(const DrawStyle& look) {
  std::vector<Vec> points;
  for (const Point& point : points_) points.push_back(point.place);
  Color color = Tinted(color_, look.color), clear = color;
  clear.a = 0;
  // The whole trail gets thinner and fades as its newest point ages.
  float fraction = points_.empty() ? 0 : 1 - points_.back().age / lasts_;
  // If points last 0.5 seconds and the newest is 0.1 old, the fraction is 0.8 for both width and
  // opacity.
  color.a *= fraction;
  draw::LineStyle style{.begin = {0, clear}, .end = {width_ * fraction, color}};
  draw::Draw({.veil = look.veil}, draw::Line(points, style, draw::PixelSize(), draw::ViewOfFrame()), look.masks);
}
COMPONENT(Trail);

}  // namespace engine
