#include "puzzles/tap_away/TapToUnlock/tap_manager.h"

#include "engine/store/enum_names.h"
#include "levels/toolkit/guide/stirring.h"
#include "puzzles/scale.h"

namespace TapAway {

namespace {

constexpr float bombReach = 1.45f;  // cells: into the eight around it

}  // namespace

void TapManager::LayOut(const Layout& layout) {
  ResetTapManager();
  for (Node holder : {object, effects_}) {
    holder.SetPosition(layout.corner);
    holder.SetScale(layout.blockWidth);
  }
  board_ = layout.board;
  for (const auto& [cell, piece] : board_.pieces) Place(cell, piece);
  EnableTouchInput();
}

void TapManager::ResetTapManager() {
  if (propAnimation_.IsRunning()) propAnimation_.Stop(), FinishProp();
  lastOnes_->Stay();
  for (Node holder : {object, effects_})
    for (Node thing : holder.Children()) thing.Destroy();
  things_.clear();
  uncleared_.clear();
  waiting_.clear();
  strokes_->Forget();
  soundIndex_ = 0;
}

void TapManager::Place(Cell cell, Piece piece) {
  Node thing = things_[cell] = object.CreateCopy(templates_.Child(NameOf(piece.kind)));
  thing.SetName(cell.Name());
  thing.SetLocalPosition(PlaceOf(cell));
  thing.SetScale(1);
  if (auto turner = thing.Get<RotateItem>()) turner->StandOn(board_, cell);
  Ref<TapItem> block = thing.Get<TapItem>();
  if (!block) return;
  block->StandOn(board_, cell);
  block->onBump = {this, &TapManager::Bump};
  block->onLeave = {this, [=, this](std::optional<Piece> slide) {
                      if (slide) things_[slide->home].Get<Slide>()->Swallow(piece.direction);
                      Tap(cell);
                    }};
  Add(cell);
}

bool TapManager::IsAnyMoving() const {
  return std::ranges::any_of(object.All<TapItem>(), [](Ref<TapItem> block) { return block->CanMove(); });
}

void TapManager::CheckBlocksSoon() {
  After(0.1s, [this] { CheckBlocks(); });
}

void TapManager::CheckBlocks() {
  for (Ref<RotateItem> turner : object.All<RotateItem>())
    if (!turner->IsTurning()) turner->CheckBlock();
}

// ---- Moves

void TapManager::HandleFingerDown(const Finger& finger) {
  IgnoreFinger();  // two thumbs take turns, and one comes down before the other is up
  const auto touched = Pick(finger.position);
  strokes_->Begin(finger, touched.empty() ? nullptr : touched[0].Get<Runner>());
  if (!touched.empty()) DoColliderAction(touched[0]);
}

void TapManager::EveryFrame(Seconds) {
  DoWhatHadToWait();
  if (armed != Prop::None || propAnimation_.IsRunning()) return;
  strokes_->Take({this, [this](Ref<Runner> block) { SendOff(block.Get<TapItem>()); }});
}

void TapManager::DoColliderAction(Node touched) {
  if (MustWait(touched)) {
    if (!std::ranges::count(waiting_, touched)) waiting_.push_back(touched);
    return;
  }
  if (Ref<TapItem> block = touched.Get<TapItem>()) {
    if (propAnimation_.IsRunning()) return;
    if (armed == Prop::Hammer) propAnimation_ = UseHammerPropAction(block);
    else if (armed == Prop::Bomb) propAnimation_ = UseBombPropAction(block);
    else Move(block);
  } else if (Ref<RotateItem> turner = touched.Get<RotateItem>(); turner && armed == Prop::None) {
    TurnAround(turner);
  } else if (Ref<Slide> slide = touched.Get<Slide>()) {
    ShowWhomItSwallows(slide);
  } else if (Ref<Puppet> onlooker = touched.Get<Puppet>()) {
    onlooker->Play("cheers");
  }
}

// Nothing is pressed while it is carried, and only what rests can be carried.
bool TapManager::MustWait(Node touched) const {
  if (Ref<TapItem> block = touched.Get<TapItem>()) return block->IsCarried();
  Ref<RotateItem> turner = touched.Get<RotateItem>();
  return turner && !turner->IsTurning() &&
         std::ranges::any_of(Beside(turner), [](Ref<TapItem> block) { return !block->IsAtRest(); });
}

void TapManager::DoWhatHadToWait() {
  while (!waiting_.empty() && (!waiting_[0] || !MustWait(waiting_[0]))) {
    const Node touched = waiting_[0];
    waiting_.erase(waiting_.begin());
    if (touched) DoColliderAction(touched);
  }
}

void TapManager::ShowWhomItSwallows(Ref<Slide> slide) {
  slide->Gape();
  for (Ref<TapItem> block : object.All<TapItem>())
    if (const auto ahead = board_.FirstOnWay(block->Where(), block->GetDirection());
        ahead && things_[board_.At(*ahead)->home] == slide)
      block->Stir();
}

// However many leave at one touch, it is one move.
void TapManager::Move(Ref<TapItem> block) {
  if (!bringsRows || !strokes_->BringRow(block.Get<Runner>())) SendOff(block);
  tapCallback_();
}

void TapManager::SendOff(Ref<TapItem> block) {
  if (!Press(block)) SayWhatHelps();
  else if (IsTheRestRoutine()) lastOnes_->Follow({this, [this](Ref<Runner> next) { Press(next.Get<TapItem>()); }});
}

void TapManager::SayWhatHelps() {
  whenBlocked();
  if (Node turner = DueTurner()) Stir(turner);
}

Node TapManager::DueTurner() const {
  constexpr int others = 3;  // ways that a turning block can stand
  if (IsAnyMoving() || board_.FirstToLeave()) return {};
  for (Ref<RotateItem> turner : object.All<RotateItem>()) {
    Board turned = board_;
    for (int turns = 0; turns < others && turned.Turn(turner->Where()); turns++)
      if (turned.FirstToLeave()) return turner;
  }
  return {};
}

bool TapManager::Press(Ref<TapItem> block) {
  const bool isFree = block->Press();
  if (!isFree) return false;
  PlaySound(scale[soundIndex_++ % std::size(scale)]);
  CheckBlocksSoon();
  whenFree();
  return true;
}

// For who has sent off many
bool TapManager::IsTheRestRoutine() const {
  constexpr int many = 10;
  return soundIndex_ >= many && lastOnes_->AreFew(int(things_.size())) && board_.CanAllLeave();
}

std::vector<Ref<TapItem>> TapManager::Beside(Ref<RotateItem> turner) const {
  std::vector<Ref<TapItem>> blocks;
  for (E_TapeDirection side : clockwise)
    if (const Cell cell = turner->Where().Next(side); board_.Has(cell, Piece::Arrow))
      blocks.push_back(things_.at(board_.At(cell)->home).Get<TapItem>());
  return blocks;
}

void TapManager::TurnAround(Ref<RotateItem> turner) {
  if (turner->IsTurning()) return;
  const std::vector<Ref<TapItem>> carried = Beside(turner);
  turner->CheckBlock();
  if (!board_.Turn(turner->Where())) return turner->ShowRedTip();
  turner->Execute();
  for (Ref<TapItem> block : carried) {
    const Cell from = block->Where(), middle = turner->Where();
    block->CarryTo({middle.x - (from.y - middle.y), middle.y + (from.x - middle.x)});
  }
  CheckBlocksSoon();
  tapCallback_();
}

void TapManager::Bump(Piece against) {
  const Node thing = things_[against.home];
  if (auto block = thing.Get<TapItem>()) block->ShowRedTip();
  if (auto turner = thing.Get<RotateItem>()) turner->ShowRedTip();
  CheckBlocks();
}

void TapManager::Tap(Cell home) {
  if (uncleared_.erase(home)) successCallback_(uncleared_.empty());
}

// ---- Props

Sequence TapManager::UseHammerPropAction(Ref<TapItem> block) {
  const Cell home = block->Home();
  const Node hammer = ShowProp("Hammer", block.LocalPosition());
  co_await 0.3s;
  if (block) Shatter(block);  // unless it has flown off meanwhile
  PlaySound("hammer");
  CheckBlocks();
  co_await 1s;
  PutAway(hammer, home);
}

Sequence TapManager::UseBombPropAction(Ref<TapItem> block) {
  const Cell home = block->Home();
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
