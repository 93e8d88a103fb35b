// Lines for ropes, hoses, pen strokes and dashed guides, and trails behind moving nodes.
#ifndef ENGINE_LINE_H
#define ENGINE_LINE_H

#include "engine/draw/drawable.h"

namespace engine {

struct Dashes {
  float every = 0.3f;     // world units from one dash to the next; 0: a solid line
  float speed = 1;        // units per second by which the dashes move along the line
  float fraction = 0.5f;  // length of a dash, as a fraction of `every`
};

// A line through the given points, with round ends and corners:
//   "Rope": { "Line": { "points": [[0, 0], [1, -2]], "width": 0.2, "color": "#8A5A2C" } }
// Other settings are "isClosed", "endWidth", "endColor", "dashes" and "dashSpeed".
class Line : public Drawable {
 public:
  Line();
  void SetPoints(std::vector<Vec>);       // in local space: the line moves with its node
  void SetWorldPoints(std::vector<Vec>);  // in world space: the line stays where it is when its node moves
  const std::vector<Vec>& Points() const { return points_; }  // as passed to SetPoints or SetWorldPoints
  float Length() const;                                       // in world units
  void Close(bool isClosed = true) { isClosed_ = isClosed; }
  void SetWidth(float width) { SetWidth(width, width); }  // in world units, whatever the scale of its node
  void SetWidth(float begin, float end) { width_ = begin, endWidth_ = end; }
  float Width() const { return width_; }  // at the beginning of the line
  void SetColor(Color color) { SetColor(color, color); }
  void SetColor(Color begin, Color end) { color_ = begin, endColor_ = end; }
  void SetDashes(Dashes dashes) { dashes_ = dashes; }

 private:
  void CopyFrom(const Component& original) override;
  void Draw(const DrawStyle&) override;
  Rect Area() const override;
  std::vector<Vec> WorldPoints() const;

  std::vector<Vec> points_;
  bool isInWorld_ = false, isClosed_;
  float width_, endWidth_;
  Color color_, endColor_;
  Dashes dashes_;
};

// A line that a moving node leaves behind. Each part of it fades within "lasts" seconds:
//   "Ball": { "Trail": { "width": 0.3, "color": "#FFEC15", "lasts": 0.5 } }
class Trail : public Drawable {
 public:
  Trail();
  void SetGrowing(bool isGrowing) { isGrowing_ = isGrowing; }  // false: the trail fades, and the node leaves no new one

 private:
  struct Point {
    Vec place;
    float age;  // in seconds
  };
  void AfterMoves(Seconds) override;
  void WhenHidden() override { points_.clear(); }
  void Draw(const DrawStyle&) override;

  std::vector<Point> points_;  // the newest point is the last
  float width_, lasts_;
  Color color_;
  bool isGrowing_ = true;
};

}  // namespace engine
#endif
