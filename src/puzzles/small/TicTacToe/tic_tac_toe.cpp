// Tic-tac-toe against a baker who chooses his cells at random. The player begins, and a draw is a loss.
#include <array>

#include "data/translations.h"
#include "engine/random.h"
#include "engine/ui.h"
#include "game/level.h"
#include "levels/toolkit/guide/mistake_hint.h"

namespace TicTacToe {
namespace {

// Runs a game on nine cells in which a move is split between touching and lifting the finger.
// HandleFingerDown takes a free cell for the player and blocks further moves; HandleFingerUp then
// starts Reply, which judges the board, lets the bot move after a pause, and judges again. If the
// game is still open, Reply allows the next move. Taking a cell switches off its collider and
// removes it from alive_, so neither side can choose it again.
struct TileItem : Component {
  enum class E_OwnerType { None, Player, Bot };

  Node playerMark_ = Child("Player"), botMark_ = Child("Bot");
  Ref<BoxCollider> collider_ = object.Add<BoxCollider>();
  E_OwnerType ownerType_ = E_OwnerType::None;

  void SetOwner(bool isPlayer) {
    ownerType_ = isPlayer ? E_OwnerType::Player : E_OwnerType::Bot;
    collider_->SetEnabled(false);
    Node mark = isPlayer ? playerMark_ : botMark_;
    mark.Show();
    mark.ScaleTo(1, 0.2s, Ease::OutBack).From(0.6f);
  }
  Node Mark() const { return IsBelongToPlayer() ? playerMark_ : botMark_; }
  bool IsBelongToPlayer() const { return ownerType_ == E_OwnerType::Player; }
  bool IsBelongToBot() const { return ownerType_ == E_OwnerType::Bot; }
};
COMPONENT(TileItem);

struct TicTacToeGame : BaseController {
  enum class Result { Lost = -1, Open, Won };
  using Line = std::array<int, 3>;
  // Indices into tiles_, row by row: cell i is in row i / 3 and column i % 3. {2, 4, 6} is thus
  // the diagonal from the top right to the bottom left.
  static constexpr Line lines[] = {{0, 1, 2}, {3, 4, 5}, {6, 7, 8}, {0, 3, 6},
                                   {1, 4, 7}, {2, 5, 8}, {0, 4, 8}, {2, 4, 6}};

  const std::vector<Ref<TileItem>> tiles_ = object.All<TileItem>();  // from left to right, then from top to bottom
  // Copied from tiles_, so it must be declared after it.
  std::vector<Ref<TileItem>> alive_ = tiles_;                        // the free cells
  Node bubble_ = Child("Bubble");
  Ref<Text> turn_ = Child("Turn");
  Seconds delayToBotTime_ = FromScene("delayToBotTime", 1s);
  bool canClick_ = true, hasTaken_ = false;

  Sequence Play() override {
    EnableTouchInput();
    co_return;
  }

  void HandleFingerDown(const Finger& finger) override {
    Ref<TileItem> tile = First<TileItem>(CollidersAt(finger.position));
    // A taken cell has no active collider, so it is found by its bounds instead. This comes before
    // the check of canClick_, so it answers during the bot's turn, too.
    if (!tile) SayTaken(finger.WorldPoint());
    if (!canClick_ || !tile) return;
    PlaySound("chess_click", 1, true);
    canClick_ = false;
    hasTaken_ = true;
    Take(tile, true);
  }

  void SayTaken(Vec point) const {
    for (Ref<TileItem> tile : tiles_)
      if (tile.Bounds().Contains(point)) SayNo(tile->Mark());
  }

  // Ends the player's move, when the finger is lifted or another finger takes over.
  void HandleFingerUp(const Finger&) override {
    // The exchange lets one move start one reply, even if several fingers are lifted. A finger
    // that took no cell starts none.
    if (std::exchange(hasTaken_, false)) Run(Reply());
  }

  Sequence Reply() {
    if (GetResult() == Result::Open) {
      turn_->SetText(Translate("Bot Turn"));
      co_await delayToBotTime_;
      TurnToBot();
    }
    switch (GetResult()) {
      case Result::Open:
        turn_->SetText(Translate("Your Turn"));
        canClick_ = true;
        break;
      case Result::Won:
        bubble_.Hide();
        co_await FinishAfter(RealTime{0.1s});
        break;
      case Result::Lost:
        GameController::GameWillFinishGame();
        co_await RealTime{0.1s};
        ViewController::ShowView("GameFailedView");
    }
  }

  void TurnToBot() {
    PlaySound("chess_bot", 1, true);
    // Needs at least one free cell. Reply ensures this, because GetResult doesn't return Open for
    // a full board.
    Take(alive_[Random::Int(0, int(alive_.size()))], false);
  }

  void Take(Ref<TileItem> tile, bool isPlayer) {
    tile->SetOwner(isPlayer);
    std::erase(alive_, tile);
  }

  Result GetResult() const {
    // The player's line is checked before the full board, so a ninth move that completes a line
    // wins instead of counting as a draw.
    if (HasLine(&TileItem::IsBelongToPlayer)) return Result::Won;
    return alive_.empty() || HasLine(&TileItem::IsBelongToBot) ? Result::Lost : Result::Open;
  }

  bool HasLine(bool (TileItem::*isOwned)() const) const {
    return std::ranges::any_of(lines, [&](const Line& line) {
      return std::ranges::all_of(line, [&](int i) { return std::invoke(isOwned, tiles_[i].operator->()); });
    });
  }
};
COMPONENT(TicTacToeGame);

}  // namespace
}  // namespace TicTacToe
