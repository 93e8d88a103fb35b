/*
 * Animates a point of the figure with rings that grow and fade, and shows its hint numbers. rings_
 * holds the ring sequence in progress, which KillAllAnim() ends before a new effect begins. Once
 * ChangeSprite() has been called, a looping animation replaces the connection rings. A win ends
 * with SHOW_WIN_VIEW.
 */
#include "puzzles/oneline/dot_point.h"

#include "engine/store/enum_names.h"
#include "game/game_config.h"

namespace Dot {

using namespace GameConfig::EVENT;

constexpr Seconds showInterval = 1s;

void DotPoint::BeforeFirstFrame() {
  listening_ = {Listen(GAMEWIN, {this, &DotPoint::SuccessAnim}), Listen(GAMEFAIL, {this, &DotPoint::KillAllAnim}),
                Listen(REPLAY, {this, &DotPoint::KillAllAnim})};
}

void DotPoint::SetColor(Color color) {
  for (Node part : {sprite_, circle1_, circle2_, tipRing_}) part.SetColor(color);
}

void DotPoint::ChangeSprite(E_DotPoint_SpriteType spriteType) {
  isOneLine_ = false;
  if (spriteType != E_DotPoint_SpriteType::Point) sprite_.SetSprite("Dot/" + std::string(NameOf(spriteType)));
}

// ---- Rings

Tween DotPoint::Spread(Node ring, float scale, Seconds growing, Seconds fading) const {
  ring.StopTweens();
  ring.Show();
  ring.ScaleTo(scale, growing).From(1.f);
  // Callers wait for the fade, so it must last at least as long as the growth, or the ring would
  // vanish while growing.
  return ring.FadeTo(0, fading).From(1.f).OnEnd({this, [ring] { ring.Hide(); }});
}

void DotPoint::KillAllAnim() {
  // Comes first, or the sequence could start a ring after the loop has hidden them.
  rings_.Stop();
  for (Node ring : {circle1_, circle2_}) ring.StopTweens(), ring.Hide();
  calmoConnectAnim_.Hide();
}

void DotPoint::ConnectAnim() {
  KillAllAnim();
  if (isOneLine_) {
    rings_ = Arrive();
  } else {
    calmoConnectAnim_.Show();
    calmoConnectAnim_->Play("twinkles", Looping);
  }
}

Sequence DotPoint::Arrive() {
  Spread(circle2_, 1.8, 0.8s, 1s);
  co_await Spread(circle1_, 5.3, 0.6s, 0.8s);
  // circle2_ still has 0.2 s to fade here. Storing the pulse in rings_ lets KillAllAnim() stop it.
  rings_ = Pulse();
}

void DotPoint::StayAnim() {
  if (!isOneLine_) return;
  KillAllAnim();
  rings_ = Pulse();
}

Sequence DotPoint::Pulse() {
  for (;;) co_await Spread(circle1_, 1.8, 0.6s, 0.8s);
}

void DotPoint::SuccessAnim() {
  indexInTurn_.Stop();
  index_.FadeTo(0, 0.3s);  // the finished figure becomes the level's thumbnail, which has no numbers
  KillAllAnim();
  // Each point sends this itself, so receivers can get it several times per win.
  if (!isOneLine_) return Send(SHOW_WIN_VIEW);
  rings_ = Succeed();
}

Sequence DotPoint::Succeed() {
  co_await Spread(circle1_, 6.4, 0.6s, 0.8s);
  Send(SHOW_WIN_VIEW);
}

// ---- Tips

void DotPoint::ShowTip() {
  index_.Show();
  if (!isOneLine_) return;
  KillAllAnim();
  Spread(tipRing_, 3, 0.5s, 0.5s);
}

void DotPoint::AddTipIndex(int tipIndex) {
  tipIndexList_.push_back(tipIndex);
  txtIndex_->SetNumber(tipIndex);
  if (tipIndexList_.size() > 1 && !indexInTurn_.IsRunning()) indexInTurn_ = ShowIndexInTurn();
}

Sequence DotPoint::ShowIndexInTurn() {
  // With tips 2 and 5 this shows 5, 2, 5 and so on, for a second each. A tip added meanwhile joins
  // in the next pass.
  for (;;)
    for (size_t i = tipIndexList_.size(); i-- > 0;) {
      txtIndex_->SetNumber(tipIndexList_[i]);
      co_await showInterval;
    }
}

COMPONENT(DotPoint);

}  // namespace Dot
