// Dots that travel around whatever has to be worked on.
#ifndef LEVELS_TOOLKIT_GUIDE_DOTTED_LINES_H
#define LEVELS_TOOLKIT_GUIDE_DOTTED_LINES_H

#include "engine/line.h"
#include "engine/vector_art.h"
#include "game/level.h"

inline Outlines Box(Vec from, Vec to) { return {{from, {to.x, from.y}, to, {from.x, to.y}}}; }  // two of its corners
Outlines Ring(Vec centre, float radius);

// They look alike however near the camera stands. A level keeps one of these, and clears it when the work is done.
//   dots_.DrawDottedLineWithPositionList(lineParent_, Box({-1, 2}, {1, 0}));
class DotLiHelper {
 public:
  // Each outline is a line of its own, in units of its parent, and is called by its number: "0", "1".
  void DrawDottedLineWithPositionList(Node lineParent, const Outlines& allPositions, Layer = Layer::Default,
                                      int sortingOrder = 310, bool clearLastLine = true);
  // The same for outlines of a drawing that is 3000 wide: it covers 12 units. A larger scale makes finer dots.
  void DrawDottedLineWith2dPositionList(Node lineParent, const Outlines& allPositions, float scale = 1,
                                        bool clearLastLine = true);

  Ref<Line> GetLastLineObj() const;  // to move or scale it; nothing if there is none
  void WidenLastLine(float times) const;
  void ClearDottedLineImage();
  void ClearDottedLineWithIndex(int index) const;  // this one is only hidden, and still counts

 private:
  Ref<Line> Draw(Node lineParent, size_t index, std::vector<Vec> positions, float scale = 1);
  std::vector<Ref<Line>> lines_;  // the newest one is the last
};

#endif
