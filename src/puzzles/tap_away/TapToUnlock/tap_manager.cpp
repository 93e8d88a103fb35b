/*
 * Turns touches into moves on a board of copied pieces, and tracks which arrow blocks are still to
 * be cleared. A touch is queued until its piece is ready; then EveryFrame passes it on to send off
 * a block, turn a block's neighbours, or strike with the hammer or bomb. The pieces keep a pointer
 * to board_ and report back through onBump and onLeave. Nodes and uncleared blocks are both keyed
 * by start cell, so a piece can still be found after it has moved. LayOut starts all of this
 * afresh.
 */
#include "puzzles/tap_away/TapToUnlock/tap_manager.h"

#include "engine/store/enum_names.h"

namespace TapAway {

namespace {

constexpr SoundName soundNames[] = {"blockflight_1", "blockflight_2",  "blockflight_3",  "blockflight_4",
                                    "blockflight_5", "blockflight_6",  "blockflight_7",  "blockflight_8",
                                    "blockflight_9", "blockflight_10", "blockflight_11", "blockflight_12",
                                    "blockflight_14"};
constexpr float bombReach = 1.45f;  // in cells: far enough for the eight cells around the bomb

}  // namespace

void TapManager::LayOut(const Layout& layout) {
  ResetTapManager();
  // Both holders get the same corner and scale, so the local position of a block, in cells, also
  // fits an effect.
  for (Node holder : {object, effects_}) {
    holder.SetPosition(layout.corner);
    holder.SetScale(layout.blockWidth);
  }
  // The board must be complete before the first Place, because a turning block looks up its
  // neighbours as soon as it stands.
  board_ = layout.board;
  for (const auto& [cell, piece] : board_.pieces) Place(cell, piece);
  EnableTouchInput();
}

void TapManager::ResetTapManager() {
  // A stopped animation never reaches PutAway, so the prop has to be disarmed and reported as
  // finished here.
  if (propAnimation_.IsRunning()) propAnimation_.Stop(), FinishProp();
  for (Node holder : {object, effects_})
    for (Node node : holder.Children()) node.Destroy();
  nodes_.clear();
  uncleared_.clear();
  waiting_.Forget();
  soundIndex_ = 0;
}

void TapManager::Place(Cell cell, Piece piece) {
  Node node = nodes_[cell] = object.CreateCopy(templates_.Child(NameOf(piece.kind)));
  // Runner::Ahead finds a piece by this name, so it must stay the name of the start cell, even
  // when the piece moves.
  node.SetName(cell.Name());
  node.SetLocalPosition(PlaceOf(cell));
  node.SetScale(1);
  if (auto turner = node.Get<RotateItem>()) turner->StandOn(board_, cell);
  Ref<TapItem> block = node.Get<TapItem>();
  if (!block) return;
  block->StandOn(board_, cell);
  block->onBump = {this, &TapManager::Bump};
  block->onLeave = {this, [=, this](std::optional<Piece> slide) {
                      if (slide) nodes_[slide->home].Get<Slide>()->Swallow(piece.direction);
                      Tap(cell);
                    }};
  Add(cell);
}

bool TapManager::IsAnyMoving() const {
  return propAnimation_.IsRunning() ||
         std::ranges::any_of(object.All<TapItem>(), [](Ref<TapItem> block) { return block->CanMove(); });
}

void TapManager::CheckBlocks() {
  // CheckBlock sets the links back to angle zero, which would spoil a turn that is under way.
  for (Ref<RotateItem> turner : object.All<RotateItem>())
    if (!turner->IsTurning()) turner->CheckBlock();
}

// ---- Moves

void TapManager::HandleFingerDown(const Finger& finger) {
  IgnoreFinger();  // a second finger can tap before this one is lifted
  const std::vector<Ref<Collider>> touched = CollidersAt(finger.position);
  if (touched.empty()) return;
  auto missedBy = [&](Node node) { return Length(node.Position() - finger.WorldPoint()); };
  // Chooses the nearest piece, because a block that is being carried may overlap others.
  waiting_.AddOnce({std::ranges::min(touched, {}, missedBy), armed});
}

void TapManager::EveryFrame(Seconds) {
  // A touch whose node is gone counts as ready, so that it leaves the queue and is then ignored.
  auto isReady = [this](const Touch& touch) { return !touch.node || !MustWait(touch.node); };
  while (const auto touch = waiting_.Next(isReady))
    if (touch->node) DoColliderAction(*touch);
}

// A block isn't pressed while a turning block carries it. A turning block waits for the blocks that are being carried
// around it, and for those that fly through the cells around it.
bool TapManager::MustWait(Node touched) const {
  if (Ref<TapItem> block = touched.Get<TapItem>()) return block->IsCarried() || block->MustWait();
  Ref<RotateItem> turner = touched.Get<RotateItem>();
  // A touch on a block that is already turning isn't kept for later: it goes through at once, and
  // TurnAround drops it.
  if (!turner || turner->IsTurning()) return false;
  auto comesNear = [turner](Ref<TapItem> block) {
    return std::ranges::any_of(clockwise,
                               [=](E_TapeDirection side) { return block->IsHeadingFor(turner->Where().Next(side)); });
  };
  return std::ranges::any_of(Beside(turner), [](Ref<TapItem> block) { return block->IsCarried(); }) ||
         std::ranges::any_of(object.All<TapItem>(), comesNear);
}

void TapManager::DoColliderAction(const Touch& touch) {
  if (Ref<TapItem> block = touch.node.Get<TapItem>()) {
    if (propAnimation_.IsRunning()) return;
    if (touch.with == Prop::None) SendOff(block);
    else Strike(block, touch.with);
  } else if (Ref<RotateItem> turner = touch.node.Get<RotateItem>(); turner && touch.with == Prop::None) {
    TurnAround(turner);
  }
}

void TapManager::SendOff(Ref<TapItem> block) {
  if (block->CanMove()) return;  // the block is already flying
  // Only a free block plays and advances the sounds, which start again after the last one. The
  // move is reported even if the block bumps.
  if (block->Press()) PlaySound(soundNames[soundIndex_++ % std::size(soundNames)]);
  tapCallback_();
}

std::vector<Ref<TapItem>> TapManager::Beside(Ref<RotateItem> turner) const {
  std::vector<Ref<TapItem>> blocks;
  for (E_TapeDirection side : clockwise)
    if (const Cell cell = turner->Where().Next(side); board_.Has(cell, Piece::Arrow))
      blocks.push_back(nodes_.at(board_.At(cell)->home).Get<TapItem>());
  return blocks;
}

void TapManager::TurnAround(Ref<RotateItem> turner) {
  if (turner->IsTurning()) return;
  const Cell middle = turner->Where();
  const std::vector<Ref<TapItem>> carried = Beside(turner);
  // The links must show the neighbours from before the turn, because Execute then rotates them.
  // After board_.Turn, they would show the new neighbours and be a quarter turn ahead.
  turner->CheckBlock();
  // A refused turn ends here, before tapCallback_, so it doesn't count as a move.
  if (!board_.Turn(middle)) return turner->ShowRedTip();
  turner->Execute();
  for (Ref<TapItem> block : carried) {
    const Cell from = block->Where();
    // A quarter turn clockwise, with y growing downwards. Around (2, 2), the block above at (2, 1)
    // goes to (3, 2) on the right, and the one at (3, 2) goes to (2, 3) below.
    block->CarryTo({middle.x - (from.y - middle.y), middle.y + (from.x - middle.x)});
  }
  tapCallback_();
}

Node TapManager::DueTurner() const {
  constexpr int others = 3;  // how many other orientations a turning block has
  if (IsAnyMoving() || board_.CanAnyLeave()) return {};
  for (Ref<RotateItem> turner : object.All<RotateItem>()) {
    // Tries the turns on a copy, so the real board stays as it is. Each turning block is tried
    // alone, up to three quarter turns, since a fourth would bring back the start. A refused turn
    // ends the attempt.
    Board turned = board_;
    for (int turns = 0; turns < others && turned.Turn(turner->Where()); turns++)
      if (turned.CanAnyLeave()) return turner;
  }
  return {};
}

void TapManager::Bump(Piece against) {
  const Node node = nodes_[against.home];
  if (auto block = node.Get<TapItem>()) block->ShowRedTip();
  if (auto turner = node.Get<RotateItem>()) turner->ShowRedTip();
  CheckBlocks();
}

void TapManager::Tap(Cell home) {
  // A start cell can be reported twice, for example if a block flies off before the hammer lands
  // and PutAway then reports it again. Only the first report erases something and reaches the
  // callback.
  if (uncleared_.erase(home)) successCallback_(uncleared_.empty());
}

// ---- Hammer and bomb

void TapManager::Strike(Ref<TapItem> block, Prop prop) {
  propAnimation_ = prop == Prop::Hammer ? UseHammerPropAction(block) : UseBombPropAction(block);
  onStrike(prop);
}

Sequence TapManager::UseHammerPropAction(Ref<TapItem> block) {
  // Kept now, because the block is gone by the time PutAway needs its start cell.
  const Cell home = block->Home();
  const Node hammer = ShowProp("Hammer", block.LocalPosition());
  co_await 0.3s;
  if (block) Shatter(block);  // the block may have flown off meanwhile
  PlaySound("hammer");
  CheckBlocks();
  co_await 1s;
  PutAway(hammer, home);
}

Sequence TapManager::UseBombPropAction(Ref<TapItem> block) {
  const Cell home = block->Home();
  // The bomb takes its place from the block, so this must come before Vanish destroys the block.
  const Node bomb = ShowProp("Bomb", block.LocalPosition());
  block->Vanish();
  co_await 0.5s;
  Explode(bomb.LocalPosition());
  CheckBlocks();
  co_await 1s;
  PutAway(bomb, home);
}

Node TapManager::ShowProp(std::string_view name, Vec place) {
  Node prop = ShowEffect(name, place);
  prop.Get<Puppet>()->Play("strikes");
  return prop;
}

void TapManager::PutAway(Node prop, Cell struck) {
  prop.Destroy();
  Tap(struck);
  FinishProp();
}

void TapManager::Explode(Vec place) {
  for (Ref<TapItem> block : object.All<TapItem>()) {
    const Vec way = block.LocalPosition() - place;
    // The larger of the two distances counts, so the reach is a square: a diagonal neighbour at
    // (1, 1) has 1 and is hit, a block two cells away has 2 and is spared. Flying blocks count
    // where they are on the screen.
    if (std::max(std::abs(way.x), std::abs(way.y)) > bombReach) continue;
    Tap(block->Home());
    Shatter(block);
  }
  ShowEffect("Blast", place).Get<Particles>()->Play();
  PlaySound("Boom");
}

void TapManager::Shatter(Ref<TapItem> block) {
  Ref<Particles> shards = ShowEffect("Shards", block.LocalPosition()).Get<Particles>();
  shards->SetColor(ColorOf(block->GetDirection()));
  shards->Play();
  // Comes last, because the shards need the position and direction of the block. It also frees the
  // block's cell on the board, so callers update the links afterwards.
  block->Vanish();
}

Node TapManager::ShowEffect(std::string_view name, Vec place) {
  Node effect = effects_.CreateCopy(templates_.Child(name));
  effect.SetLocalPosition(place);
  effect.SetScale(1);
  return effect;
}

void TapManager::FinishProp() {
  armed = Prop::None;
  propFinishedCallback_();
}
COMPONENT(TapManager);

}  // namespace TapAway
