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
  if (!m_Line) return;
  if (m_Strokes.empty()) {
    auto add = [this](const char* name, Color color, float share, float up) {
      Ref<Line> line = m_Line.Create(name).Add<Line>();
      line->SetColor(color);
      m_Strokes.push_back({line, share, up});
    };
    add("Rim", {m_Color.r * 0.7f, m_Color.g * 0.7f, m_Color.b * 0.7f, m_Color.a}, 1, 0);
    add("Body", m_Color, 0.72f, 0.06f);
    add("Light", {1, 1, 1, 0.55f * m_Color.a}, 0.14f, 0.2f);
  }
  ControlPointList = object.Children();
  std::erase(ControlPointList, m_Line);
  std::vector<Vec> places;
  for (Node point : ControlPointList) places.push_back(point.Position());
  CurvePointList = GetDrawingPoints(places, densityCurve);
  for (const Stroke& stroke : m_Strokes) {
    std::vector<Vec> points = CurvePointList;
    for (Vec& point : points) point = {point.x - stroke.up * width * 0.6f, point.y + stroke.up * width};
    stroke.line->SetWidth(width * stroke.width);
    stroke.line->SetWorldPoints(std::move(points));
  }
}

Awaitable BezierCurveTest::MoveOut() {
  if (ControlPointList.size() < 3) return {};
  ControlPointList[1].MoveTo({8.27, 10.11, 0}, 0.5s);
  return ControlPointList[2].MoveTo({8.17, 13, 0}, 0.5s);
}

void BezierCurveTest::Release() {
  if (m_Line) m_Line.Destroy();
}
COMPONENT(BezierCurveTest);
