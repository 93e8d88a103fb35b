/*
 * Ties the rules in board_ to the nodes on the screen. StartGame() fills tiles_ in step with
 * board_.tiles, so one index names the same tile in both. A move changes the board first, and the
 * looks then slide or turn to match it. Turns, swaps and hints all lead to
 * DoGameCompletedAndAnim(), which waits for their animation and then either fixes the finished
 * tiles or ends the game. Between touches no tile is held: held_ is set when a finger catches a
 * movable tile, and PutBack() clears it.
 */
#include "puzzles/hex/base_game.h"

#include "game/level.h"

namespace QZCommon {

namespace {

// The grid reckons in pixels and the nodes in units. PlaceOf() divides by this factor, and
// PixelsOf() multiplies by it again.
constexpr float pixelsPerUnit = 1218 / 9.f;
constexpr float scaleWithCorners = 0.9;
// Keeps the held tile visible above the finger. Drop() goes by the tile's position, not the
// finger's, so the tile lands where the player sees it.
constexpr Vec aboveFinger = {0, 0.1};

}  // namespace

// ---- Start and end of a game

void BaseGame::StartGame(Templates templates, const LevelConfigData& level, const ColorConfigData& colorData) {
  board_ = Board(level);
  board_.RandomTiles();
  // Centres the occupied part of the board: if its outer tiles lie at x = -200 and 100 pixels, the
  // middle is -50 and the board moves 50 pixels to the right.
  object.SetLocalPosition({.x = -board_.middle / pixelsPerUnit});
  object.SetScale(board_.HasCorner() ? scaleWithCorners : 1);

  const HexColors colors(colorData);
  hollows_ = object.Create("Hollows");
  const Node tiles = object.Create("Tiles"), endpoints = object.Create("Endpoints");
  for (const Hextile& tile : board_.tiles) {
    Lay(templates.hollow, hollows_, tile.origin);
    // The looks are created in the order of board_.tiles, so a node's index in its group is also
    // its index in both lists. TileAt() relies on this.
    Ref<BaseHextile> look = tiles_.emplace_back(Lay(templates.tile, tiles, tile.origin).Add<BaseHextile>());
    // Lay() has put the tile in its solved cell and named it after that cell. Now it moves to the
    // cell where scrambling has left it.
    look.SetLocalPosition(PlaceOf(tile.coordinate));
    look->Init(tile, colors);
  }
  for (const HexEndpoint& endpoint : board_.endpoints)
    endpoints_.emplace_back(Lay(templates.endpoint, endpoints, endpoint.coordinate).Add<BaseEndpoint>())
        ->Init(endpoint, colors);
  reminder_ = Remind([this] { return hasExchanged_ ? NextMove() : ExchangeToMake(); });
  EnableTouchInput();
}

Node BaseGame::Lay(Node original, Node group, Coordinate at) const {
  Node copy = group.CreateCopy(original);
  copy.SetName(std::to_string(at.x) + "-" + std::to_string(at.y));
  copy.SetLocalPosition(PlaceOf(at));
  return copy;
}

Vec BaseGame::PlaceOf(Coordinate at) const { return board_.grid.PositionOf(at) / pixelsPerUnit; }
Vec BaseGame::PixelsOf(Coordinate at) const { return object.ToWorld(PlaceOf(at)) * pixelsPerUnit; }

void BaseGame::OpenDefault(const std::vector<Coordinate>& cells) {
  board_.OpenDefault(cells);
  for (size_t i = 0; i < tiles_.size(); i++) {
    // The board has just set the given tiles to angle 0 and fixed them, and the looks follow
    // without animation. The test covers every fixed tile, not only those in `cells`.
    if (board_.tiles[i].canOperate) continue;
    tiles_[i].SetLocalAngles({.z = 0});
    tiles_[i]->MarkCannotOperateWithoutAnimation();
  }
}

void BaseGame::HighlightItems(const std::vector<Coordinate>& cells) {
  for (size_t i = 0; i < tiles_.size(); i++)
    if (std::ranges::count(cells, board_.tiles[i].coordinate)) tiles_[i]->Highlight();
}

// The move leads from the tile that is in a wrong place to the cell of the tile it should be
// swapped with. It is empty if no such swap exists.
NextMove BaseGame::ExchangeToMake() const {
  const auto exchange = board_.ExchangeToMake();
  if (!exchange) return {};
  const auto [tile, there] = *exchange;
  auto placeOf = [this](int i) { return object.ToWorld(PlaceOf(board_.tiles[i].coordinate)); };
  return {tiles_[tile], placeOf(there) - placeOf(tile)};
}

Sequence BaseGame::DoGameCompletedAndAnim(Seconds delay) {
  co_await delay;
  // The game may have been solved or left during the delay. ExitGame() empties tiles_, which stops
  // a waiting check here.
  if (hasCompleted_ || tiles_.empty()) co_return;
  if (!board_.CheckGameCompleted()) co_return Settle();
  hasCompleted_ = true;
  GameController::GameWillFinishGame();  // a solved board can't be lost any more
  ViewController::LockButtons();         // the player can't leave the solved board or ask for a hint
  // The player may have caught another tile while the last move was still being animated. It has
  // to return to its cell before all tiles are fixed.
  PutBack();
  for (Hextile& tile : board_.tiles) tile.canOperate = false;
  for (Ref<BaseHextile> tile : tiles_) tile->MarkCannotOperate();
  co_await hollows_.FadeTo(0, BaseHextile::fadeTime);
  hollows_.Hide();
  co_await 0.2s;
  onCompleted_();
}

void BaseGame::Settle() {
  // Settling now could fix the tile under the finger. The finished tiles stay movable until a
  // later move is checked.
  if (held_) return;
  const std::vector<int> settled = board_.Settle();
  // The board has already fixed these tiles, so they take no more touches. Their angle is reset
  // only when the animation has ended.
  for (int tile : settled) tiles_[tile]->MarkCannotOperate().OnEnd({this, [this, tile] { LieStraight(tile); }});
  if (!settled.empty()) PlaySound("match_success");
}

// Sets the angle of a fixed tile to 0. The angle may be 180, because straight lines also fit after half a turn.
void BaseGame::LieStraight(int tile) {
  board_.tiles[tile].angle = 0;
  tiles_[tile].SetLocalAngles(Vec());
}

void BaseGame::ExitGame() {
  held_.reset();
  DismissTouchInput();
  board_ = Board();
  tiles_.clear();
  endpoints_.clear();
  for (Node group : object.Children()) group.Destroy();
}

// ---- Touch. A movable tile turns when the finger is lifted, any other tile at once.

void BaseGame::HandleFingerDown(const Finger& finger) {
  std::optional<int> tile = TileAt(finger.WorldPoint());
  if (!tile || !TryToCatch(*tile)) return;
  // Such a tile never becomes held_, so lifting the finger doesn't turn it a second time.
  if (!board_.tiles[*tile].Movable()) return Turn(*tile);
  held_ = tile;
  tiles_[*tile]->Choose();
}

void BaseGame::HandleFingerUpdate(const Finger& finger) {
  if (held_ && finger.isSwiping) tiles_[*held_]->Follow(finger.WorldPoint() + aboveFinger);
}

void BaseGame::HandleFingerUp(const Finger& finger) {
  // Moves the tile to the finger's last position first, because Drop() looks for the cell below
  // the tile.
  HandleFingerUpdate(finger);
  if (held_ && finger.isLifted) {
    if (finger.isSwiping) Drop(*held_);
    else Turn(*held_);
  }
  // After a swap the tile is already sliding to its new cell and is only released. Otherwise it
  // returns to its own cell, also when the touch ended without a lift.
  PutBack();
  // Locks are checked here for turns and swaps alike, including turns that were made when the
  // finger came down.
  CheckHexUnlocked();
}

std::optional<int> BaseGame::TileAt(Vec worldPoint) const {
  Node hit = First<BaseHextile>(CollidersAtWorldPoint(worldPoint, {.objectLayer = "Tile"}));
  return hit ? std::optional(hit.Index()) : std::nullopt;
}

// The tile that belongs to the cell at this point, even if the tile is still sliding to the cell.
std::optional<int> BaseGame::TileOfCellAt(Vec worldPoint) const {
  const Vec point = object.ToLocal(worldPoint);
  auto distance = [&](const Hextile& tile) { return Length(PlaceOf(tile.coordinate) - point); };
  const auto nearest = std::ranges::min_element(board_.tiles, {}, distance);
  // Beyond a cell's corner distance the point belongs to no tile. With the default cell size of 86
  // pixels the limit is about 0.64 units.
  if (distance(*nearest) > board_.grid.cellSize / pixelsPerUnit) return std::nullopt;
  return int(nearest - board_.tiles.begin());
}

bool BaseGame::TryToCatch(int index) {
  // A fixed tile ignores the touch, while a locked one visibly refuses it. Callers need only the
  // result.
  const Hextile& tile = board_.tiles[index];
  if (!tile.canOperate) return false;
  if (tile.inLocking) tiles_[index]->Refuse(tile.angle);
  return !tile.inLocking;
}

void BaseGame::Turn(int tile) {
  onOperation_(OperationType::Rotate, board_.tiles[tile].coordinate);
  Vibration::VibratePeek();
  PlaySound(board_.tiles[tile].HasLinked() ? SoundName("hexpuzzle_combo") : SoundName("hexpuzzle_rotate"));
  for (int member : board_.TurningWith(tile)) {
    board_.tiles[member].RotateBaseAngle(isClockwise_);
    tiles_[member]->RotateAngle(board_.tiles[member].angle);
  }
  Run(DoGameCompletedAndAnim(BaseHextile::turnTime));
}

void BaseGame::Drop(int tile) {
  std::optional<int> other = TileOfCellAt(tiles_[tile].Position());
  if (!other || other == tile) return;
  // TryToCatch() shakes the other tile if it is locked.
  if (!board_.tiles[*other].CanSwap(board_.tiles[tile])) return void(TryToCatch(*other));
  // Reported before the swap, so the callback receives the cell that the tile leaves.
  onOperation_(OperationType::Move, board_.tiles[tile].coordinate);
  PlaySound("hexpuzzle_move");
  Vibration::VibratePeek();
  // The swap exchanges the cells of the two tiles but not their places in the list, so both
  // indices stay valid and the looks can slide to the new coordinates.
  board_.DoSwap(*other, tile);
  SlideToTheirCells(*other, tile);
  hasExchanged_ = true;
  Run(DoGameCompletedAndAnim(BaseHextile::slideTime));
}

void BaseGame::PutBack() {
  if (!held_) return;
  const int tile = *std::exchange(held_, std::nullopt);
  if (!tiles_[tile]->InMoving()) tiles_[tile]->SwapToOriginPos(PlaceOf(board_.tiles[tile].coordinate));
  tiles_[tile]->UnChoose();
}

void BaseGame::SlideToTheirCells(int first, int second) {
  for (int tile : {first, second}) tiles_[tile]->SwapToNewPos(PlaceOf(board_.tiles[tile].coordinate));
}

void BaseGame::CheckHexUnlocked() {
  if (!board_.CheckHexUnlocked()) return;
  // This also reaches tiles that were never locked or were opened earlier, so
  // BaseHextile::Unlock() is called on them again.
  for (size_t i = 0; i < tiles_.size(); i++)
    if (!board_.tiles[i].inLocking) tiles_[i]->Unlock(board_.tiles[i]);
  for (size_t i = 0; i < endpoints_.size(); i++)
    if (board_.endpoints[i].lockedGroup > 0 && !board_.endpoints[i].inLocking) endpoints_[i]->Disappearing();
}

// ---- Hints

void BaseGame::Tips(int n) {
  tipsCount_++;
  // The hint may move or fix the held tile, so the tile is released before the board chooses.
  PutBack();
  const std::vector<Board::Tip> tips = board_.Tips(n);
  if (tips.empty()) return;
  Vibration::VibratePeek();
  for (auto [tile, displaced] : tips) {
    tiles_[tile]->RotateAngle(0);
    // `displaced` is the tile that lay in the target cell. It equals `tile` if the hinted tile was
    // already in its cell and only had to turn.
    if (displaced != tile) SlideToTheirCells(tile, displaced);
    tiles_[tile]->MarkCannotOperate().Delay(BaseHextile::turnTime);
  }
  CheckHexUnlocked();
  // The fading starts after the turn, so the check waits for both times together.
  Run(DoGameCompletedAndAnim(BaseHextile::turnTime + BaseHextile::fadeTime));
}

}  // namespace QZCommon
