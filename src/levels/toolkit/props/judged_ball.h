// A ball whose throw is judged once nothing has fallen for a while: that of the dominoes, and that of the bowling lane.
#ifndef LEVELS_TOOLKIT_PROPS_JUDGED_BALL_H
#define LEVELS_TOOLKIT_PROPS_JUDGED_BALL_H

#include "engine/space.h"
#include "game/level.h"

class JudgedBall : public Component {
 public:
  void RefreshCheckTimer() { checkTimer_ = checkInterval_; }  // something has fallen
  Sequence Cor_WaitForIntervalTime(Callback<> onWaitOver);    // between a miss and the next try

 protected:
  std::optional<Hit> FirstHit(Vec forward) const;  // of what it may be aimed at
  static Vec Mirrored(Vec way, const Hit&);
  void DrawWay(Vec forward) const;  // in the debug view: up to that hit, its normal, and the way on

  static constexpr Seconds laterCheckInterval = 2s;  // what the second throw begins with, and all after it

  const Seconds checkInterval_ = FromScene("checkInterval", 0.5s);
  Seconds checkTimer_ = checkInterval_;
};

#endif
