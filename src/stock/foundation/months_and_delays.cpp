#include "stock/foundation/months_and_delays.h"

#include "foundation/singleton.h"

namespace QZCommon::OtherHelper {

namespace {

struct Delay : Singleton<Delay> {
  Sequence WaitTwoFrames(Callback<> callback) {
    co_await AtEndOfFrame;
    co_await AtEndOfFrame;
    callback();
  }
};

}  // namespace

bool ChenkOutToolPos(Vec position) {
  return position.x < 0 || position.y < 0 || position.x > Screen().width || position.y > Screen().height;
}

void SetDelay(Callback<> callback) { Run(Delay::Instance()->WaitTwoFrames(std::move(callback))); }

std::string MonthStringWithInt(int month) {
  constexpr const char* names[] = {"Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
  return month >= 1 && month <= 12 ? names[month - 1] : "";
}

}  // namespace QZCommon::OtherHelper
