// Draws the links of a one-line figure, with their arrows and badges. Links that the stroke hasn't reached are pale.
#ifndef PUZZLES_ONELINE_HINT_LINE_DRAWER_H
#define PUZZLES_ONELINE_HINT_LINE_DRAWER_H

#include "engine/engine.h"
#include "engine/line.h"
#include "puzzles/oneline/stroke.h"

namespace Dot {

// The badge of a double link: how many times it can still be drawn.
class DoubleLine : public Component {
 public:
  void SetColor(Color rimColor, Color circleColor, Color textColor);
  void ShowPassesLeft(int count);

 private:
  Node rim_ = Child("Rim"), circle_ = Child("Circle");
  Ref<Text> txtCount_ = Child("Count");
};

// Links are identified by their index in Stroke::Links().
class HintLineDrawer : public Component {
 public:
  void SetColors(Color connectColor, Color hintColor) { connectColor_ = connectColor, hintColor_ = hintColor; }
  // Adds the next link; `arrow` and `badge` may be empty.
  void DrawHintLine(Vec from, Vec to, Node arrow, Ref<DoubleLine> badge);

  void Connect(size_t link);            // draws the link in front of all links that were connected before
  void Show(const std::vector<Link>&);  // updates colours, arrows and badges
  void Fail();                          // all links flash red
  void HideBadges();                    // hides the badges of double links that were drawn only once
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
