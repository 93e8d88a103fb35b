// What is painted all around a vase, a doll or a bottle: a picture that slides sideways for ever behind an outline.
#ifndef PUZZLES_SMALL_SPINNING_ENDLESS_STRIP_H
#define PUZZLES_SMALL_SPINNING_ENDLESS_STRIP_H

#include <array>

#include "game/level.h"

// The round thing has an "Outline", through which the paint is seen, and a "Root" with the paint in it, drawn once.
// That has its pivot where it begins, and a mark "End" where it begins anew. The strip lays a copy to either side.
class EndlessStrip {
 public:
  explicit EndlessStrip(Node round, std::string_view copyPrefix = "");

  void Move(float moveX);
  bool SnapTo(float x, float tolerance);  // the mark "Check" slips there, if it is so near

  Node Outline() const { return outline_; }
  const std::array<Node, 3>& Copies() const { return copies_; }  // from left to right

 private:
  void NameCopies() const;

  Node outline_, root_;
  std::string copyPrefix_;  // they are called "Left", "Center" and "Right" after it, by where they are now
  std::array<Node, 3> copies_;
  float offsetX_ = 0;
};

#endif
