/*
 * Keeps a stack of board snapshots for undo, and runs a mode in which tapped screws are removed.
 * RecordStep pushes a snapshot, and StartBack takes the newest one off and restores its bars and
 * screws. StartRemoveScrew fills loose_ and stores the callback, HandleFingerDown records a step
 * before it removes a screw, and FinishRemoveScrew ends the mode and empties loose_.
 */
#include "stock/puzzles/screw_help.h"

#include "puzzles/screw/base_level.h"

namespace ScrewPuzzle {

// ---- Undo

void ScrewHelp::RecordStep() {
  StepData& step = stepDatas_.emplace_back();
  for (Ref<Bar> bar : object.All<Bar>())
    step.barDatas.push_back({bar, bar.Position(), bar.Angles(), bar->IsInLock(), bar.IsShown()});
  for (Ref<Screw> screw : object.All<Screw>()) step.screwDatas.push_back({screw, ConnectBars(screw), screw->IsEmpty()});
  for (Ref<Key> key : object.All<Key>()) step.keyDatas.push_back({key, key->Inner().Position()});
}

void ScrewHelp::StartBack(Callback<> then) {
  // Copied, because pop_back destroys the original. Without a recorded step, at() throws.
  const StepData step = stepDatas_.at(stepDatas_.size() - 1);
  stepDatas_.pop_back();
  // Bars go back first, so that the joints are made with the bars at their recorded places.
  for (const BarData& was : step.barDatas) was.bar->ResetPos(was.pos, was.rot, was.lock, was.active);
  for (const ScrewData& was : step.screwDatas) {
    Reconnect(was.screw, was.connects);
    was.screw->SetEmpty(was.isEmpty);
  }
  then();
}

std::vector<ScrewHelp::ConnectData> ScrewHelp::ConnectBars(Ref<Screw> screw) {
  std::vector<ConnectData> connects;
  for (Ref<Hinge> joint : screw.All<Hinge>()) connects.push_back({joint->ConnectedBody(), joint->ConnectedAnchor()});
  return connects;
}

// Replaces the screw's connections. Also updates bars that are no longer held by this screw, as they may swing again.
void ScrewHelp::Reconnect(Ref<Screw> screw, const std::vector<ConnectData>& connects) {
  // Read before the joints are cleared, or bars that the snapshot doesn't connect would miss their
  // UpdateState.
  std::vector<ConnectData> touched = ConnectBars(screw);
  screw->ClearAllJoint(false);
  for (const ConnectData& connect : connects) {
    if (!connect.bar) continue;
    screw->Connect(connect.bar.Get<Bar>(), connect.archor);
    if (!std::ranges::count(touched, connect.bar, &ConnectData::bar)) touched.push_back(connect);
  }
  for (const ConnectData& connect : touched)
    if (connect.bar) connect.bar.Get<Bar>()->UpdateState(false);
}

// ---- Removing screws

void ScrewHelp::StartRemoveScrew(Remover onFinish) {
  remove_ = std::move(onFinish);
  object.Get<ScrewPuzzleGame>()->CancelSelect();  // otherwise the selected screw could be placed after its removal
  object.Get<BaseLevel>()->isInHammerState = true;
  for (Ref<Screw> screw : object.All<Screw>())
    if (!screw->IsEmpty() && !screw->IsLock()) loose_.emplace_back(screw)->ShowHint(true);
  EnableTouchInput();
}

void ScrewHelp::FinishRemoveScrew() {
  DismissTouchInput();
  object.Get<BaseLevel>()->isInHammerState = false;
  for (Ref<Screw> screw : std::exchange(loose_, {})) screw->ShowHint(false);
}

void ScrewHelp::HandleFingerDown(const Finger& finger) {
  const Ref<Screw> screw = First<Screw>(CollidersNear(finger.WorldPoint(), 0.2));
  // Ignores a tap that hits no removable screw. A tapped screw leaves the list, so a second tap
  // can't remove it again.
  if (!std::erase(loose_, screw)) return;
  RecordStep();
  remove_(screw.Position(), {this, [screw] { screw->Hide(), PlaySound("Reduce"); }});
}

}  // namespace ScrewPuzzle
