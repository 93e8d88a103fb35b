#include "puzzles/oneline/dot_manager.h"

#include "game/game_config.h"
#include "game/level.h"

namespace Dot {

constexpr float disMulti = 2.4f;  // distance at which the stroke snaps to a point, in radii of the point

void DotManager::SetLineColor(Color lineColor, Color hintColor) {
  dotLine_->SetColor(lineColor);
  hintLineDrawer_->SetColors(lineColor, hintColor);
}

void DotManager::InitData(Stroke stroke, Points points) {
  stroke_ = std::move(stroke);
  points_ = std::move(points);
  EnableTouchInput();
}

void DotManager::Clear() {
  EndGuide();
  stroke_ = {};
  points_.clear();
  dotLine_->SetWorldPoints({});
  hintLineDrawer_->Clear();
}

// ---- Touch. The player may lift the finger and go on from anywhere, or tap from point to point.

void DotManager::HandleFingerDown(const Finger& finger) {
  if (IsWin()) return;
  const std::optional<int> touched = PointUnder(finger), now = stroke_.NowPoint();
  if (!touched) {
    if (now) dotLine_->SetWorldPoints({points_[*now].Position(), finger.WorldPoint()});
    return;
  }
  if (now) TryConnect(*touched);
  if (!stroke_.HasConnectedLine()) BeginAt(*touched), begunBy_ = finger.index;
}

void DotManager::HandleFingerUpdate(const Finger& finger) {
  const std::optional<int> now = stroke_.NowPoint();
  if (!now || !finger.isSwiping || IsWin()) return;
  dotLine_->SetWorldPoints({points_[*now].Position(), finger.WorldPoint()});
  if (finger.delta == Vec()) return;
  for (int neighbour : stroke_.Neighbours(*now))
    if (Length(points_[neighbour].Position() - finger.WorldPoint()) <= disMulti * pointRadius_) {
      TryConnect(neighbour);
      return;
    }
}

// Lifting the finger cancels a stroke that has no link yet. If another finger only interrupts the drag, the stroke
// stays.
void DotManager::HandleFingerUp(const Finger& finger) {
  dotLine_->SetWorldPoints({});
  const bool hasLeft = finger.index == begunBy_ && (finger.isLifted || !finger.isSwiping);
  if (!stroke_.HasConnectedLine() && hasLeft) stroke_.Reset();
  if (secondDot_) LetTouch(*secondDot_, false);
}

std::optional<int> DotManager::PointUnder(const Finger& finger) const {
  Node touched = First<DotPoint>(CollidersAt(finger.position));
  // A finger that takes over from a resting one may have moved on. Its stroke begins at the point that it pressed.
  if (!touched && !stroke_.HasConnectedLine()) touched = finger.on;
  for (const auto& [number, point] : points_)
    if (touched == point) return number;
  return std::nullopt;
}

// ---- The stroke

void DotManager::BeginAt(int point) {
  for (const auto& [number, other] : points_)
    if (number != point) other->KillAllAnim();  // stops the pulsing first point of a stroke that was undone
  stroke_.BeginAt(point);
  if (secondDot_) LetTouch(*secondDot_, true);
}

bool DotManager::TryConnect(int otherPoint) {
  const std::optional<int> from = stroke_.NowPoint();
  if (!stroke_.TryConnect(otherPoint)) return false;
  points_[*from]->KillAllAnim();
  points_[otherPoint]->ConnectAnim();
  hintLineDrawer_->Connect(*stroke_.LinkBetween(*from, otherPoint));
  hintLineDrawer_->Show(stroke_.Links());
  dotLine_->SetWorldPoints({});
  EndGuide();
  if (stroke_.IsAtDeadEnd()) Fail();
  else if (IsWin()) Finish();
  PlaySound("connect_point", 1, true);
  return true;
}

void DotManager::Fail() {
  ResetState();
  Send(GameConfig::EVENT::GAMEFAIL);
  PlaySound("wrong");
  hintLineDrawer_->Fail();
}

void DotManager::Finish() {
  ViewController::LockButtons();  // if the player left during the final animation, the win would be lost
  hintLineDrawer_->HideBadges();
  PlaySound("allpoint_complete");
  Send(GameConfig::EVENT::GAMEWIN);
}

void DotManager::Undo() {
  if (!stroke_.HasConnectedLine()) return;
  PlaySound("undo_line", 1, true);
  points_[*stroke_.NowPoint()]->KillAllAnim();
  points_[*stroke_.Undo()]->StayAnim();
  dotLine_->SetWorldPoints({});
  hintLineDrawer_->Show(stroke_.Links());
}

void DotManager::ResetState() {
  stroke_.Reset();
  dotLine_->SetWorldPoints({});
  hintLineDrawer_->Show(stroke_.Links());
}

// ---- The tutorial

void DotManager::SetGuideInfo(int firstDot, int secondDot) {
  if (!points_.contains(firstDot) || !points_.contains(secondDot)) return;
  secondDot_ = secondDot;
  for (const auto& [number, point] : points_) LetTouch(number, number == firstDot);
  guide_.Show();
  guide_.MoveTo(points_[secondDot].Position(), 1s).From(points_[firstDot].Position()).Repeat(Looping);
}

void DotManager::EndGuide() {
  if (!std::exchange(secondDot_, std::nullopt)) return;
  for (const auto& [number, point] : points_) LetTouch(number, true);
  guide_.StopTweens();
  guide_.Hide();
}

COMPONENT(DotManager);

}  // namespace Dot
