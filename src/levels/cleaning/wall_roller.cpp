/*
 * Turns the roller's up and down moves into scrolling of its drum, and runs the painting from
 * entry to hidden dirt.
 */
#include "levels/cleaning/wall_roller.h"

WallRoller::WallRoller() {
  rest = {2.14, -3.96};
  moveUpCallback = moveDownCallback = {this, &WallRoller::Scroll};
  touchUpCallback = [] { SoundMgr::StopSoundPlayer(); };
}

Sequence WallRoller::RollOver(Ref<RubbedLayer> dirt) {
  co_await ComeIn();
  co_await dirt->RubbedOff(0.01, {.with = this, .sound = "tear_brush"});
  SoundMgr::StopSoundPlayer();
  After(0.3s, [dirt] { dirt.Hide(); });  // the last specks have faded by then
}

void WallRoller::Scroll(float pixels) {
  float y = drum_.LocalPosition().y + pixels / 100;
  // At 1.3, 20 more pixels give 1.5, which wraps to 0.15 with the default height.
  drum_.SetLocalPosition({.y = std::abs(y) > resetPosY_ ? std::fmod(std::abs(y), resetPosY_) : y});
}
COMPONENT(WallRoller);
