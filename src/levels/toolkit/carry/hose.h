// A hose or a rope between nodes, redrawn as they move.
#ifndef LEVELS_TOOLKIT_CARRY_HOSE_H
#define LEVELS_TOOLKIT_CARRY_HOSE_H

#include "engine/line.h"
#include "game/level.h"

// Draws a Bézier curve from the node's first child to its fourth, with the two between them as control points. Three
// more children add another segment.
class BezierCurveTest : public Component {
 public:
  static Vec CalculateBezierPoint(float t, Vec p0, Vec p1, Vec p2, Vec p3);
  static std::vector<Vec> GetDrawingPoints(const std::vector<Vec>& controlPoints, int segmentsPerCurve);

  float width = FromScene("width", 0.2);
  int densityCurve = FromScene("densityCurve", 240);  // steps per segment
  std::vector<Node> ControlPointList;
  std::vector<Vec> CurvePointList;  // world positions along the curve, for objects that travel through the hose

  Sequence Blow(Node puff);  // sends a copy of `puff` through the hose; the copy shrinks on its way
  Awaitable MoveOut();       // moves the second and the third child up and off the screen
  void Release();            // removes the drawn hose; CurvePointList stays valid

 private:
  void BeforeFirstFrame() override { Rebuild(); }
  void AfterMoves(Seconds) override { Rebuild(); }
  void Rebuild();

  // One of the lines that draw the hose: a wide dark one, one in the hose's colour, and a thin highlight at the upper
  // left.
  struct Stroke {
    Ref<Line> line;
    float width, up;  // width, and offset upwards, as fractions of the hose's width
  };
  std::vector<Stroke> strokes_;
  std::vector<Vec> places_;  // positions of the children when the hose was last drawn
  Node line_ = object.Create("line");
  Color color_ = FromScene("color", Color("#4FB56B"));
};

#endif
