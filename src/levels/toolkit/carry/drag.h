// Moving things with a finger.
#ifndef LEVELS_TOOLKIT_CARRY_DRAG_H
#define LEVELS_TOOLKIT_CARRY_DRAG_H

#include "data/global.h"
#include "foundation/other_helper.h"
#include "game/level.h"

// Its centre, or the point so far from it, never leaves the area.
void TranslateScreen(Node thing, Vec pixels, Rect area = Screen(), Vec centre = {});
// Between the banner and the upper buttons
inline Rect ScreenInUI() { return QZCommon::OtherHelper::ScreenInUI(Global::BannerHeight()); }

// What is carried swings a little, and comes to rest softly. This is only for the eye: its angle is what it was.
class Sway : public Component {
 private:
  void EveryFrame(Seconds) override { TakeBack(); }
  void AfterMoves(Seconds) override;
  void WhenHidden() override;
  void TakeBack();

  Vec last_ = object.Position();  // where it was a frame ago
  float swing_ = 0, speed_ = 0;   // in degrees
  float before_ = 0, shown_ = 0;  // its angle without the swing, and with it
};

#endif
