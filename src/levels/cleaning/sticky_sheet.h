// The sheet of a lint roller, on which the hairs collect.
#ifndef LEVELS_CLEANING_STICKY_SHEET_H
#define LEVELS_CLEANING_STICKY_SHEET_H

#include "game/level.h"

// It scrolls between two bounds, and only what lies within the level's "Band" is seen, so the roller seems to turn. Its
// hairs are copies of the level's "Feathers". All lengths are seen from the roller.
class StickySheet : public Component {
 public:
  void Scroll(float way);  // not before it has met the first hair
  void StickHair();        // above or below the band, to come round with the next turn

 private:
  int mostHairs_ = FromScene("mostHairs", 60);
  float bandHeight_ = FromScene("bandHeight", 1.23), bandMiddle_ = FromScene("bandMiddle", 1.52);
  float highest_ = FromScene("highest", 3);
  bool scatters_ = FromScene("scatters", false);  // over all the sheet; else a hair sticks right beside the band
  float scrolled_ = 0;
};

#endif
