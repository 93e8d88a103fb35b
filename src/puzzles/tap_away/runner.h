// A piece, such as a block or a sheep, that runs off in its direction when it is tapped, until another piece is in its
// way.
#ifndef PUZZLES_TAP_AWAY_RUNNER_H
#define PUZZLES_TAP_AWAY_RUNNER_H

#include "data/tap_away/board.h"
#include "game/level.h"

namespace TapAway {

// The centre of a cell, relative to the parent of the pieces, where a cell is one unit wide. Rows overlap a little.
inline Vec PlaceOf(Cell cell) { return {cell.x, -float(cell.y) * (1 - 0.02f / 2.36f)}; }
inline Vec WayOf(E_TapeDirection direction) { return PlaceOf(Cell().Next(direction)); }

// The speed of a runner, which grows faster and faster.
struct Flight {
  float gain, speed = 5, t = 0;
  float Step(Seconds);  // returns the distance covered
};

// A runner occupies at most one cell of the board at a time, even while it moves from cell to cell.
class Runner : public Component {
 public:
  virtual void StandOn(Board&, Cell);
  E_TapeDirection GetDirection() const { return piece_.direction; }
  Cell Home() const { return piece_.home; }
  Cell Where() const { return cell_; }

  bool CanMove() const { return canMove_; }  // the runner is moving
  bool IsHeadingFor(Cell) const;             // whether the runner is moving towards this cell or through it
  bool MustWait() const;                     // the piece in the next cell is moving, and may soon be gone
  bool CheckCanMove();                       // if the next cell is taken, bumps and returns false
  void TryMove();
  void Vanish();

  Callback<Piece> onBump;  // called with the piece in the way
  // Called before the runner vanishes, with the slide it went down, or empty if it left the screen.
  Callback<std::optional<Piece>> onLeave;

 protected:
  explicit Runner(float gain) : flight_{gain} {}
  virtual void Bump() = 0;
  void EveryPhysicsStep(Seconds) override;
  Cell cell_;

 private:
  void TakeNextCell();
  Ref<Runner> Ahead() const;  // the runner in the next cell, if any
  bool WillNextCellClear(size_t mostRunners) const;
  bool IsInSight() const;

  Board* board_ = nullptr;
  Piece piece_;
  Flight flight_;
  Seconds setOutAt_{};
  bool canMove_ = false;
  float distanceLeft_ = 0;      // distance to the centre of `cell_`, in cells
  std::optional<Piece> slide_;  // the slide that the runner is going down; it then occupies no cell
};

}  // namespace TapAway
#endif
