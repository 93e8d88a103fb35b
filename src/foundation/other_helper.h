// Keeps what the player drags on the screen, and a few more small helpers.
#ifndef FOUNDATION_OTHER_HELPER_H
#define FOUNDATION_OTHER_HELPER_H

#include "foundation/singleton.h"

namespace QZCommon {

class OtherHelper : public Singleton<OtherHelper> {
 public:
  static constexpr float TOP_UI_BOTTOM_HEIGHT = 257;  // what the upper buttons take, in pixels; less on a low screen

  // The nearest point within the area, in pixels; its depth stays.
  static Vec CheckoutToolPos(Vec position, Rect area = Screen());
  static Vec CheckoutScreenPosInUI(Vec position, float bannerHeight) {
    return CheckoutToolPos(position, ScreenInUI(bannerHeight));
  }
  static Rect ScreenInUI(float bannerHeight);  // between the banner and the upper buttons
  static bool ChenkOutToolPos(Vec position);   // it lies outside the screen

  static void SetDelay(Callback<> callback);         // called at the end of the next frame
  static std::string MonthStringWithInt(int month);  // "Jan" to "Dec"; "" for any other number

 private:
  Sequence WaitTwoFrames(Callback<> callback);
};

}  // namespace QZCommon

#endif
