// Follows the finger through a one-line figure. It sends "Game_Fail" at a dead end, and "Game_Win" when all is drawn.
#ifndef PUZZLES_ONELINE_DOT_MANAGER_H
#define PUZZLES_ONELINE_DOT_MANAGER_H

#include <map>

#include "puzzles/oneline/dot_point.h"
#include "puzzles/oneline/hint_line_drawer.h"

namespace Dot {

using Points = std::map<int, Ref<DotPoint>>;  // by their grid numbers

class DotManager : public Component {
 public:
  void SetPointRadius(float radius) { pointRadius_ = radius; }
  void SetLineColor(Color lineColor, Color hintColor);
  void InitData(Stroke, Points);
  void SetGuideInfo(int firstDot, int secondDot);  // until a link is drawn, a hand leads from one to the other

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
  Ref<Line> dotLine_ = Child("DotLine");  // from where the stroke is to the finger
  Node guide_ = Child("Guide");

  Stroke stroke_;
  int begunBy_ = 0;  // the index of a finger
  Points points_;
  float pointRadius_ = 0;
  std::optional<int> secondDot_;  // while the guide shows
};

}  // namespace Dot
#endif
