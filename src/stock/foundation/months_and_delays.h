// What has left the screen, what waits for the end of a frame, and the short names of months.
#ifndef STOCK_FOUNDATION_MONTHS_AND_DELAYS_H
#define STOCK_FOUNDATION_MONTHS_AND_DELAYS_H

#include "foundation/other_helper.h"

namespace QZCommon::OtherHelper {

bool ChenkOutToolPos(Vec position);         // it lies outside the screen, in pixels
void SetDelay(Callback<> callback);         // called at the end of the next frame
std::string MonthStringWithInt(int month);  // "Jan" to "Dec"; "" for any other number

}  // namespace QZCommon::OtherHelper

#endif
