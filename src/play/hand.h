// A simulated player's fingers. They move as fast as people do, while the game's frames go on.
#ifndef PLAY_HAND_H
#define PLAY_HAND_H

#include <functional>

#include "engine/values.h"

namespace play {

using namespace engine;

// Converts pixels of a phone that is 2436 pixels high to pixels of this screen. The level is scaled to the height of
// the screen, and strokes must be scaled with it.
float Pixels(float onPhone);

class Hand {
 public:
  explicit Hand(std::function<void()> nextFrame) : nextFrame_(std::move(nextFrame)) {}

  // Delays touches while a screen covers the level.
  void HoldBackWhile(std::function<bool()> isCovered) { isCovered_ = std::move(isCovered); }
  void SetPace(float pace) { pace_ = pace; }  // 0.5: half as fast, for watching
  void Wait(Seconds);
  void Press(Vec point);  // all points are in pixels of the logical screen
  void PressTwo(Vec middle, Vec apart);
  void MoveTo(Vec point, float speed = 1800);  // speed in phone pixels per second; starts and ends slowly
  void MoveApart(Vec apart);                   // moves both fingers, while their centre stays
  void Nudge(Vec way);                         // moves within one frame, by 150 phone pixels at most
  void Flick(Vec way);                         // moves and lifts the finger within one frame
  void Fling(Vec way, Seconds);                // accelerates, and lifts the finger at full speed
  void Lift();
  void Tap(Vec point);  // the finger rolls a little, as people's do

  // ---- For drawing the hand
  bool IsDown() const { return isDown_; }
  Vec Point() const { return point_; }
  Vec Apart() const { return apart_; }  // offset from the centre to the first of two fingers; zero for one finger
  const std::vector<Vec>& Trail() const { return trail_; }  // the finger's path since it last went down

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
