// The board of the tap-away on the screen. It makes a move of each touch, or the use of a prop.
#ifndef PUZZLES_TAP_AWAY_TAP_TO_UNLOCK_TAP_MANAGER_H
#define PUZZLES_TAP_AWAY_TAP_TO_UNLOCK_TAP_MANAGER_H

#include <set>

#include "data/tap_away/level_file.h"
#include "levels/toolkit/touch/waiting_taps.h"
#include "puzzles/tap_away/TapToUnlock/tap_items.h"

namespace TapAway {

class TapManager : public Component {
 public:
  void LayOut(const Layout&);  // in place of what was there
  int GetRemindingItem() const { return int(uncleared_.size()); }
  bool IsAnyMoving() const;  // or being struck
  void CheckBlocks();        // all turning blocks look who is beside them
  Node DueTurner() const;    // no arrow can leave before it has turned

  enum class Prop { None, Hammer, Bomb };
  Prop armed = Prop::None;

  void TapCallback(Callback<> moved) { tapCallback_ = std::move(moved); }
  void TapAwaySuccess(Callback<bool> cleared) { successCallback_ = std::move(cleared); }  // an arrow: was it the last?
  void PropUseFinished(Callback<> finished) { propFinishedCallback_ = std::move(finished); }
  Callback<Prop> onStrike;  // from now on it is used up

 private:
  struct Touch {
    Node thing;
    Prop with;  // what was armed then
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
  void Tap(Cell home);  // that block is cleared

  Sequence UseHammerPropAction(Ref<TapItem>);
  Sequence UseBombPropAction(Ref<TapItem>);
  Node ShowProp(std::string_view name, Vec place);
  void PutAway(Node prop, Cell struck);
  void Explode(Vec place);
  void Shatter(Ref<TapItem>);
  Node ShowEffect(std::string_view name, Vec place);
  void FinishProp();

  // The pieces are its only children, so all else lies beside it.
  Node templates_ = object.Parent().Child("Templates"), effects_ = object.Parent().Child("Effects");

  Board board_;
  std::map<Cell, Node> things_;  // by their homes
  std::set<Cell> uncleared_;     // so that none counts twice
  WaitingTaps<Touch> waiting_;
  size_t soundIndex_ = 0;
  Sequence propAnimation_;
  Callback<> tapCallback_, propFinishedCallback_;
  Callback<bool> successCallback_;
};

}  // namespace TapAway
#endif
