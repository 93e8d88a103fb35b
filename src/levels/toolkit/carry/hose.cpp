#include "levels/toolkit/carry/hose.h"

#include "engine/geometry.h"

Vec BezierCurveTest::CalculateBezierPoint(float t, Vec p0, Vec p1, Vec p2, Vec p3) {
  return BezierCurve(p0, p1, p2, p3, t);
}

std::vector<Vec> BezierCurveTest::GetDrawingPoints(const std::vector<Vec>& controlPoints, int segmentsPerCurve) {
  std::vector<Vec> points;
  for (size_t first = 0; first + 3 < controlPoints.size(); first += 3)
    for (int i = 0; i <= segmentsPerCurve; i++) {
      const Vec* p = &controlPoints[first];
      points.push_back(CalculateBezierPoint(float(i) / float(segmentsPerCurve), p[0], p[1], p[2], p[3]));
    }
  return points;
}

void BezierCurveTest::Rebuild() {
  if (!line_) return;
  if (strokes_.empty()) {
    auto add = [this](const char* name, Color color, float fraction, float up) {
      Ref<Line> line = line_.Create(name).Add<Line>();
      line->SetColor(color);
      strokes_.push_back({line, fraction, up});
    };
    add("Rim", {color_.r * 0.7f, color_.g * 0.7f, color_.b * 0.7f, color_.a}, 1, 0);
    add("Body", color_, 0.72f, 0.06f);
    add("Light", {1, 1, 1, 0.55f * color_.a}, 0.14f, 0.2f);
  }
  ControlPointList = object.Children();
  std::erase(ControlPointList, line_);
  std::vector<Vec> places;
  for (Node point : ControlPointList) places.push_back(point.Position());
  if (places == places_) return;
  places_ = places;
  CurvePointList = GetDrawingPoints(places, densityCurve);
  for (const Stroke& stroke : strokes_) {
    std::vector<Vec> points = CurvePointList;
    for (Vec& point : points) point = {point.x - stroke.up * width * 0.6f, point.y + stroke.up * width};
    stroke.line->SetWidth(width * stroke.width);
    stroke.line->SetWorldPoints(std::move(points));
  }
}

Sequence BezierCurveTest::Blow(Node puff) {
  std::vector<Axes> way(CurvePointList.begin(), CurvePointList.end());
  Node air = puff.Parent().CreateCopy(puff);
  air.SetPosition(way.front());
  air.Show();
  air.MoveTo(way.back(), 0.5s).StraightThrough({way.begin() + 1, way.end() - 1});
  air.ScaleTo(0.5, 0.5s);
  co_await 0.5s;
  air.Destroy();
}

Awaitable BezierCurveTest::MoveOut() {
  if (ControlPointList.size() < 3) return {};
  ControlPointList[1].MoveTo({8.27, 10.11, 0}, 0.5s);
  return ControlPointList[2].MoveTo({8.17, 13, 0}, 0.5s);
}

void BezierCurveTest::Release() {
  if (line_) line_.Destroy();
}
COMPONENT(BezierCurveTest);
