// The links of a one-line figure as they are seen: only tacked until they are drawn, with their arrows and badges.
#ifndef PUZZLES_ONELINE_HINT_LINE_DRAWER_H
#define PUZZLES_ONELINE_HINT_LINE_DRAWER_H

#include "engine/engine.h"
#include "engine/line.h"
#include "puzzles/oneline/stroke.h"

namespace Dot {

// The badge of a double link
class DoubleLine : public Component {
 public:
  void SetColor(Color rimColor, Color circleColor, Color textColor);
  void ShowPassesLeft(int count);

 private:
  Node rim_ = Child("Rim"), circle_ = Child("Circle");
  Ref<Text> txtCount_ = Child("Count");
};

// Links are known by their number in the stroke's list.
class HintLineDrawer : public Component {
 public:
  void SetColors(Color connectColor, Color hintColor) { connectColor_ = connectColor, hintColor_ = hintColor; }
  void DrawHintLine(Vec from, Vec to, Node arrow, Ref<DoubleLine> badge);  // of the next link; it may have neither

  void Connect(size_t link);            // it lies above all that were drawn before
  void Show(const std::vector<Link>&);  // as far as they are drawn
  void Fail();                          // all flash red
  void HideBadges();                    // that still show a pass
  void Clear();

 private:
  struct Seen {
    Ref<Line> line;
    Node arrow;
    Ref<DoubleLine> badge;
    Tween flash = {};
  };
  Ref<Line> Lay(Node original, Vec from, Vec to) const;

  Node hintLine_ = Child("HintLine"), hem_ = Child("Hem"), tacking_ = Child("Tacking"), lines_ = Child("Lines");
  std::vector<Seen> links_;
  Color connectColor_, hintColor_;
  int nowMaxOrder_ = 0;
};

}  // namespace Dot
#endif
