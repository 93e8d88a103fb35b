// Base class of balls whose throw is judged once nothing has fallen for a while, for dominoes and bowling.
#ifndef LEVELS_TOOLKIT_PROPS_JUDGED_BALL_H
#define LEVELS_TOOLKIT_PROPS_JUDGED_BALL_H

#include "engine/space.h"
#include "game/level.h"

class JudgedBall : public Component {
 public:
  void RefreshCheckTimer() { checkTimer_ = checkInterval_; }  // call this when something falls
  Sequence Cor_WaitForIntervalTime(Callback<> onWaitOver);    // the pause between a miss and the next try

 protected:
  std::optional<Hit> FirstHit(Vec forward) const;  // the first collider in this direction at which the player may aim
  static Vec Mirrored(Vec way, const Hit&);
  void DrawWay(Vec forward) const;  // debug view: the path to the first hit, its normal, and the reflected path

  static constexpr Seconds laterCheckInterval = 2s;  // start value of checkTimer_ after each reset

  const Seconds checkInterval_ = FromScene("checkInterval", 0.5s);
  Seconds checkTimer_ = checkInterval_;
};

#endif
