// Turns touches into a stroke through a one-line figure. Sends "Game_Fail" at a dead end, "Game_Win" at the end.
#ifndef PUZZLES_ONELINE_DOT_MANAGER_H
#define PUZZLES_ONELINE_DOT_MANAGER_H

#include <map>

#include "puzzles/oneline/dot_point.h"
#include "puzzles/oneline/hint_line_drawer.h"

namespace Dot {

using Points = std::map<int, Ref<DotPoint>>;  // points by grid number

class DotManager : public Component {
 public:
  void SetPointRadius(float radius) { pointRadius_ = radius; }
  void SetLineColor(Color lineColor, Color hintColor);
  void InitData(Stroke, Points);
  // Shows a hand that moves from one point to the other. Until a link is drawn, the stroke can begin only at the first
  // point.
  void SetGuideInfo(int firstDot, int secondDot);

  bool IsWin() const { return stroke_.IsFinished(); }
  bool TryConnect(int otherPoint);
  void Undo();
  void ResetState();
  void Clear();

 private:
  void HandleFingerDown(const Finger&) override;
  void HandleFingerUpdate(const Finger&) override;
  void HandleFingerUp(const Finger&) override;
  std::optional<int> PointUnder(const Finger&) const;
  void BeginAt(int point);
  void Fail();
  void Finish();
  void EndGuide();
  void LetTouch(int point, bool may) const { points_.at(point).Get<Collider>()->SetEnabled(may); }

  Ref<HintLineDrawer> hintLineDrawer_ = Child("Hints");
  Ref<Line> dotLine_ = Child("DotLine");  // line from the end of the stroke to the finger
  Node guide_ = Child("Guide");

  Stroke stroke_;
  int begunBy_ = 0;  // index of the finger that began the stroke
  Points points_;
  float pointRadius_ = 0;
  std::optional<int> secondDot_;  // the point to which the tutorial's hand moves; empty if there is no hand
};

}  // namespace Dot
#endif
