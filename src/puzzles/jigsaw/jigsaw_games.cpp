/*
 * Sets up and runs the two games on the shared board. Both cut the puzzle first, because the
 * pieces exist only after that; then one hides them and takes them from its view one at a time,
 * while the other lays them all out at once. The board asks each game for its play area and pushes
 * dropped pieces back into it.
 */
#include "puzzles/jigsaw/jigsaw_games.h"

#include "data/global.h"
#include "engine/random.h"

namespace Jigsaw {

// ---- With a tray

void JigsawGame::Init(const Puzzle& puzzle, Ref<JigsawView> view) {
  view_ = view;
  Cut(puzzle);
  for (Ref<PieceItem> piece : GetPieces()) piece.Hide();
  view_->UpdateItems(this);
}

bool JigsawGame::ShowPiece(Ref<PieceItem> piece, Vec point, std::optional<int> finger) {
  if (!IsHandFree()) return false;
  piece.SetPosition({point.x, point.y});
  piece.Show();
  Hold(piece, finger.value_or(0), {});
  // Without a finger, holding and dropping in one go applies the usual rules for a dropped piece
  // at this point.
  if (!finger) DragEnd();
  return true;
}

void JigsawGame::KeepAllInside() {
  for (Ref<PieceItem> piece : GetPieces())
    if (IsLoose(piece)) CheckBounds(piece);
}

Rect JigsawGame::PlayArea() const {
  const Rect view = MainCamera()->View();
  return {view.x, view_->GetBottom(), view.width, view_->GetTop() - view_->GetBottom()};
}

void JigsawGame::WhenDragged(Ref<PieceItem> piece, const Finger& finger) {
  if (piece->IsInGroup() || !view_->ShowUIPiece(piece, finger)) return;
  piece.Hide();
  // Empties the hand without DragEnd, so a lift in the same frame doesn't drop the hidden piece on
  // the board.
  current_ = nullptr;
}

// ---- Without a tray

void NewJigsawGame::Init(const Puzzle& puzzle, const InitTransformData& poses) {
  // Spreads the pieces on wide screens, which have room at the sides.
  const float spread = std::max(1.f, MainCamera()->View().width / 7);
  Cut(puzzle);
  // Greatest z first, so that pieces with a smaller z get a higher draw order.
  Pieces upwards = GetPieces();
  std::ranges::stable_sort(upwards, std::greater(), [&](Ref<PieceItem> one) { return poses.InitPos[one->GetId()].z; });
  for (Ref<PieceItem> piece : upwards) {
    const Vec start = poses.InitPos[piece->GetId()];
    piece.SetLocalPosition({start.x, start.y});
    piece.SetLocalAngles(poses.InitEulerAngles[piece->GetId()]);
    piece.SetScale(StartScaleOf(puzzle.side));
    piece->SetOrder(++baseOrder_);
    piece.SetPosition({.x = piece.Position().x * spread});
    piece.SetPosition(piece.Position() + Vec(0, OffsetBelowButtons(piece)));
  }
}

// The screen without the banner, which could hide a small piece.
Rect NewJigsawGame::PlayArea() const {
  const Rect view = MainCamera()->View();
  const float banner = Global::IsBannerActive ? view.height * GameConfig::BannerHeight / Canvas().height : 0;
  return {view.x, view.y + banner, view.width, view.height - banner};
}

void NewJigsawGame::WhenLeftLoose(Ref<PieceItem> piece) {
  // The tilt also keeps other pieces from joining this one, since CanJoin wants an upright
  // neighbour.
  piece->Pose(StartScaleOf(piece->GetCutout().side), Random::Float(-10, 10));
}

}  // namespace Jigsaw
