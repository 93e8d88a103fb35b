// The paint around a vase, a doll or a bottle: a picture that scrolls sideways without end behind an outline.
#ifndef PUZZLES_SMALL_SPINNING_ENDLESS_STRIP_H
#define PUZZLES_SMALL_SPINNING_ENDLESS_STRIP_H

#include <array>

#include "game/level.h"

// The node `round` has two children: "Outline", inside which the paint is visible, and "Root", which contains the
// paint. The paint begins at its pivot, and repeats from its child "End" on. EndlessStrip adds a copy on either side.
class EndlessStrip {
 public:
  explicit EndlessStrip(Node round, std::string_view copyPrefix = "");

  void Move(float moveX);
  bool SnapTo(float x, float tolerance);  // if the paint's mark "Check" is near `x`, moves it there

  Node Outline() const { return outline_; }
  const std::array<Node, 3>& Copies() const { return copies_; }  // from left to right

 private:
  void NameCopies() const;

  Node outline_, root_;
  std::string copyPrefix_;  // the copies' names begin with this, and end with "Left", "Center" or "Right"
  std::array<Node, 3> copies_;
  float offsetX_ = 0;
};

#endif
