// Animates the toys in the backpack, and reports when they land and merge.
#ifndef PUZZLES_TRIPLE_MATCH_BACKPACK_MANAGER_H
#define PUZZLES_TRIPLE_MATCH_BACKPACK_MANAGER_H

#include "puzzles/triple_match/backpack.h"
#include "puzzles/triple_match/item.h"
#include "puzzles/triple_match/scene_manager.h"

namespace TripleMatch {

class BackpackManager : public Component {
 public:
  void Init(Callback<> onFull) { onFull_ = std::move(onFull); }
  void AdjustForBanner(bool isActive);

  bool TryPickItem(Ref<Item>);  // returns false if there is no room
  bool CanUndo() const;
  void UseUndo() { undoing_ = UndoAllItem(); }  // throws all toys back onto the pile

  const Backpack<Ref<Item>>& Content() const { return backpack_; }
  int CountFlying(std::string_view name) const;
  bool IsFull() const { return backpack_.IsFull() && !undoing_.IsRunning(); }

 private:
  void UpdatePos(bool doAnimation);
  void UpdateTips(std::string_view picked = {});
  void OnLanded(const std::string& name);
  void CheckCombine(const std::string& name);
  Sequence Combine(std::array<int, triple> slots);
  void CheckGameOver();
  Sequence UndoAllItem();
  void BackpackItemUndo(Ref<Item>);
  void AfterMoves(Seconds) override;

  Ref<Tray> tray_ = object.Add<Tray>();
  Ref<SceneManager> area_ = object.Add<SceneManager>();
  Backpack<Ref<Item>> backpack_;
  int merges_ = 0;  // merge animations in progress
  Awaitable undoing_;
  Callback<> onFull_;
};

}  // namespace TripleMatch
#endif
