// What runs the way it points when it is tapped, until something is in its way: a block, or a sheep.
#ifndef PUZZLES_TAP_AWAY_RUNNER_H
#define PUZZLES_TAP_AWAY_RUNNER_H

#include "data/tap_away/board.h"
#include "game/level.h"

namespace TapAway {

// Seen from the thing that holds the pieces, whose unit is a cell. Rows overlap a little.
inline Vec PlaceOf(Cell cell) { return {cell.x, -float(cell.y) * (1 - 0.02f / 2.36f)}; }
inline Vec WayOf(E_TapeDirection direction) { return PlaceOf(Cell().Next(direction)); }

// It gathers speed, more and more.
struct Flight {
  float gain, speed = 5, t = 0;
  float Step(Seconds);  // how far it comes
};

// It takes one cell after the other, so wherever it is stopped, and by whatever, it stands in one of its own.
class Runner : public Component {
 public:
  virtual void StandOn(Board&, Cell);
  E_TapeDirection GetDirection() const { return piece_.direction; }
  Cell Home() const { return piece_.home; }
  Cell Where() const { return cell_; }

  bool CanMove() const { return canMove_; }  // it is on its way
  bool IsHeadingFor(Cell) const;             // it flies towards that cell, or is flying through it
  bool MustWait() const;                     // what is in its way is on its way, too, and may be gone in a moment
  bool CheckCanMove();                       // if the next cell is taken, it bumps
  void TryMove();
  void Vanish();

  Callback<Piece> onBump;                  // against that
  Callback<std::optional<Piece>> onLeave;  // down that slide, or out of sight. Then it vanishes

 protected:
  explicit Runner(float gain) : flight_{gain} {}
  virtual void Bump() = 0;
  void EveryPhysicsStep(Seconds) override;
  Cell cell_;

 private:
  void TakeNextCell();
  Ref<Runner> Ahead() const;  // in the next cell
  bool IsNextCellCrossed(size_t mostRunners) const;
  bool IsInSight() const;

  Board* board_ = nullptr;
  Piece piece_;
  Flight flight_;
  Seconds setOutAt_{};
  bool canMove_ = false;
  float wayLeft_ = 0;           // to the middle of its cell
  std::optional<Piece> slide_;  // it is going down there, and has no cell any more
};

}  // namespace TapAway
#endif
