/*
 * Moves the water between empty and full as the faucet and the plug are used. Both go through
 * SetWater(), which records the new state, starts the gradual change and tells the listener. The
 * plug is locked until the faucet has run once.
 */
#include "levels/cleaning/KitchenWholeCleaning/kitchen_sink.h"

#include <cmath>

constexpr float nearHole = 0.45;
constexpr Seconds runningTime = 2.84s, fillingTime = 2.5s;

KitchenSink::KitchenSink() {
  plug->SetEnabled(false);
  SetWaterLevel(0);
}

// ---- The faucet

void KitchenSink::TurnFaucet() {
  if (isFaucetOpen_) CloseShuiLongTou();
  else Run(OpenShuiLongTou());
}

Sequence KitchenSink::OpenShuiLongTou() {
  faucet->SetEnabled(false);
  isFaucetOpen_ = true;
  stream_.Show();
  splashing_ = PlaySound("kitchen_water", Looping);
  if (!isPlugOut_) SetWater(true);
  // Longer than fillingTime, so the sink is full before the stream stops and Filled() is answered.
  co_await runningTime;
  StopTheStream();
  plug->SetEnabled(true);
  filled_.Give(true);
}

void KitchenSink::CloseShuiLongTou() {
  StopTheStream();
  if (isPlugOut_) SetWater(false);
  else rising_.Stop();
}

void KitchenSink::StopTheStream() {
  isFaucetOpen_ = false;
  stream_.Hide();
  splashing_.Stop();
  SoundMgr::StopSound();
}

// ---- The plug

void KitchenSink::MoveAwaySaiZi() {
  isPlugOut_ = true;
  if (!hasWater_) return;
  PlaySound("kitchen_releasewater");
  SetWater(false);
  drained_.Give(true);
}

Sequence KitchenSink::DropThePlug() {
  if (Length(plug.Position() - hole_) >= nearHole) {
    PlaySound("kitchen_click");
    co_return;
  }
  // Keeps the player from grabbing the plug while it slides into the hole.
  plug->SetEnabled(false);
  co_await plug.MoveTo(hole_, 0.3s);
  isPlugOut_ = false;
  if (isFaucetOpen_) SetWater(true);
  plug.SetOrder(0);
  plug->SetEnabled(true);
}

// ---- The water

void KitchenSink::SetWater(bool hasWater) {
  hasWater_ = hasWater;
  const float goal = hasWater ? 1 : 0;
  rising_.Stop();
  // The time shrinks with the distance, which keeps the speed constant: from 0.4 to 1 takes 2.5 *
  // 0.6 = 1.5 s.
  rising_ = Change(this, waterLevel_, goal, fillingTime * std::abs(goal - waterLevel_),
                   [this](float level) { SetWaterLevel(level); });
  onWater();
}

void KitchenSink::SetWaterLevel(float level) {
  waterLevel_ = level;
  water_.Show(level > 0);
  // At level 0.5 the water has alpha 0.75 and lies 0.2 below the brim; it is opaque from two
  // thirds up.
  water_.SetAlpha(std::min(1.5f * level, 1.f));
  water_.SetPosition({.y = brim_.y - 0.4f * (1 - level)});
}
