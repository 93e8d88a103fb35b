/*
 * Scrolls a lint roller's sheet and sticks copied hairs to it where they are still out of view.
 * Scroll keeps the clamped height in scrolled_, and StickHair measures from it how much sheet is
 * left below and above the band.
 */
#include "levels/cleaning/sticky_sheet.h"

#include "engine/random.h"

constexpr float lowest = 0.14, halfWidth = 0.8;

void StickySheet::Scroll(float way) {
  if (object.ChildCount() == 0) return;
  scrolled_ = std::clamp(object.LocalPosition().y + way, lowest, highest_);
  object.SetLocalPosition({0, scrolled_});
}

void StickySheet::StickHair() {
  if (object.ChildCount() >= mostHairs_) return;
  Node level = object.GetInParents<BaseController>(), kinds = level.Child("Feathers");
  std::string name = "Feather" + std::to_string(object.ChildCount());
  Node hair = object.CreateCopy(kinds.Child(Random::Int(0, kinds.ChildCount())));
  hair.SetName(name);

  const float roomBelow = scrolled_ - bandHeight_ / 2 - lowest, roomAbove = highest_ - scrolled_ - bandHeight_ / 2;
  bool isBelow = Random::Int(0, 2) == 1;
  const float room = isBelow ? roomBelow : roomAbove;
  float aside = (bandHeight_ + hair.SpriteSize().y) / 2;  // just outside the visible band
  // With the default sizes and scrolled_ at 0, roomBelow is 0 - 0.615 - 0.14 = -0.755, so the hair
  // goes above, right beside the band.
  if (room < 0) isBelow = !isBelow;
  else if (scatters_) aside += Random::Float(0, room);
  hair.SetLocalPosition({Random::Float(-halfWidth, halfWidth), scrolled_ + (isBelow ? -aside : aside) - bandMiddle_});
  hair.MaskInside(level.Child("Band"));
}
COMPONENT(StickySheet);
