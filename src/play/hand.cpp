/*
 * Turns gestures into one finger position per frame. Put keeps the centre on the screen, records
 * it in the trail and moves the fingers; Step also lets the game run a frame, and the longer
 * movements are series of Steps. A gesture begins with Press or PressTwo and ends with a lift. A
 * zero apart_ means a single finger.
 */
#include "play/hand.h"

#include <cmath>

#include "engine/camera.h"
#include "engine/touch/fingers.h"

namespace play {

namespace {

constexpr float framesPerSecond = 60, mostInFrame = 150;
constexpr float longestRoll = 20;

float Gently(float fraction) { return fraction * fraction * (3 - 2 * fraction); }

Vec OnScreen(Vec point) {
  Rect screen = Screen();
  return {std::clamp(point.x, 2.f, screen.width - 2), std::clamp(point.y, 2.f, screen.height - 2)};
}

}  // namespace

float Pixels(float onPhone) { return onPhone * Screen().height / 2436; }

void Hand::Wait(Seconds time) {
  // Lasts at least one frame, even for no time. At pace 0.5, one second takes 120 frames.
  for (int frames = std::max(1, int(time.count() / pace_ * framesPerSecond + 0.5f)); frames > 0; frames--) nextFrame_();
}

void Hand::Press(Vec point) { PressTwo(point, {}); }

void Hand::PressTwo(Vec middle, Vec apart) {
  constexpr int timeout = 600;  // frames to wait at most until the level is uncovered
  for (int frames = 0; isCovered_ && isCovered_() && frames < timeout; frames++) nextFrame_();
  // Set before the frame runs, as nextFrame_ may ask IsDown.
  point_ = OnScreen(middle), apart_ = apart, isDown_ = true;
  trail_ = {point_};
  PressFinger(0, point_ + apart_);
  if (apart_ != Vec()) PressFinger(1, point_ - apart_);
  nextFrame_();
}

void Hand::Put(Vec point, Vec apart) {
  point_ = OnScreen(point), apart_ = apart;
  trail_.push_back(point_);
  MoveFinger(0, point_ + apart_);
  if (apart_ != Vec()) MoveFinger(1, point_ - apart_);
}

void Hand::Step(Vec point, Vec apart) {
  Put(point, apart);
  nextFrame_();
}

void Hand::MoveTo(Vec point, float speed) {
  Vec from = point_, way = point - from;
  // At pace 1, 900 phone pixels at speed 1800 take 30 frames.
  int frames = std::max(8, int(Length(way) / Pixels(speed) / pace_ * framesPerSecond));
  for (int i = 1; i <= frames; i++) Step(from + way * Gently(float(i) / frames), apart_);
}

void Hand::MoveApart(Vec apart) {
  Vec from = apart_;
  for (int i = 1; i <= 30; i++) Step(point_, from + (apart - from) * Gently(i / 30.f));
}

void Hand::Nudge(Vec way) {
  // The lower bound of 1 avoids dividing by zero if there is no way to go.
  Step(point_ + way * std::min(1.f, Pixels(mostInFrame) / std::max(Length(way), 1.f)), apart_);
}

void Hand::Flick(Vec way) {
  // Put instead of Step: no frame passes between the movement and the lift.
  Put(point_ + way, apart_);
  Lift();
}

void Hand::Fling(Vec way, Seconds time) {
  Vec from = point_;
  // Doesn't depend on pace_, because the speed decides how the throw ends.
  int frames = std::max(1, int(time.count() * framesPerSecond + 0.5f));
  // Squaring makes the last step the longest: with 10 frames, it covers 19% of the way.
  for (int i = 1; i <= frames; i++) Step(from + way * float(i * i) / float(frames * frames), apart_);
  Lift();
}

void Hand::Lift() {
  isDown_ = false;
  LiftFinger(0);
  if (apart_ != Vec()) LiftFinger(1);
  nextFrame_();
}

// In each tap, the finger rolls in another direction and by another distance.
void Hand::Tap(Vec point) {
  constexpr int frames = 6;
  // The length runs through 4, 8, 12, 16 and 0 pixels, so every fifth tap stays in place.
  const float angle = 2.4f * float(++taps_), length = longestRoll * float(taps_ % 5) / 5;
  Press(point);
  for (int i = 1; i <= frames; i++)
    Step(point + Vec(std::cos(angle), std::sin(angle)) * (length * float(i) / frames), {});
  Lift();
}

}  // namespace play
