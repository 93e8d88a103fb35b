// Triple match. The player taps toys in a pile to move them into a backpack of seven slots, where three of a kind
// merge. Cards show which toys to collect. A full backpack or the end of the time loses the level, unless an ad gives a
// second chance.
#ifndef PUZZLES_TRIPLE_MATCH_TRIPLE_MATCH_H
#define PUZZLES_TRIPLE_MATCH_TRIPLE_MATCH_H

#include "game/level.h"
#include "puzzles/triple_match/backpack_manager.h"
#include "puzzles/triple_match/board.h"
#include "puzzles/triple_match/countdown.h"
#include "puzzles/triple_match/hud.h"

class TripleMatchController : public BaseController {
 public:
  static Ref<TripleMatchController> Find() { return GameController::CurrentGameObj().Get<TripleMatchController>(); }

  // Call before Init; by default, the current category.
  void SetPlayMode(GameCategoryEnum category) { curCategory_ = category; }
  Sequence Play() override;
  void Release() override;

  // ---- For the level's screen
  bool HasUseFor(GameData::PropId) const;               // whether the prop would have an effect now
  Sequence UseProp(GameData::PropId, bool isPaidByAd);  // ends when the next prop of that kind may be used
  Lasting LockClick() { return board_->LockClick(); }
  Lasting StopCountDown() { return countdown_->StopCountDown(); }
  Lasting Pause();          // stops the clock, blocks taps, and delays the out-of-space dialog
  Node GetGuidedItem();     // the toy that the tutorial points at; unlocks it
  void RemoveGuideState();  // unlocks all toys
  bool IsGuide = false;     // the tutorial is shown

 private:
  using Item = TripleMatch::Item;
  using TaskItem = TripleMatch::TaskItem;

  bool IsMainCollection() const { return curCategory_ != GameCategoryEnum::TripleMatch; }
  void LayMat(int level);
  void OpenHud(const GameData::DataSource_LevelTable&);
  void ListenToAll();
  void AdjustForBanner(bool isActive);

  void Pick(Ref<Item>);
  Ref<TaskItem> TaskFor(std::string_view name) const;
  bool WillGameFinish() const;
  Sequence OnWillGameFinish();
  void UpdateTaskItemInfo(std::string name, bool isAdd);
  void UpdateTaskItemNum(std::string name);
  Sequence CompleteTaskItem(std::string name);
  Sequence Celebrate();

  Sequence OfferSpace();
  void OnOutOfSpaceAnswer(bool hasWatched);

  TripleMatch::Items UserMagnet() const;
  Sequence UseFan();

  const int currentLevel_ =
      GameData::IndexOf(GameCategoryEnum::TripleMatch, FromScene("TripleMatch", GameController::CurrentLevelId()));
  GameCategoryEnum curCategory_ = GameController::CurrentGameCategory();
  Ref<TripleMatch::Board> board_ = Child("Items");
  Ref<TripleMatch::BackpackManager> backpack_ = object.Add<TripleMatch::BackpackManager>();
  Ref<TripleMatch::Countdown> countdown_ = object.Add<TripleMatch::Countdown>();
  Ref<Puppet> pinwheel_ = Child("Pinwheel");
  Ref<Particles> confetti_ = Child("Confetti");

  Ref<TripleMatchView> hud_;
  std::vector<Ref<TaskItem>> taskItems_;  // the cards that aren't completed yet
  std::vector<Lasting> listening_;
  TripleMatch::Holds pauses_;
  Lasting inSettings_, outOfSpace_;
  Awaitable leavingSettings_, offeringSpace_;
};

#endif
