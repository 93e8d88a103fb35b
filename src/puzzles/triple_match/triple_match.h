// Triple match. The player taps toys out of a pile and into a backpack of seven slots, where three of a kind merge.
// Cards say which are asked for. A full backpack or the clock ends the level, unless an ad gives a second chance.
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

  void SetPlayMode(GameCategoryEnum category) { curCategory_ = category; }  // before Init; else it is the game's
  Sequence Play() override;
  void Release() override;

  // ---- For its screen
  bool HasUseFor(GameData::PropId) const;               // now
  Sequence UseProp(GameData::PropId, bool isPaidByAd);  // it ends when the next one of that kind may be used
  Lasting LockClick() { return board_->LockClick(); }
  Lasting StopCountDown() { return countdown_->StopCountDown(); }
  Lasting Pause();          // both, for something that the player attends to
  Node GetGuidedItem();     // the toy to begin with
  void RemoveGuideState();  // all may be picked
  bool IsGuide = false;     // the guide is on the screen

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
  std::vector<Ref<TaskItem>> taskItems_;  // that aren't done
  std::vector<Lasting> listening_;
  TripleMatch::Holds pauses_;
  Lasting inSettings_, outOfSpace_;
  Awaitable leavingSettings_, offeringSpace_;
};

#endif
