// What runs the way it points when it is tapped, until something is in its way: a block, or a sheep.
#ifndef PUZZLES_TAP_AWAY_RUNNER_H
#define PUZZLES_TAP_AWAY_RUNNER_H

#include "game/level.h"
#include "levels/toolkit/guide/guides.h"
#include "puzzles/tap_away/board.h"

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

  bool CanMove() const { return canMove_; }  // it is on its way
  virtual bool IsAtRest() const { return !canMove_; }
  Cell Where() const { return cell_; }

  // What runs ahead of it the same way is in nobody's way, once it has made room. Those that are `next` are about to.
  enum class Way { Free, Busy, Blocked };
  Way WayAhead(const std::vector<Ref<Runner>>& next = {}) const;

  bool CheckCanMove();  // if the next cell is taken, it bumps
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
  bool IsInSight() const;

  Board* board_ = nullptr;
  Piece piece_;
  Flight flight_;
  bool canMove_ = false;
  float wayLeft_ = 0;           // to the middle of its cell
  std::optional<Piece> slide_;  // it is going down there, and has no cell any more
};

// Beside the runners of a board. A stroke takes all along that point the same way as its first, as soon as their way
// isn't busy any more. It touches no other.
class Strokes : public Component {
 public:
  void Begin(const Finger&, Ref<Runner> first);  // who was touched, if anybody
  bool BringRow(Ref<Runner>);  // all right before and behind it that point the same way, if they can go
  void Take(const Callback<Ref<Runner>>& send);  // in every frame
  bool DoFollow() const { return !taken_.empty(); }
  void Forget() { taken_.clear(); }

  // To whoever only taps, a hand shows it, once.
  void Teach() { teaching_ = ShowHow(); }

 private:
  void SweepOver(Vec from, Vec to);
  Sequence ShowHow();
  using Row = std::vector<Ref<Runner>>;
  std::map<Cell, Ref<Runner>> Resting() const;
  static Row RowOf(const std::map<Cell, Ref<Runner>>&, Ref<Runner> first, E_TapeDirection along);
  Row Longest() const;

  static constexpr int nobody = -1;
  int finger_ = nobody;  // whose stroke began on a runner
  E_TapeDirection way_ = E_TapeDirection::Up;
  Row taken_;
  int taps_ = 0;
  bool isKnown_ = false;
  Sequence teaching_;
};

// The same. To find the last few is no puzzle any more: each follows once its way is free.
class LastOnes : public Component {
 public:
  bool AreFew(int ofAll = 0) const;  // more are few on a large board
  void Follow(Callback<Ref<Runner>> send);
  bool DoFollow() const { return following_.IsRunning(); }
  void Stay() { following_.Stop(); }

 private:
  Sequence FollowInTurn(Callback<Ref<Runner>> send);
  Sequence following_;
};

}  // namespace TapAway
#endif
