// Ropes and hoses, strokes of a pen, dashes that show where to work, and what a moving thing leaves behind it.
#ifndef ENGINE_LINE_H
#define ENGINE_LINE_H

#include "engine/draw/drawable.h"

namespace engine {

struct Dashes {
  float every = 0.3f;  // units from one to the next; 0: the line is drawn through
  float speed = 1;     // units a second that they travel
  float share = 0.5f;  // of the way that they cover
};

//   "Rope": { "Line": { "points": [[0, 0], [1, -2]], "width": 0.2, "color": "#8A5A2C" } }
// Also "isClosed", "endWidth", "endColor", "dashes" and "dashSpeed". Its ends and corners are round.
class Line : public Drawable {
 public:
  Line();
  void SetPoints(std::vector<Vec>);                           // in units of its thing: they go where it goes
  void SetWorldPoints(std::vector<Vec>);                      // they stay where they are
  const std::vector<Vec>& Points() const { return points_; }  // as they were given
  float Length() const;                                       // in the world
  void Close(bool isClosed = true) { isClosed_ = isClosed; }
  void SetWidth(float width) { SetWidth(width, width); }  // in the world, however large its thing is
  void SetWidth(float begin, float end) { width_ = begin, endWidth_ = end; }
  float Width() const { return width_; }  // where it begins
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

//   "Ball": { "Trail": { "width": 0.3, "color": "#FFEC15", "lasts": 0.5 } }
class Trail : public Drawable {
 public:
  Trail();
  void SetGrowing(bool isGrowing) { isGrowing_ = isGrowing; }  // off: it fades, and no more comes

 private:
  struct Point {
    Vec place;
    float age;  // in seconds
  };
  void AfterMoves(Seconds) override;
  void WhenHidden() override { points_.clear(); }
  void Draw(const DrawStyle&) override;

  std::vector<Point> points_;  // the newest one is the last
  float width_, lasts_;
  Color color_;
  bool isGrowing_ = true;
};

}  // namespace engine
#endif
