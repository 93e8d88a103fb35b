// A cubic Bezier curve with movable ends.
#ifndef STOCK_FOUNDATION_BEZIER_H
#define STOCK_FOUNDATION_BEZIER_H

#include "engine/geometry.h"

struct Bezier {
  using Vec = engine::Vec;
  Vec p0, p1, p2, p3;  // p0 and p3 are the ends; p1 and p2 are control points, relative to p0 and p3
  Vec GetPointAtTime(float t) const { return BezierCurve(p0, p0 + p1, p3 + p2, p3, t); }

  static Vec BezierCurve(Vec p0, Vec p1, float t) { return p0 * (1 - t) + p1 * t; }
  static Vec BezierCurve(Vec p0, Vec p1, Vec p2, float t) { return engine::BezierCurve(p0, p1, p2, t); }
  static Vec BezierCurve(Vec p0, Vec p1, Vec p2, Vec p3, float t) { return engine::BezierCurve(p0, p1, p2, p3, t); }
};

#endif
