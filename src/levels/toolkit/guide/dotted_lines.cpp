#include "levels/toolkit/guide/dotted_lines.h"

#include "engine/geometry.h"

Outlines Ring(Vec centre, float radius) {
  std::vector<Vec> corners;
  for (int degrees = 0; degrees < 360; degrees += 12)
    corners.push_back(TurnedAbout(centre + Vec(radius, 0), centre, {0, 0, 1}, degrees));
  return {corners};
}

void DotLiHelper::DrawDottedLineWithPositionList(Node lineParent, const Outlines& allPositions, Layer layer,
                                                 int sortingOrder, bool clearLastLine) {
  if (clearLastLine) ClearDottedLineImage();
  for (size_t i = 0; i < allPositions.size(); i++) {
    Ref<Line> line = Draw(lineParent, i, allPositions[i]);
    line.SetLayer(layer);
    line.SetOrder(sortingOrder);
  }
}

void DotLiHelper::DrawDottedLineWith2dPositionList(Node lineParent, const Outlines& allPositions, float scale,
                                                   bool clearLastLine) {
  constexpr float canvas = 3000;
  if (clearLastLine) ClearDottedLineImage();
  for (size_t i = 0; i < allPositions.size(); i++) {
    std::vector<Vec> positions = allPositions[i];
    for (Vec& point : positions) point = {point.x / canvas - 0.5f, 0.5f - point.y / canvas};
    Ref<Line> line = Draw(lineParent, i, std::move(positions), scale);
    line.SetScale({12, 12, 1});
    line.SetOrder(310);
  }
}

// White dots on a darker band, so that they are visible on white fur, too.
Ref<Line> DotLiHelper::Draw(Node lineParent, size_t index, std::vector<Vec> positions, float scale) {
  for (Vec& point : positions) point.z = 0;
  Ref<Line> band = lineParent.Create(std::to_string(index)).Add<Line>(), dots = band.Create("Dots").Add<Line>();
  float view = MainCamera()->Size() / scale, every = 0.031f * view;
  for (Ref<Line> line : {band, dots}) {
    line->SetPoints(positions);
    line->Close();
    line->SetWidth(0.0068f * view);
  }
  dots->SetDashes({.every = every, .speed = every, .fraction = 0.65f});
  band->SetWidth(1.8f * dots->Width());
  band->SetColor("#7A4E8C38");
  lines_.push_back(band);
  return band;
}

Ref<Line> DotLiHelper::GetLastLineObj() const { return lines_.empty() ? Ref<Line>() : lines_.back(); }

void DotLiHelper::WidenLastLine(float times) const {
  for (Ref<Line> line : GetLastLineObj().All<Line>()) line->SetWidth(line->Width() * times);
}

void DotLiHelper::ClearDottedLineImage() {
  for (Ref<Line> line : std::exchange(lines_, {}))
    if (line) line.Hide();
}

void DotLiHelper::ClearDottedLineWithIndex(int index) const {
  if (index >= 0 && index < int(lines_.size()) && lines_[index]) lines_[index].Hide();
}
