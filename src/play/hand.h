// A player's fingers. They move as fast as people do, and meanwhile the game goes on.
#ifndef PLAY_HAND_H
#define PLAY_HAND_H

#include <functional>

#include "engine/values.h"

namespace play {

using namespace engine;

// Things are as large as the screen is high. So strokes are told in pixels of a phone that has 2436 of them one above
// the other: as many are meant on this screen.
float Pixels(float onPhone);

class Hand {
 public:
  explicit Hand(std::function<void()> nextFrame) : nextFrame_(std::move(nextFrame)) {}

  void HoldBackWhile(std::function<bool()> isCovered) { isCovered_ = std::move(isCovered); }  // nobody taps unseeing
  void SetPace(float pace) { pace_ = pace; }  // 0.5: half as fast, to be watched
  void Wait(Seconds);
  void Press(Vec point);  // all points are pixels of the logical screen
  void PressTwo(Vec middle, Vec apart);
  void MoveTo(Vec point, float speed = 1800);  // the phone's pixels a second; gently
  void MoveApart(Vec apart);                   // both, about the middle between them
  void Nudge(Vec way);                         // within one frame
  void Flick(Vec way);                         // moves and is lifted within one frame
  void Fling(Vec way, Seconds);                // gathers speed, and is lifted at its fastest
  void Lift();
  void Tap(Vec point);  // as people do: meanwhile the finger rolls a little

  // For whoever draws it
  bool IsDown() const { return isDown_; }
  Vec Point() const { return point_; }
  Vec Apart() const { return apart_; }                      // from the middle to each of two; none for one
  const std::vector<Vec>& Trail() const { return trail_; }  // since it went down last

 private:
  void Put(Vec point, Vec apart);
  void Step(Vec point, Vec apart);

  std::function<void()> nextFrame_;
  std::function<bool()> isCovered_;
  float pace_ = 1;
  Vec point_, apart_;
  bool isDown_ = false;
  int taps_ = 0;
  std::vector<Vec> trail_;
};

}  // namespace play
#endif
