#include "puzzles/screw/base_level.h"

#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/mistake_hint.h"

namespace ScrewPuzzle {

// ---- The board

void BaseLevel::Play() {
  for (Node child : object.Children()) child.Show();
  CreateHoles();
  CheckFailed();
  clickGuide_ = ShowTapGuide(object, object.ToLocal(screws_.at(0).Position()), MainCamera()->Size() / 18);
}

Node BaseLevel::CreatePart(std::string_view name, Node parent) const {
  const Node part = parent.CreateCopy(parts_.Child(name));
  part.SetLocalPosition({0, 0});
  part.Show();
  return part;
}

// Connects the bars to their screws. Bars get holes only where a screw or a locked hole is at the start.
void BaseLevel::CreateHoles() {
  bars_ = object.All<Bar>();
  std::erase_if(bars_, [](Node bar) { return !bar.IsShown(); });
  for (Ref<Bar> bar : bars_) bar->Init();
  for (Node bar : bars_)
    for (Node other : bars_)
      if (bar.ObjectLayer() != other.ObjectLayer()) IgnoreCollisions(bar.ObjectLayer(), other.ObjectLayer());
  for (Ref<Star> star : topLayer_.All<Star>()) star->Init();
  for (Ref<Key> key : object.All<Key>()) key->Init();

  for (Node place : topLayer_.Child("Places").Children()) {
    const Ref<Screw> screw = screws_.emplace_back(place.Add<ScrewRoot>()->Init());
    screw->Init();
    screw->ChangeBodySize(object.Get<ScrewPuzzleGame>()->screwBodySize);
    if (screw->IsHole() || screw->IsAd()) continue;
    for (Ref<Bar> bar : screw->CrossBar()) {
      bar->CreateHole(screw);
      if (!screw->IsEmpty()) screw->Connect(bar);
    }
  }
  for (Ref<Bar> bar : bars_) bar->UpdateState(false);
}

void BaseLevel::CheckFailed() {
  checkHolesCoroutine_.Stop();
  checkHolesCoroutine_ = WatchForDeadEnd();
}

// The level is lost after four seconds without a possible move. A swinging bar may cover the last hole for a while.
Sequence BaseLevel::WatchForDeadEnd() {
  bool couldMove = true;
  while (couldMove) {
    couldMove = false;
    const Seconds start = GameTime();
    while (GameTime() - start < 4s) {
      couldMove |= CheckHoles();
      co_await 0.3s;
    }
  }
  ViewController::ShowView("GameFailedView");
}

bool BaseLevel::CheckHoles() const {
  return screws_.empty() || std::ranges::any_of(screws_, [](Ref<Screw> place) {
           return place->IsEmpty() && !place->IsLock() && !place->IsAd() && place->IsLinedUp();
         });
}

void BaseLevel::CheckCleared() {
  if (std::ranges::none_of(bars_, &Node::IsShown)) CollectScrews(whenGone);
}

void BaseLevel::CollectScrews(Callback<> finishAction) {
  object.Get<ScrewPuzzleGame>()->SetEnabled(false);  // else a tap on the moving board could open a locked hole
  object.MoveTo(board_.Position() + Vec(0, outOfSight), 0.8s)
      .OnEnd({this, [this, finishAction] {
                const Callback<> finish = finishAction;  // a copy, because this lambda is destroyed with the board
                object.Destroy();
                finish();
              }});
}

// ---- Locks

Ref<ScrewRoot> BaseLevel::FirstLocked(ColorID color) const {
  for (Ref<Screw> screw : screws_)
    if (screw->IsLock() && screw->root->colorID == color) return screw->root;
  return nullptr;
}

Sequence BaseLevel::KeyUnlockScrew(ColorID color, Node key) {
  const Ref<ScrewRoot> root = FirstLocked(color);
  if (!root) co_return;
  if (root->state == ScrewState::LockScrew) {
    root->ClearLockFlag();
    co_await key.MoveTo(root.Position(), 0.7s);
    Run(root->RemoveLockWithAnimation());
  } else {
    key.Hide();
    root->RemoveLock();
    co_await RealTime{0.8s};
  }
  key.GetInParents<Key>().Hide();
}

void BaseLevel::ShowUseOf(Ref<Key> key) const {
  ShakeSoftly(key);
  for (Ref<Bar> bar : bars_)
    if (bar->GetColorId() == key->GetColorId()) bar->ShowFitsKey();
  if (const Ref<ScrewRoot> lock = FirstLocked(key->GetColorId())) lock->Rattle();
}

void BaseLevel::UnlockScrew(ColorID color) {
  if (Ref<ScrewRoot> root = FirstLocked(color)) root->RemoveLock();
}

// ---- Hints

void BaseLevel::ShowScrewTip() {
  const auto hole = std::ranges::find_if(screws_, [](Ref<Screw> place) { return place->IsHole(); });
  if (hole != screws_.end()) (tipScrew_ = *hole)->ShowHint(true);
}

void BaseLevel::HideScrewTip() {
  if (tipScrew_) tipScrew_->ShowHint(false);
}

COMPONENT(BaseLevel);

// ---- Taps and drags

void ScrewPuzzleGame::BeforeFirstFrame() {
  level_ = object.Get<BaseLevel>();
  level_->Play();
  EnableTouchInput();
}

void ScrewPuzzleGame::HandleFingerDown(const Finger& finger) {
  const Ref<Screw> place = Near<Screw>(finger.WorldPoint());
  if (level_->isInHammerState) return;
  if (!place) {
    if (const Ref<Key> key = Near<Key>(finger.WorldPoint())) level_->ShowUseOf(key);
    return;
  }
  if (place->IsLock()) Refuse(place), CancelSelect();
  else if (place->IsEmpty()) TapHole(place);
  else TapScrew(place);
}

// Handles a drag from a screw to a hole. The press has already lifted the screw, or lowered it if it was lifted before.
void ScrewPuzzleGame::EveryFrame(Seconds) {
  for (const Finger& finger : Fingers())
    if (finger.isSwiping && finger.isLifted)
      Bring(Near<Screw>(MainCamera()->ToWorld(finger.position - finger.swipe)), Near<Screw>(finger.WorldPoint()));
}

void ScrewPuzzleGame::Bring(Ref<Screw> screw, Ref<Screw> hole) {
  if (level_->isInHammerState || !screw || screw->IsEmpty() || screw->IsLock()) return;
  if (!hole || hole == screw) return;
  if (hole->IsLock()) return Refuse(hole), CancelSelect();
  if (!hole->IsEmpty()) return;
  if (screw != currentSelectScrew_) TapScrew(screw);
  TapHole(hole);
}

void ScrewPuzzleGame::TapHole(Ref<Screw> hole) {
  if (hole->IsAd()) {
    Run(hole->root->RemoveAd());
    return CancelSelect();
  }
  if (!currentSelectScrew_) return Refuse(hole);
  if (!hole->IsLinedUp()) {
    PlaySound("ScrewError");
    return Refuse(hole);
  }
  const std::vector<Ref<Bar>> bars = hole->CrossBar();
  std::exchange(currentSelectScrew_, nullptr)->Hide();
  hole->Show(bars);
}

// Shows why a screw can't go here: shakes the lock or hole, and flashes the bars that have no hole at this place.
void ScrewPuzzleGame::Refuse(Ref<Screw> place) {
  place->root->Rattle();
  for (Ref<Bar> bar : place->CrossBar())
    if (!place->IsLock() && !bar->HoleAt(place.Position())) bar->ShowInTheWay();
}

void ScrewPuzzleGame::TapScrew(Ref<Screw> screw) {
  const bool wasLifted = screw == currentSelectScrew_;
  CancelSelect();
  if (wasLifted) return;
  currentSelectScrew_ = screw;
  screw->Top();
  level_->DismissClickGuide();
}

void ScrewPuzzleGame::CancelSelect() {
  if (Ref<Screw> lifted = std::exchange(currentSelectScrew_, nullptr)) lifted->Down();
}

COMPONENT(ScrewPuzzleGame);

}  // namespace ScrewPuzzle
