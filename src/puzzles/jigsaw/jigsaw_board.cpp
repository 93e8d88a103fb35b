#include "puzzles/jigsaw/jigsaw_board.h"

#include "game/sound_mgr.h"
#include "levels/toolkit/guide/mistake_hint.h"
#include "levels/toolkit/touch/reach.h"

namespace Jigsaw {

namespace {

constexpr float detectDis = 0.8f;  // in board units: within this distance a piece snaps into place or to a neighbour
// A piece also snaps into place if the finger is this near to the piece's target position. The distance is so small
// that a piece over another cell doesn't snap.
constexpr float aimedDis = 0.4f;

bool IsNearHome(Ref<PieceItem> piece) { return Length(piece->WayHome()) < detectDis; }

// The offset that moves the piece to where it fits its neighbour
Vec WayToFit(Ref<PieceItem> piece, Ref<PieceItem> neighbour) { return piece->WayHome() - neighbour->WayHome(); }

}  // namespace

std::optional<Finger> FingerNumbered(int index) {
  for (const Finger& finger : AllFingers())
    if (finger.index == index) return finger;
  return {};
}

void JigsawBoard::Cut(const Puzzle& puzzle) {
  for (Node root : {piecesRoot_, places_}) {
    root.SetScale(ScaleOf(puzzle.side));
    root.SetPosition(board_.Position() - MiddleOf(puzzle.side) * ScaleOf(puzzle.side));
  }
  for (int id = 0; id < puzzle.side * puzzle.side; id++) {
    Ref<PieceItem> piece = piecesRoot_.Create(std::to_string(id)).Add<PieceItem>();
    piece->Init({puzzle.picture, puzzle.side, id, puzzle.layout.Pieces[id].MaskId});
    piece->SetOrder(puzzle.layout.Pieces[id].Order);
    places_.Create(piece.Name()).SetLocalPosition(piece->Place());
    pieces_.push_back(piece);
  }
  object.Add<MistakeHint>()->whatIsWrong = [this] { return Misplaced(); };
  EnableTouchInput();
}

// Returns the pieces to shake as a hint: those that aren't in their places, if all pieces lie within the frame.
std::vector<Node> JigsawBoard::Misplaced() const {
  const int side = SideOf(int(pieces_.size()));
  const Rect frame = Rect::Around(MiddleOf(side), Vec(1, 1) * (cellWidth * float(side)));
  std::vector<Node> misplaced;
  for (Ref<PieceItem> piece : pieces_) {
    if (piece->IsFinish()) continue;
    if (!IsLoose(piece) || !frame.Contains(piece.LocalPosition())) return {};
    misplaced.push_back(piece);
  }
  return misplaced;
}

Sequence JigsawBoard::Solved() {
  co_await Until([this] { return isWin_; });
}

// ---- Dragging

bool JigsawBoard::IsHandFree() {
  if (current_) EveryFrame({});  // drops the piece if its finger was lifted in this frame
  // Drops the piece if the finger that holds it only rests on the screen, like a thumb.
  if (current_ && !FingerNumbered(finger_)->isSwiping) DragEnd();
  return !current_;
}

void JigsawBoard::HandleFingerDown(const Finger& finger) {
  if (!IsHandFree()) return;
  if (Ref<PieceItem> piece = PieceUnder(finger)) Hold(piece, finger.index, finger.WorldPoint() - piece.Position());
}

// The piece at the finger. If the finger misses all outlines, the topmost loose piece whose bounding box contains it.
Ref<PieceItem> JigsawBoard::PieceUnder(const Finger& finger) const {
  for (Node hit : CollidersAt(finger.position))
    if (Ref<PieceItem> piece = hit.GetInParents<PieceItem>(); piece && !piece->IsPlaying()) return piece;
  Ref<PieceItem> topmost;
  for (Ref<PieceItem> piece : pieces_)
    if (IsLoose(piece) && piece->Bounds().Contains(finger.WorldPoint()) &&
        (!topmost || piece->GetOrder() >= topmost->GetOrder()))
      topmost = piece;
  return topmost;
}

void JigsawBoard::Hold(Ref<PieceItem> piece, int finger, Vec pointOffset) {
  current_ = piece;
  finger_ = finger;
  pointOffset_ = pointOffset;
  baseOrder_++;
  for (Ref<PieceItem> member : piece->GetGroup()) {
    member->SetOrder(baseOrder_);
    member->Pose(1, 0);
    member->Lift(true);
  }
}

// Moves the held pieces with the finger. Finds the finger by its index, because the finger may have gone down on the
// tray.
void JigsawBoard::EveryFrame(Seconds) {
  if (!current_) return;
  const std::optional<Finger> finger = FingerNumbered(finger_);
  if (!finger) return DragEnd();
  const Vec way = finger->WorldPoint() - pointOffset_ - current_.Position();
  for (Ref<PieceItem> member : current_->GetGroup()) member.SetPosition(member.Position() + Vec(way.x, way.y));
  WhenDragged(current_, *finger);
  if (finger->isLifted) DragEnd();
}

// ---- Dropping

void JigsawBoard::DragEnd() {
  const Ref<PieceItem> piece = std::exchange(current_, nullptr);
  if (!piece) return;
  for (Ref<PieceItem> member : piece->GetGroup()) member->Lift(false);
  if (CheckFinish(piece) || CheckNearPieces(piece)) return;
  if (IsLetGoAtHome(piece)) return void(Run(MoveToPlace(piece->GetGroup())));
  if (!piece->IsInGroup()) WhenLeftLoose(piece);
  CheckBounds(piece);
}

bool JigsawBoard::IsLoose(Ref<PieceItem> piece) const {
  const bool isInHand = current_ && piece->IsJoinedTo(current_);
  return piece->IsInUse() && !piece->IsFinish() && !piece->IsPlaying() && !isInHand;
}

// Whether the piece is dropped in its place: the piece or the finger is near the piece's target position. The finger
// counts because the player may hold the piece by its edge.
bool JigsawBoard::IsLetGoAtHome(Ref<PieceItem> piece) const {
  return IsNearHome(piece) || Length(piece->WayHome() - piecesRoot_.DirectionToLocal(pointOffset_)) < aimedDis;
}

bool JigsawBoard::CanBeFixed(Ref<PieceItem> piece) const {
  return std::ranges::any_of(piece->GetGroup(),
                             [this](Ref<PieceItem> member) { return member->IsEdge() || IsNearFinish(member); });
}

bool JigsawBoard::CheckFinish(Ref<PieceItem> piece) {
  if (!CanBeFixed(piece)) return false;
  const bool isHome = IsLetGoAtHome(piece);
  if (isHome) Run(GoHome(piece->GetGroup()));
  else if (!piece->IsInGroup()) PlaySound("roll_paper", 1, true);
  return isHome;
}

Sequence JigsawBoard::GoHome(Pieces group) {
  const bool isSingle = group.size() == 1;
  for (Ref<PieceItem> member : group) member->Pose(1, 0);
  if (isSingle) group[0]->SetFinalData();
  co_await MoveAll(group);
  for (Ref<PieceItem> member : group) {
    member.SetLocalPosition(member->Place());
    if (!isSingle) member->SetFinalData();
  }
  if (isSingle) PlaySound("jigsaw_place", 1, true);
  Flash(group);
  LetOthersFollow();
  isWin_ = std::ranges::all_of(pieces_, [](Ref<PieceItem> one) { return one->IsFinish(); });
}

// Moves the group to its place, where it can still be picked up, since no neighbour holds it yet.
Sequence JigsawBoard::MoveToPlace(Pieces group) {
  PlaySound("flower_click", 1, true);
  co_await MoveAll(group);
  Flash(group);
}

// Fixes pieces that were put in their places earlier, and now have a neighbour that holds them.
void JigsawBoard::LetOthersFollow() {
  for (Ref<PieceItem> piece : pieces_)
    if (IsLoose(piece) && IsNearHome(piece) && CanBeFixed(piece)) Run(GoHome(piece->GetGroup()));
}

// Joins the loose neighbour that fits best; if several fit equally well, the last one found.
bool JigsawBoard::CheckNearPieces(Ref<PieceItem> piece) {
  Ref<PieceItem> best;
  Pieces touching;
  float least = detectDis;
  for (Ref<PieceItem> member : piece->GetGroup())
    for (Ref<PieceItem> near : GetNearPieces(member)) {
      if (near->IsJoinedTo(piece) || !IsLoose(near)) continue;
      const float distance = Length(WayToFit(member, near));
      if (distance > detectDis || !(piece->IsInGroup() || CanJoin(near))) continue;
      touching.insert(touching.end(), {member, near});
      if (distance <= least) least = distance, best = near;
    }
  if (best) Run(Join(piece, best, piece->IsInGroup() ? touching : Pieces{piece}));
  return bool(best);
}

// Joins the piece's group to the neighbour. If the neighbour is near its target position, moves the whole joined group
// exactly into place: otherwise the group would stay slightly out of place.
Sequence JigsawBoard::Join(Ref<PieceItem> piece, Ref<PieceItem> neighbour, Pieces touching) {
  const Pieces moved = piece->GetGroup();
  if (!neighbour->IsInGroup()) neighbour->Pose(1, 0);
  piece->JoinGroupOf(neighbour);
  for (Ref<PieceItem> member : piece->GetGroup()) member->SetOrder(baseOrder_);
  if (IsNearHome(neighbour)) co_await MoveAll(piece->GetGroup());
  else co_await MoveAll(moved, WayToFit(piece, neighbour));
  if (moved.size() == 1) PlaySound("put_right", 1, true);
  Flash(touching);
  LetOthersFollow();
}

void JigsawBoard::CheckBounds(Ref<PieceItem> piece) {
  if (piece->IsPlaying()) return;
  Rect box = piece->Bounds();
  for (Ref<PieceItem> member : piece->GetGroup()) box.Encapsulate(member->Bounds());
  const Rect area = PlayArea();
  Vec way(OffsetInto(box.x, box.width, area.x, area.width), OffsetInto(box.y, box.height, area.y, area.height));
  float down = 0;
  for (Ref<PieceItem> member : piece->GetGroup()) down = std::min(down, OffsetBelowButtons(member, way));
  way.y += down;
  Run(MoveAll(piece->GetGroup(), piecesRoot_.DirectionToLocal(way)));
}

float JigsawBoard::OffsetBelowButtons(Ref<PieceItem> piece, Vec way) {
  const Rect outline = piece->Outline();
  const Vec low = MainCamera()->ToScreen(Vec(outline.x, outline.y) + way),
            high = MainCamera()->ToScreen(Vec(outline.x + outline.width, outline.y + outline.height) + way);
  const float down = OffsetIntoReach({low.x, low.y, high.x - low.x, high.y - low.y}).y;
  return std::min(down, 0.f) * MainCamera()->View().height / Screen().height;
}

Sequence JigsawBoard::MoveAll(Pieces pieces, std::optional<Vec> offset) {
  std::vector<Awaitable> moves;
  for (Ref<PieceItem> piece : pieces) moves.push_back(piece->Move(offset.value_or(piece->WayHome())));
  for (const Awaitable& move : moves) co_await move;
}

// ---- Neighbours

Ref<PieceItem> JigsawBoard::PieceBeside(Ref<PieceItem> piece, int right, int down) const {
  const int side = piece->GetCutout().side, column = piece->GetId() % side + right, row = piece->GetId() / side + down;
  if (column < 0 || row < 0 || column >= side || row >= side) return nullptr;
  const Ref<PieceItem> other = pieces_[row * side + column];
  return other->IsInUse() ? other : nullptr;
}

Pieces JigsawBoard::GetNearPieces(Ref<PieceItem> piece) const {
  Pieces near;
  for (auto [right, down] : {std::pair(0, -1), {0, 1}, {-1, 0}, {1, 0}})
    if (Ref<PieceItem> other = PieceBeside(piece, right, down)) near.push_back(other);
  return near;
}

bool JigsawBoard::IsNearFinish(Ref<PieceItem> piece) const {
  return std::ranges::any_of(GetNearPieces(piece), [](Ref<PieceItem> near) { return near->IsFinish(); });
}

// Flashes these pieces and those around them that are connected to them. A diagonal neighbour counts only if a piece
// between them is connected, too.
void JigsawBoard::Flash(const Pieces& pieces) {
  std::vector<int> ids;
  for (Ref<PieceItem> piece : pieces) {
    auto holds = [&](int right, int down) {
      const Ref<PieceItem> other = PieceBeside(piece, right, down);
      return other && (other->IsJoinedTo(piece) || (!piece->IsInGroup() && other->IsFinish()));
    };
    for (int down : {-1, 0, 1})
      for (int right : {-1, 0, 1})
        if (holds(right, down) && (!right || !down || holds(right, 0) || holds(0, down)))
          ids.push_back(PieceBeside(piece, right, down)->GetId());
  }
  Send(GameConfig::EVENT::MOVE_FINISH, ids);
}

}  // namespace Jigsaw
