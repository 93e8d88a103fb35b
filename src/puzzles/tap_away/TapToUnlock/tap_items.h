// The pieces of the tap-away puzzle, with their animations and sounds.
#ifndef PUZZLES_TAP_AWAY_TAP_TO_UNLOCK_TAP_ITEMS_H
#define PUZZLES_TAP_AWAY_TAP_TO_UNLOCK_TAP_ITEMS_H

#include "puzzles/tap_away/runner.h"

namespace TapAway {

Color ColorOf(E_TapeDirection);

// A block with an arrow, which flies off in that direction.
class TapItem : public Runner {
 public:
  TapItem() : Runner(15) {}
  void StandOn(Board&, Cell) override;
  bool Press();  // sends the block off; returns false if the next cell is taken, so that the block bumps
  void ShowRedTip();

  void CarryTo(Cell);  // animates the block to its new cell; the board is already updated
  bool IsCarried() const { return carrying_.IsRunning(); }

 private:
  void Bump() override;
  Sequence Wobble();
  Sequence Dip();
  Sequence Carry(Cell from);

  Ref<Particles> trail_ = Child("Trail");
  Node face_ = Child("Face"), red_ = Child("Red");
  Sequence carrying_;
};

// A block that turns its neighbours around itself.
class RotateItem : public Component {
 public:
  void StandOn(const Board&, Cell);
  Cell Where() const { return cell_; }
  void CheckBlock();  // shows a link to each arrow block beside it
  void Execute() { turning_ = Turn(); }
  bool IsTurning() const { return turning_.IsRunning(); }
  void ShowRedTip();

 private:
  Sequence Turn();
  void SetLineUpAndDown(bool isUpAndDown, Node link, bool animate);

  Ref<Puppet> hub_ = Child("Hub");
  Node links_ = Child("Links"), red_ = Child("Red");
  const Board* board_ = nullptr;
  Cell cell_;
  Sequence turning_;
};

// A hole that swallows blocks.
class Slide : public Component {
 public:
  void Swallow(E_TapeDirection);

 private:
  Ref<Particles> pSystem_ = Child("Pop"), burst_ = Child("Burst");
};

}  // namespace TapAway
#endif
