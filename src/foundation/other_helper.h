// Keeps what the player drags on the screen.
#ifndef FOUNDATION_OTHER_HELPER_H
#define FOUNDATION_OTHER_HELPER_H

#include "engine/engine.h"

namespace QZCommon::OtherHelper {

constexpr float TOP_UI_BOTTOM_HEIGHT = 257;  // what the upper buttons take, in pixels; less on a low screen

// The nearest point within the area, in pixels; its depth stays.
Vec CheckoutToolPos(Vec position, Rect area = Screen());
Rect ScreenInUI(float bannerHeight);  // between the banner and the upper buttons
inline Vec CheckoutScreenPosInUI(Vec position, float bannerHeight) {
  return CheckoutToolPos(position, ScreenInUI(bannerHeight));
}

}  // namespace QZCommon::OtherHelper

#endif
