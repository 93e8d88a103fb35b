// The board of the tap-away on the screen. It makes a move of each touch, or the use of a prop.
#ifndef PUZZLES_TAP_AWAY_TAP_TO_UNLOCK_TAP_MANAGER_H
#define PUZZLES_TAP_AWAY_TAP_TO_UNLOCK_TAP_MANAGER_H

#include <set>

#include "puzzles/tap_away/TapToUnlock/tap_items.h"
#include "puzzles/tap_away/level_file.h"

namespace TapAway {

class TapManager : public Component {
 public:
  void LayOut(const Layout&);  // in place of what was there
  int GetRemindingItem() const { return int(uncleared_.size()); }
  bool IsAnyMoving() const;
  void CheckBlocks();  // all turning blocks look who is beside them

  enum class Prop { None, Hammer, Bomb };
  Prop armed = Prop::None;

  Callback<> tapCallback;          // a move was made
  Callback<bool> SuccessCallback;  // an arrow is cleared: was it the last?
  Callback<> PropFinishedCallback;

 private:
  void Place(Cell, Piece);
  void HandleFingerDown(const Finger&) override;
  void DoColliderAction(Node);
  void SendOff(Ref<TapItem>);
  void TurnAround(Ref<RotateItem>);
  void Bump(Piece against);
  void Tap(Cell home);

  Sequence UseProp(Ref<TapItem>);
  void Explode(Vec place);
  void Shatter(Ref<TapItem>);
  Node ShowEffect(std::string_view name, Vec place);
  void FinishProp();

  // The pieces are its only children, so all else lies beside it.
  Node templates_ = object.Parent().Child("Templates"), effects_ = object.Parent().Child("Effects");

  Board board_;
  std::map<Cell, Node> things_;  // by their homes
  std::set<Cell> uncleared_;     // so that none counts twice
  size_t soundIndex_ = 0;
  Sequence propAnimation_;
};

}  // namespace TapAway
#endif
