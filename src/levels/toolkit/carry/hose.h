// A hose, or a rope, between things: it follows wherever they go.
#ifndef LEVELS_TOOLKIT_CARRY_HOSE_H
#define LEVELS_TOOLKIT_CARRY_HOSE_H

#include "engine/line.h"
#include "game/level.h"

// It leads from its first child to its fourth, drawn towards the two between them. Three more children lengthen it.
class BezierCurveTest : public Component {
 public:
  static Vec CalculateBezierPoint(float t, Vec p0, Vec p1, Vec p2, Vec p3);
  static std::vector<Vec> GetDrawingPoints(const std::vector<Vec>& controlPoints, int segmentsPerCurve);

  float width = FromScene("width", 0.2);
  int densityCurve = FromScene("densityCurve", 240);  // steps from the first child to the fourth
  std::vector<Node> ControlPointList;
  std::vector<Vec> CurvePointList;  // for what travels through it

  Sequence Blow(Node puff);  // a copy of it runs through from end to end, as a bulge that dwindles
  Awaitable MoveOut();       // its near end rises and leaves the screen
  void Release();            // it is gone; its points stay

 private:
  void BeforeFirstFrame() override { Rebuild(); }
  void AfterMoves(Seconds) override { Rebuild(); }
  void Rebuild();

  // The same line three times: dark and wide, then its own colour, then a thin light to the upper left.
  struct Stroke {
    Ref<Line> line;
    float width, up;  // shares of the hose's width
  };
  std::vector<Stroke> strokes_;
  std::vector<Vec> places_;  // of its points when it was last drawn
  Node line_ = object.Create("line");
  Color color_ = FromScene("color", Color("#4FB56B"));
};

#endif
