#include "puzzles/tap_away/TapToUnlock/tap_items.h"

#include "engine/random.h"
#include "engine/store/enum_names.h"

namespace TapAway {

namespace {

constexpr Seconds windUp = 0.3s, quarterTurn = 0.5s, settling = 0.1s;

void Flash(Node red) {
  red.StopTweens();
  red.FadeTo(1, 0.15s).From(0.f).ThereAndBack(4);
  red.Show();
}

}  // namespace

Color ColorOf(E_TapeDirection direction) {
  constexpr const char* colors[] = {"#F39AD0", "#58AEF0", "#FFC844", "#F4675A"};
  return colors[int(direction)];
}

// ---- Arrows

void TapItem::StandOn(Board& board, Cell cell) {
  Runner::StandOn(board, cell);
  face_.SetSprite("TapToUnlock/" + std::string(NameOf(GetDirection())));
  trail_->SetColor(ColorOf(GetDirection()));
}

bool TapItem::Press() {
  const bool isFree = CheckCanMove();
  if (isFree) trail_->Play();
  else Run(Wobble());
  Run(Dip());
  TryMove();  // The block starts even if the next cell is taken, because that cell may soon be free.
  return isFree;
}

Sequence TapItem::Wobble() {
  co_await object.LocalRotateTo({.z = Random::Int(0, 2) ? 3.f : -3.f}, 0.2s).From({.z = 0});
  object.LocalRotateTo({.z = 0}, 0.1s);
}

Sequence TapItem::Dip() {
  co_await object.ScaleTo(0.9f, 0.2s).From(1.f);
  object.ScaleTo(1, 0.1s);
}

void TapItem::Bump() { trail_->Stop(); }

void TapItem::ShowRedTip() {
  PlaySound("error");
  Flash(red_);
}

void TapItem::CarryTo(Cell cell) { carrying_ = Carry(std::exchange(cell_, cell)); }

// Moves the block in an arc around the turning block. The arc begins along the row or column that the block leaves.
Sequence TapItem::Carry(Cell from) {
  const Vec start = PlaceOf(from), way = PlaceOf(cell_) - start;
  const bool wasAboveOrBelow = way.x * way.y < 0;
  const Vec middle = start + (wasAboveOrBelow ? Vec(way.x * 0.8f, way.y * 0.2f) : Vec(way.x * 0.2f, way.y * 0.8f));
  co_await windUp;
  object.SetOrder(object.Order() + 1);
  co_await object.LocalMoveTo(start + way, quarterTurn).CurvedThrough({middle});
  object.SetOrder(object.Order() - 1);
  co_await (2 * settling);
}
COMPONENT(TapItem);

// ---- Turning blocks

void RotateItem::StandOn(const Board& board, Cell cell) {
  board_ = &board;
  cell_ = cell;
  CheckBlock();
}

void RotateItem::CheckBlock() {
  links_.SetLocalAngles({.z = 0});
  for (int side = 0; side < 4; side++) {
    SetLineUpAndDown(side % 2 == 0, links_.Child(side), false);
    links_.Child(side).Show(board_->Has(cell_.Next(clockwise[side]), Piece::Arrow));
  }
}

Sequence RotateItem::Turn() {
  hub_->Play("rotateup");
  co_await windUp;
  PlaySound("rotate_block");
  links_.LocalRotateTo({.z = -90}, quarterTurn);
  for (int side = 0; side < 4; side++) SetLineUpAndDown(side % 2 == 1, links_.Child(side), true);
  co_await (quarterTurn + settling);
  CheckBlock();
  co_await settling;
}

// The board is seen from above and slightly from the front, so vertical links look shorter than horizontal ones.
void RotateItem::SetLineUpAndDown(bool isUpAndDown, Node link, bool animate) {
  const Axes length{.y = isUpAndDown ? 0.91f : 1};
  if (animate) link.ScaleTo(length, quarterTurn);
  else link.SetScale(length);
}

void RotateItem::ShowRedTip() { Flash(red_); }
COMPONENT(RotateItem);

// ---- Slides

void Slide::Swallow(E_TapeDirection direction) {
  burst_->SetColor(ColorOf(direction));
  burst_->Play();
  pSystem_->Play();
  PlaySound("pop_block");
}
COMPONENT(Slide);

}  // namespace TapAway
