// Keeps dragged objects on the screen.
#ifndef FOUNDATION_OTHER_HELPER_H
#define FOUNDATION_OTHER_HELPER_H

#include "engine/engine.h"

namespace QZCommon::OtherHelper {

// Height of the upper buttons in pixels. ScreenInUI reduces it on screens that are less than 1920 pixels high.
constexpr float TOP_UI_BOTTOM_HEIGHT = 257;

// Returns the nearest point inside the area, in pixels. z is unchanged.
Vec CheckoutToolPos(Vec position, Rect area = Screen());
Rect ScreenInUI(float bannerHeight);  // the area between the banner and the upper buttons
inline Vec CheckoutScreenPosInUI(Vec position, float bannerHeight) {
  return CheckoutToolPos(position, ScreenInUI(bannerHeight));
}

}  // namespace QZCommon::OtherHelper

#endif
