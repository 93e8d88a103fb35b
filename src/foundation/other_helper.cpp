#include "foundation/other_helper.h"

namespace QZCommon {

// An area without any height, as a high banner may leave, is its lower edge.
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

bool OtherHelper::ChenkOutToolPos(Vec position) {
  return position.x < 0 || position.y < 0 || position.x > Screen().width || position.y > Screen().height;
}

void OtherHelper::SetDelay(Callback<> callback) { Run(Instance()->WaitTwoFrames(std::move(callback))); }

Sequence OtherHelper::WaitTwoFrames(Callback<> callback) {
  co_await AtEndOfFrame;
  co_await AtEndOfFrame;
  callback();
}

std::string OtherHelper::MonthStringWithInt(int month) {
  constexpr const char* names[] = {"Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
  return month >= 1 && month <= 12 ? names[month - 1] : "";
}

}  // namespace QZCommon
