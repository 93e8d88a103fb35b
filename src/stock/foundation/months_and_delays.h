// Small helpers: off-screen test, delayed callbacks, month names.
#ifndef STOCK_FOUNDATION_MONTHS_AND_DELAYS_H
#define STOCK_FOUNDATION_MONTHS_AND_DELAYS_H

#include "foundation/other_helper.h"

namespace QZCommon::OtherHelper {

bool ChenkOutToolPos(Vec position);         // whether the position, in pixels, is off the screen
void SetDelay(Callback<> callback);         // calls back at the end of the next frame
std::string MonthStringWithInt(int month);  // "Jan" to "Dec"; "" for other numbers

}  // namespace QZCommon::OtherHelper

#endif
