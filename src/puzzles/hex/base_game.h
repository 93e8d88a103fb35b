// The board of the hexagon puzzle: shows the tiles and handles touches. The rules are in Board.
#ifndef PUZZLES_HEX_BASE_GAME_H
#define PUZZLES_HEX_BASE_GAME_H

#include "levels/toolkit/guide/reminder.h"
#include "puzzles/hex/cell_looks.h"

namespace QZCommon {

class BaseGame : public Component {
 public:
  enum class OperationType { Rotate, Move };
  struct Templates {
    Node tile, endpoint, hollow;  // nodes to copy; a hollow lies behind each tile
  };

  void StartGame(Templates, const LevelConfigData&, const ColorConfigData&);  // creates the tiles and scrambles them
  void ExitGame();
  void OpenDefault(const std::vector<Coordinate>&);
  void HighlightItems(const std::vector<Coordinate>&);
  void Tips(int n);

  // Called when the hexagons of the solved board have faded out. Their lines stay visible.
  void SetCompletedCallback(Callback<> callback) { onCompleted_ = std::move(callback); }
  void SetOperationCallback(Callback<OperationType, Coordinate> callback) { onOperation_ = std::move(callback); }
  void SetTailRotateOrientation(bool clockwise) { isClockwise_ = clockwise; }
  void UpdateGame(Seconds time) { elapsed_ += tiles_.empty() ? 0s : time; }

  const Board& Rules() const { return board_; }
  Vec PixelsOf(Coordinate) const;  // in pixels from the centre of the canvas
  int TotalHexCount() const { return int(tiles_.size()); }
  bool TailRotateClockwise() const { return isClockwise_; }
  int TipsCount() const { return tipsCount_; }
  Seconds GameElapseTime() const { return elapsed_; }

 private:
  Node Lay(Node original, Node group, Coordinate) const;
  Vec PlaceOf(Coordinate) const;

  void HandleFingerDown(const Finger&) override;
  void HandleFingerUpdate(const Finger&) override;
  void HandleFingerUp(const Finger&) override;
  bool KeepsFinger() const override { return held_.has_value(); }
  std::optional<int> TileAt(Vec worldPoint) const;
  std::optional<int> TileOfCellAt(Vec worldPoint) const;
  bool TryToCatch(int tile);
  void Turn(int tile);
  void Drop(int tile);
  void PutBack();
  void SlideToTheirCells(int first, int second);
  void CheckHexUnlocked();
  NextMove ExchangeToMake() const;
  void Settle();
  void LieStraight(int tile);
  Sequence DoGameCompletedAndAnim(Seconds delay);

  Board board_;
  Node hollows_;
  std::vector<Ref<BaseHextile>> tiles_;  // in the order of Board::tiles
  std::vector<Ref<BaseEndpoint>> endpoints_;
  std::optional<int> held_;
  bool isClockwise_ = true, hasCompleted_ = false;
  int tipsCount_ = 0;
  Seconds elapsed_ = 0s;
  Lasting reminder_;  // shows that tiles can be swapped, until the player has done it
  bool hasExchanged_ = false;
  Callback<> onCompleted_;
  Callback<OperationType, Coordinate> onOperation_;
};

}  // namespace QZCommon
#endif
