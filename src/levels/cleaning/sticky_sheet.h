// The sticky sheet of a lint roller, which collects hairs.
#ifndef LEVELS_CLEANING_STICKY_SHEET_H
#define LEVELS_CLEANING_STICKY_SHEET_H

#include "game/level.h"

// The sheet scrolls within limits. Only the part inside the level's node "Band" is visible, so the roller seems to
// turn. The hairs are copies of the level's "Feathers". All lengths are in the roller's local space.
class StickySheet : public Component {
 public:
  void Scroll(float way);  // does nothing before the first hair sticks to the sheet
  void StickHair();        // adds a hair outside the visible band, unless the sheet is full

 private:
  int mostHairs_ = FromScene("mostHairs", 60);
  float bandHeight_ = FromScene("bandHeight", 1.23), bandMiddle_ = FromScene("bandMiddle", 1.52);
  float highest_ = FromScene("highest", 3);
  bool scatters_ = FromScene("scatters", false);  // hairs stick anywhere outside the band, not only right beside it
  float scrolled_ = 0;
};

#endif
