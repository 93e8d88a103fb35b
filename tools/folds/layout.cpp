#include "layout.h"

#include <cmath>
#include <stdexcept>

#include "puzzles/fold/authoring.h"

namespace folds {

namespace {

using namespace Fold;

constexpr float hair = 1e-3f;

PointInfo InImage(Vec point) {
  const Vec pixel = WorldToImagePosition(point) * 2;
  return {Vec(std::round(pixel.x), std::round(pixel.y)) / 2};
}

// The line along which a flap is folded, with the flap on its left. It is longer than the sheet.
Segment LineOf(const Flap& flap) {
  const Vec out = flap.outwards, along = Vec(out.y, -out.x) * sheetSize;
  const Vec middle = out * (sheetSize * (0.5f - flap.depth / ImageWidth / Dot(out, out)));
  return {middle - along, middle + along};
}

void AddFlap(const Shape& sheet, Segment line, FoldJsonData& data) {
  const auto parts = engine::draw::CutSheet(sheet, line.start, line.end);
  if (!parts) throw std::runtime_error("a fold lies outside the sheet");
  AreaEdge& edge = data.AreaEdges.emplace_back();
  std::vector<Vec> onLine;
  for (const engine::draw::Vertex& corner : parts->first) {
    edge.areaEdgeImagePosList.push_back(InImage(corner.position));
    if (line.LeftBy(corner.position) < hair) onLine.push_back(corner.position);
  }
  const auto [start, end] = std::ranges::minmax(onLine, {}, [=](Vec point) { return Dot(point, line.Axis()); });
  data.FoldLines.push_back({InImage(start), InImage(end)});
}

// Where two fold lines cross, folding one flap takes away one end of the other line. Adds a constraint for each such
// end.
void ShortenLines(FoldJsonData& data) {
  for (int fold = 0; fold < std::ssize(data.FoldLines); fold++)
    for (int other = 0; other < std::ssize(data.FoldLines); other++) {
      const Segment crease = Segment::Of(data.FoldLines[fold]), line = Segment::Of(data.FoldLines[other]);
      const bool isStart = crease.LeftBy(line.start) > hair, isEnd = crease.LeftBy(line.end) > hair;
      if (const auto crossing = LineIntersectsSegment(crease, line); crossing && isStart != isEnd)
        data.LineConstraints.push_back({fold, {other, isStart, InImage(*crossing)}});
    }
}

}  // namespace

FoldJsonData LayOut(const Layout& layout) {
  FoldJsonData data;
  for (const Flap& trim : layout.trims)
    data.PreCutLines.push_back({InImage(LineOf(trim).start), InImage(LineOf(trim).end), trim.outwards});
  const Shape sheet = Sheet(data).AllPieces()[0].shape;
  for (const Flap& flap : layout.flaps) AddFlap(sheet, LineOf(flap), data);
  ShortenLines(data);
  if (std::string fault = FaultOf(data); !fault.empty()) throw std::runtime_error(fault);
  return data;
}

}  // namespace folds
