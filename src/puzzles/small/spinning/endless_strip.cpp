#include "puzzles/small/spinning/endless_strip.h"

EndlessStrip::EndlessStrip(Node round, std::string_view copyPrefix)
    : outline_(round.Child("Outline")), root_(round.Child("Root")), copyPrefix_(copyPrefix) {
  Node paint = root_.Child(0);
  paint.MaskInside(outline_);
  offsetX_ = paint.Child("End").Position().x - paint.Position().x;
  copies_ = {root_.CreateCopy(paint), paint, root_.CreateCopy(paint)};
  copies_[0].SetPosition(paint.Position() - Vec(offsetX_, 0));
  copies_[2].SetPosition(paint.Position() + Vec(offsetX_, 0));
  NameCopies();
}

// When the middle copy has left the outline, the farthest one jumps to the other side.
void EndlessStrip::Move(float moveX) {
  root_.SetPosition(root_.Position() + Vec(moveX, 0));
  const Rect window = outline_.Bounds();
  auto& [left, center, right] = copies_;
  while (center.Position().x > window.x + window.width) {
    right.SetPosition(left.Position() - Vec(offsetX_, 0));
    copies_ = {right, left, center};
  }
  while (center.Position().x + offsetX_ < window.x) {
    left.SetPosition(right.Position() + Vec(offsetX_, 0));
    copies_ = {center, right, left};
  }
  NameCopies();
}

// Moves the mark that is nearest to `x`, because all copies of the paint look the same.
bool EndlessStrip::SnapTo(float x, float tolerance) {
  float way = std::remainder(x - copies_[1].Child("Check").Position().x, offsetX_);
  if (std::abs(way) >= tolerance) return false;
  Move(way);
  return true;
}

void EndlessStrip::NameCopies() const {
  copies_[0].SetName(copyPrefix_ + "Left");
  copies_[1].SetName(copyPrefix_ + "Center");
  copies_[2].SetName(copyPrefix_ + "Right");
}
