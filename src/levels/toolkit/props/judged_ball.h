// A ball whose throw is judged once nothing has fallen for a while: that of the dominoes, and that of the bowling lane.
#ifndef LEVELS_TOOLKIT_PROPS_JUDGED_BALL_H
#define LEVELS_TOOLKIT_PROPS_JUDGED_BALL_H

#include "game/level.h"

class JudgedBall : public Component {
 public:
  void RefreshCheckTimer() { checkTimer_ = checkInterval_; }  // something has fallen

  // The pause between a miss and the next try
  Sequence Cor_WaitForIntervalTime(Callback<> onWaitOver) {
    co_await 0.5s;
    onWaitOver();
  }

 protected:
  static constexpr Seconds laterCheckInterval = 2s;  // what the second throw begins with, and all after it

  const Seconds checkInterval_ = FromScene("checkInterval", 0.5s);
  Seconds checkTimer_ = checkInterval_;
};

#endif
