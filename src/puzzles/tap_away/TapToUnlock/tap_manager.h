// The board of the tap-away puzzle on the screen. Each touch makes a move, or uses the hammer or the bomb.
#ifndef PUZZLES_TAP_AWAY_TAP_TO_UNLOCK_TAP_MANAGER_H
#define PUZZLES_TAP_AWAY_TAP_TO_UNLOCK_TAP_MANAGER_H

#include <set>

#include "data/tap_away/level_file.h"
#include "levels/toolkit/touch/waiting_taps.h"
#include "puzzles/tap_away/TapToUnlock/tap_items.h"

namespace TapAway {

class TapManager : public Component {
 public:
  void LayOut(const Layout&);  // replaces the current board
  int GetRemindingItem() const { return int(uncleared_.size()); }
  bool IsAnyMoving() const;  // also true while the hammer or the bomb is in use
  void CheckBlocks();        // updates the links of all turning blocks that are at rest
  Node DueTurner() const;    // if no arrow can leave, a turning block that can free one; else empty

  enum class Prop { None, Hammer, Bomb };
  Prop armed = Prop::None;

  void TapCallback(Callback<> moved) { tapCallback_ = std::move(moved); }
  // Called when an arrow block is cleared; true if it was the last.
  void TapAwaySuccess(Callback<bool> cleared) { successCallback_ = std::move(cleared); }
  void PropUseFinished(Callback<> finished) { propFinishedCallback_ = std::move(finished); }
  Callback<Prop> onStrike;  // called when the hammer or the bomb is used up

 private:
  struct Touch {
    Node node;
    Prop with;  // the hammer or bomb that was armed when the finger went down, if any
    bool operator==(const Touch&) const = default;
  };

  void ResetTapManager();
  void Place(Cell, Piece);
  void HandleFingerDown(const Finger&) override;
  void EveryFrame(Seconds) override;
  bool MustWait(Node touched) const;
  void DoColliderAction(const Touch&);
  void SendOff(Ref<TapItem>);
  void Strike(Ref<TapItem>, Prop);
  std::vector<Ref<TapItem>> Beside(Ref<RotateItem>) const;
  void TurnAround(Ref<RotateItem>);
  void Bump(Piece against);
  void Add(Cell home) { uncleared_.insert(home); }
  void Tap(Cell home);  // called when the block with this start cell is cleared

  Sequence UseHammerPropAction(Ref<TapItem>);
  Sequence UseBombPropAction(Ref<TapItem>);
  Node ShowProp(std::string_view name, Vec place);
  void PutAway(Node prop, Cell struck);
  void Explode(Vec place);
  void Shatter(Ref<TapItem>);
  Node ShowEffect(std::string_view name, Vec place);
  void FinishProp();

  // Templates and effects are siblings of this node, because all children of this node must be pieces.
  Node templates_ = object.Parent().Child("Templates"), effects_ = object.Parent().Child("Effects");

  Board board_;
  std::map<Cell, Node> nodes_;  // nodes by start cell
  std::set<Cell> uncleared_;    // start cells of the arrow blocks; a set, so that none counts twice
  WaitingTaps<Touch> waiting_;
  size_t soundIndex_ = 0;
  Sequence propAnimation_;
  Callback<> tapCallback_, propFinishedCallback_;
  Callback<bool> successCallback_;
};

}  // namespace TapAway
#endif
