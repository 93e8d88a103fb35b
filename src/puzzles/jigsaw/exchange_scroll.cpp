#include "puzzles/jigsaw/exchange_scroll.h"

#include "engine/geometry.h"
#include "puzzles/jigsaw/jigsaw_games.h"

namespace Jigsaw {

namespace {

constexpr float pixelsPerUnit = 100;  // pixels per board unit in a cell of scale 1
constexpr float cellSize = localWidth * pixelsPerUnit, slotWidth = cellSize + 14, margin = 24;
constexpr float trayScale = 1.02f;
constexpr float scaleSpeed = 10 / 60.f;  // fraction of the remaining difference, per frame
constexpr Seconds moveBackSpeed = 0.2s;
constexpr float dragStartAngle = 60;       // degrees from straight up; a flatter drag scrolls
constexpr float dragStartMinOffsetY = 30;  // pixels upwards before a drag pulls the piece out
constexpr Vec shadowOffset(3, -3);

// Moves the cell to the finger. Returns false when the finger is lifted.
bool FollowFinger(Node cell, int index) {
  const std::optional<Finger> finger = FingerNumbered(index);
  if (finger) cell.SetPosition(OnScreens(finger->position));
  return finger && !finger->isLifted;
}

}  // namespace

Vec OnScreens(Vec screenPoint) {
  const Vec point = CameraNamed("UICamera")->ToWorld(screenPoint);
  return {point.x, point.y};
}

Vec OnBoard(Vec pointOfScreens) { return MainCamera()->ToWorld(CameraNamed("UICamera")->ToScreen(pointOfScreens)); }

// ---- A cell

void NormalViewPieceItem::BindPiece(Ref<PieceItem> piece) {
  item_ = piece;
  const Node shadow = object.Create("Shadow"), body = object.Create("Body");
  shadow.Add<PieceShadow>()->maskId = piece->GetCutout().maskId;
  body.Add<PieceFace>()->cutout = piece->GetCutout();
  shadow.SetLocalPosition(shadowOffset);
  for (Node part : {shadow, body}) part.SetScale(pixelsPerUnit);
}

float NormalViewPieceItem::BoardScale() const {
  const float zoom = CameraNamed("UICamera")->Size() / MainCamera()->Size();
  return item_.Parent().WorldScale().x * zoom / (object.Parent().WorldScale().x * pixelsPerUnit);
}

bool NormalViewPieceItem::EaseScaleTo(float goal) {
  object.SetScale(std::lerp(object.Scale().x, goal, scaleSpeed));
  return Length(object.Scale() - Vec(goal, goal, goal)) < 0.1f;
}

// ---- Touch: a drag scrolls the row, or pulls a cell out

bool ExchangeScroll::HandleDragBegin(const Finger& finger) {
  if (finger_ && finger_ != finger.index && FingerNumbered(*finger_)) return false;
  const Cell cell = CellAt(finger.position - finger.swipe);
  if (!cell && !ScrollView::HandleDragBegin(finger)) return false;
  finger_ = finger.index;
  touched_ = cell;
  return true;
}

void ExchangeScroll::HandleDrag(const Finger& finger) {
  if (touched_) Decide(finger);
  ScrollView::HandleDrag(finger);
}

void ExchangeScroll::HandleDragEnd(const Finger& finger) {
  finger_.reset();
  touched_ = nullptr;
  ScrollView::HandleDragEnd(finger);
}

// Pulls the cell out if the finger moves upwards or leaves the row, even if it has scrolled the row before.
void ExchangeScroll::Decide(const Finger& finger) {
  const bool isAcross = std::abs(SignedAngle({0, 1}, finger.swipe)) >= dragStartAngle;
  const bool isUpwards = !IsDragged() && !isAcross && finger.swipe.y > dragStartMinOffsetY;
  if (CanDrag() && (isUpwards || IsAboveRow(OnScreens(finger.position)))) {
    PullOut(std::exchange(touched_, nullptr), finger);
  } else if (!IsDragged() && isAcross) {
    Finger across = finger;
    across.swipe.y = 0;
    ScrollView::HandleDragBegin(across);
  }
}

void ExchangeScroll::PullOut(Cell cell, const Finger& finger) {
  ori_ = cell.Parent().Get<Slot>();
  cell.SetParent(hideRect_);
  HandleExit();  // ends the touch, so that the row can settle
  EndDrag();
  SetVelocity(0);
  Run(Carry(cell, finger.index, false));
}

ExchangeScroll::Cell ExchangeScroll::CellAt(Vec screenPoint) const {
  for (Cell cell : content_.All<NormalViewPieceItem>())
    if (Rect::Around({}, {slotWidth, cellSize}).Contains(cell.ToLocal(OnScreens(screenPoint)))) return cell;
  return nullptr;
}

// ---- Cells outside the row

// The tray takes a piece when the lower part of the piece is over the tray. The finger must be low enough, too: the
// piece then follows the finger, and would go straight back to the board if the finger were above the tray.
bool ExchangeScroll::ShowItem(Ref<PieceItem> piece, const Finger& finger) {
  const Vec low = OnScreens(MainCamera()->ToScreen(piece.ToWorld({0, -0.2f * localWidth})));
  if (!CanDrag() || !TakesTouchAt(low) || IsAboveRow(OnScreens(finger.position))) return false;
  const Cell cell = MakeCell(hideRect_, piece);
  cell.SetScale(cell->BoardScale());
  Run(Carry(cell, finger.index, true));
  return true;
}

Sequence ExchangeScroll::Carry(Cell cell, int finger, bool isFromBoard) {
  bool isHeld = FollowFinger(cell, finger);
  while (isFromBoard && isHeld && !cell->EaseScaleTo(trayScale)) {
    co_await NextFrame;
    isHeld = FollowFinger(cell, finger);
  }
  cell.SetScale(isHeld ? trayScale : cell.Scale().x);
  while (isHeld && !IsAboveRow(cell.Position())) {
    co_await NextFrame;
    isHeld = FollowFinger(cell, finger);
  }
  if (IsAboveRow(cell.Position())) co_await GrowOntoBoard(cell, finger);
  if (cell) co_await MoveBack(cell);
}

bool ExchangeScroll::IsAboveRow(Vec point) const { return content_.ToLocal(point).y > 0.8f * cellSize; }

// Scales the cell up to the size of its piece, then replaces it with the piece. If the finger is lifted meanwhile, the
// cell grows where it is. If the board refuses the piece, the cell remains.
Sequence ExchangeScroll::GrowOntoBoard(Cell cell, int finger) {
  if (ori_) Run(ClearOriRect());
  bool isHeld = FollowFinger(cell, finger);
  while (!cell->EaseScaleTo(cell->BoardScale())) {
    co_await NextFrame;
    isHeld = isHeld && FollowFinger(cell, finger);
  }
  const std::optional<int> holder = isHeld ? std::optional(finger) : std::nullopt;
  if (game_->ShowPiece(cell->GetBindItem(), OnBoard(cell.Position()), holder)) cell.Destroy();
  else co_await Until([this] { return !ori_; });
}

// The cell returns to its own slot if that is the nearest, else to a new gap before the next slot to its right.
Sequence ExchangeScroll::MoveBack(Cell cell) {
  const Vec from = cell.Position();
  const int index =
      int(std::ranges::count_if(content_.Children(), [&](Node slot) { return slot.Position().x <= from.x; }));
  Ref<Slot> slot = ori_;
  if (!ori_ || (index != ori_.Index() && index != ori_.Index() + 1)) {
    slot = MakeSlot(0);
    slot.SetIndex(index);
    RefreshLayout();
    Resize(slot, slotWidth);
    if (ori_) Run(ClearOriRect());
  }
  SetVelocity(0);
  co_await Change(this, 0.f, 1.f, moveBackSpeed, [=](float fraction) {
    cell.SetPosition(from + (slot.Position() - from) * fraction);
    cell->EaseScaleTo(1);
  });
  if (slot == ori_) ori_ = nullptr;
  cell.SetParent(slot);
  cell.SetLocalPosition(Vec());
  cell.SetScale(trayScale);
}

Sequence ExchangeScroll::ClearOriRect() {
  co_await Resize(ori_, 0);
  ori_.Destroy();
}

// ---- The row

void ExchangeScroll::Fill(Ref<JigsawGame> game, const Pieces& pieces) {
  game_ = game;
  for (Ref<PieceItem> piece : pieces) MakeCell(MakeSlot(slotWidth), piece).SetScale(trayScale);
  RefreshLayout();
}

ExchangeScroll::Cell ExchangeScroll::MakeCell(Node parent, Ref<PieceItem> piece) {
  const Cell cell = parent.Create(piece.Name()).Add<NormalViewPieceItem>();
  cell->BindPiece(piece);
  return cell;
}

Ref<ExchangeScroll::Slot> ExchangeScroll::MakeSlot(float width) {
  const Ref<Slot> slot = content_.Create("Slot").Add<Slot>();
  slot->width = width;
  return slot;
}

Tween ExchangeScroll::Resize(Ref<Slot> slot, float width) {
  return Change(this, slot->width, width, moveBackSpeed, [=, this](float now) {
    slot->width = now;
    RefreshLayout();
  });
}

void ExchangeScroll::RefreshLayout() {
  const float left = margin - WindowLength() / 2;
  rowLength_ = 0;
  for (Node slot : content_.Children()) {
    const float width = slot.Get<Slot>()->width;
    slot.SetLocalPosition({left + rowLength_ + width / 2, 0});
    rowLength_ += width;
  }
  maxOffset_ = MeasureMaxOffset();
}

float ExchangeScroll::MeasureMaxOffset() { return std::max(rowLength_ + 2 * margin - WindowLength(), 0.f); }
COMPONENT(ExchangeScroll);

}  // namespace Jigsaw
