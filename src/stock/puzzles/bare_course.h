// For authors of obstacle groups: scrolls through the groups in "Groups" without a balloon. Starts by itself.
#ifndef STOCK_PUZZLES_BARE_COURSE_H
#define STOCK_PUZZLES_BARE_COURSE_H

#include "puzzles/rise_up/course.h"
#include "puzzles/rise_up/shield.h"

namespace RiseUp {

class defendBallon : public Component {
 public:
  void GameFailed() { course_.GameFailed(1); }

 private:
  void BeforeFirstFrame() override;
  Sequence Scroll();

  Node groups_ = Child("Groups"), circle_ = Child(shieldName);
  Seconds delayStart_ = FromScene("delayStart", 2s);
  Course course_;
};

Sequence StopGame(BlockColliderScript& piece);  // calls the piece's FinishGame after 2.5 seconds

}  // namespace RiseUp
#endif
