#include "foundation/other_helper.h"

namespace QZCommon {

// Doesn't use std::clamp, because a high banner may leave an area with a negative height.
Vec OtherHelper::CheckoutToolPos(Vec position, Rect area) {
  position.x = std::max(area.x, std::min(position.x, area.x + area.width));
  position.y = std::max(area.y, std::min(position.y, area.y + area.height));
  return position;
}

Rect OtherHelper::ScreenInUI(float bannerHeight) {
  constexpr float low = 1920;
  const float buttons = TOP_UI_BOTTOM_HEIGHT * std::min(Screen().height / low, 1.f);
  return {0, bannerHeight, Screen().width, Screen().height - buttons - bannerHeight};
}

}  // namespace QZCommon
