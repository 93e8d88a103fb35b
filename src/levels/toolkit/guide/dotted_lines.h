// Moving dotted lines around the area that the player has to work on.
#ifndef LEVELS_TOOLKIT_GUIDE_DOTTED_LINES_H
#define LEVELS_TOOLKIT_GUIDE_DOTTED_LINES_H

#include "engine/line.h"
#include "engine/vector_art.h"
#include "game/level.h"

inline Outlines Box(Vec from, Vec to) { return {{from, {to.x, from.y}, to, {from.x, to.y}}}; }  // opposite corners
Outlines Ring(Vec centre, float radius);

// The dots have the same size on the screen, whatever the camera's size. Keep a DotLiHelper as a member of the level,
// and clear it when the work is done.
//   dots_.DrawDottedLineWithPositionList(lineParent_, Box({-1, 2}, {1, 0}));
class DotLiHelper {
 public:
  // Draws a line for each outline. Points are relative to lineParent. The new nodes are named "0", "1" and so on.
  void DrawDottedLineWithPositionList(Node lineParent, const Outlines& allPositions, Layer = Layer::Default,
                                      int sortingOrder = 310, bool clearLastLine = true);
  // Draws outlines whose points are pixels of a drawing. The drawing is 3000 pixels wide, and covers 12 units of
  // lineParent. A larger scale makes finer dots.
  void DrawDottedLineWith2dPositionList(Node lineParent, const Outlines& allPositions, float scale = 1,
                                        bool clearLastLine = true);

  Ref<Line> GetLastLineObj() const;  // the newest line, to move or scale it; empty if there is none
  void WidenLastLine(float times) const;
  void ClearDottedLineImage();
  void ClearDottedLineWithIndex(int index) const;  // hides this line; the others keep their indices

 private:
  Ref<Line> Draw(Node lineParent, size_t index, std::vector<Vec> positions, float scale = 1);
  std::vector<Ref<Line>> lines_;  // in order of creation
};

#endif
