/*
 * Runs a level: builds the pile, the backpack and the screen, and then reacts to events. Pick
 * hands toys to the backpack, and events change the counts on the cards; a card that is done
 * leaves taskItems_, and the last one ends the level. Pauses are Lasting values: the clock and the
 * taps stay blocked while one is held, and several may overlap.
 */
#include "puzzles/triple_match/triple_match.h"

#include "engine/messages.h"
#include "engine/room.h"
#include "puzzles/triple_match/event_name.h"
#include "ui/InGameView/in_game_view.h"

using namespace TripleMatch;

namespace {

// What the pile lies on, chosen by the level's number to match its toys: a coloured cloth with an embroidered picture,
// or a painted place.
struct Mat {
  std::string_view picture;
  Color shadows, cloth;
};
const Mat mats[] = {{"Sheep", "#a99cc6", "#c4b8f5"},
                    {"Moon", "#99c2cc", "#a8e2d4"},
                    {"Flower", "#d19eb3", "#ffc9d4"},
                    {"Picnic", "#d9a3a0"},
                    {"Toadstool", "#94a3cc", "#aed8f7"},
                    {"Beach", "#d8b27c"},
                    {"Balloon", "#99c2cc", "#a8e2d4"},
                    {"Garden", "#8fc083"},
                    {"Night", "#665ba8"},
                    {"Cloud", "#d1a98c", "#ffdcc0"}};

}  // namespace

Sequence TripleMatchController::Play() {
  if (currentLevel_ == 0) co_return LogError("Unknown triple match level");
  const GameData::DataSource_LevelTable& level = GameData::tripleMatchLevelList()[currentLevel_ - 1];

  LayMat(currentLevel_);
  ListenToAll();
  // A newer offer replaces the one still waiting and stops it, so the two can't both open the
  // dialog.
  backpack_->Init({this, [this] { std::exchange(offeringSpace_, OfferSpace()).Stop(); }});
  board_->Build(level, object.Get<SceneManager>(), !IsMainCollection() && currentLevel_ == 1,
                {this, &TripleMatchController::Pick});
  OpenHud(level);
  if (!IsMainCollection())
    countdown_->StartCountDown(level.Time, {this, [this](int left) { hud_->UpdateDownTimeEvent(left); }});
  // Appended after ListenToAll, which assigns the whole list and would drop it.
  listening_.push_back(Global::FollowBanner({this, &TripleMatchController::AdjustForBanner}));
}

void TripleMatchController::Release() {
  listening_.clear();
  ViewController::CloseView(hud_);
}

// ---- Setup

void TripleMatchController::LayMat(int level) {
  // Levels count from 1 and the mats repeat: with ten mats, level 11 gives 10 % 10 = 0, the first
  // one again.
  const Mat& mat = mats[(level - 1) % std::size(mats)];
  object.Child("Cloth").SetColor(mat.cloth);
  object.Get<Shadows>()->style.color = mat.shadows;
  object.Child("Room").Child(mat.picture).Show();
}

void TripleMatchController::ListenToAll() {
  using Self = TripleMatchController;
  using enum EventName;
  listening_ = {Listen<std::string, bool>(CollectItemEvent, {this, &Self::UpdateTaskItemInfo}),
                Listen<std::string>(UpdateCollectNum, {this, &Self::UpdateTaskItemNum}),
                Listen<std::string>(CombineItemEvent, {this, &Self::CompleteTaskItem}),
                Listen(EventName::WillGameFinish, {this, &Self::OnWillGameFinish})};
}

void TripleMatchController::OpenHud(const GameData::DataSource_LevelTable& level) {
  hud_ = ViewController::ShowView("TripleMatchView", false, {curCategory_, level}).Get<TripleMatchView>();
  taskItems_ = hud_->TaskItems();

  Callback<> toSettings(this, [this] {
    // Reopening the settings within 0.1 s cancels the pending release, which would otherwise end
    // the new pause.
    leavingSettings_.Stop();
    inSettings_ = Pause();
  });
  Callback<> fromSettings(this, [this] { leavingSettings_ = After(0.1s, [this] { inSettings_.Stop(); }); });
  if (auto overlay = ViewController::GetView<InGameView>("InGameView"))
    overlay->SetBackCallback(toSettings, fromSettings);
  else hud_->SetBackCallback(toSettings, fromSettings);
}

void TripleMatchController::AdjustForBanner(bool isActive) {
  backpack_->AdjustForBanner(isActive);
  if (hud_) hud_->AdjustForBanner(isActive);
}

Lasting TripleMatchController::Pause() {
  // The callback itself does nothing; it owns the three holds, which last as long as it does.
  return Lasting([held = std::array{pauses_.Take(), StopCountDown(), LockClick()}] {});
}

Node TripleMatchController::GetGuidedItem() {
  const Items items = board_->GetAllItems();
  if (items.empty()) return {};
  items[0]->IsGuide = false;
  return items[0];
}

void TripleMatchController::RemoveGuideState() {
  for (Ref<Item> item : board_->GetAllItems()) item->IsGuide = false;
}

// ---- Winning

void TripleMatchController::Pick(Ref<Item> item) {
  // TryPickItem comes first because it does the picking: toys that no card asks for must go into
  // the backpack too.
  if (!backpack_->TryPickItem(item) || !TaskFor(item->ItemName())) return;
  PlaySound("tripleMatch_collectTargetItem");
  if (WillGameFinish()) Send(EventName::WillGameFinish);
}

Ref<TaskItem> TripleMatchController::TaskFor(std::string_view name) const {
  auto found = std::ranges::find(taskItems_, name, [](Ref<TaskItem> task) { return task->collectName; });
  return found == taskItems_.end() ? nullptr : *found;
}

bool TripleMatchController::WillGameFinish() const {
  // collectNum is what is still to collect. With 3 left and 3 in flight the test holds; with no
  // cards left it holds as well, so the pause of OnWillGameFinish lasts through the celebration.
  return std::ranges::all_of(
      taskItems_, [this](Ref<TaskItem> task) { return task->collectNum <= backpack_->CountFlying(task->collectName); });
}

// Called when the last toys that the level asks for are flying to the backpack. Pauses the game, so that the level
// can't be lost any more. If an undo throws them back, the game continues.
Sequence TripleMatchController::OnWillGameFinish() {
  Lasting paused = Pause();
  co_await Until([this] { return !WillGameFinish(); });
}

void TripleMatchController::UpdateTaskItemInfo(std::string name, bool isAdd) {
  if (!isAdd) Send(EventName::CompleteGamePlayGuideEvent);
  Ref<TaskItem> task = TaskFor(name);
  if (!task) return;
  // The number counts down to 0, so isAdd means that one more toy has to be collected again.
  task->collectNum += isAdd ? 1 : -1;
  task->UpdateCollect();
}

void TripleMatchController::UpdateTaskItemNum(std::string name) {
  if (Ref<TaskItem> task = TaskFor(name)) task->UpdateCollectNum();
}

Sequence TripleMatchController::CompleteTaskItem(std::string name) {
  Ref<TaskItem> task = TaskFor(name);
  // One merged triple isn't enough for a card that asks for 6 toys: 3 are left, so the card stays.
  if (!task || task->collectNum > 0) co_return;
  Run(task->ShowDestroyAnim());
  // Removed at once while the animation runs on, so TaskFor no longer finds the card.
  std::erase(taskItems_, task);
  if (taskItems_.empty()) co_await FinishAfter(Celebrate());
}

Sequence TripleMatchController::Celebrate() {
  confetti_->Play();
  co_await 1.5s;
  ViewController::CloseView(hud_);  // the completion screen hides only the top screen, which may be the overlay
}

// ---- Out of space

Sequence TripleMatchController::OfferSpace() {
  // Keeps the clock still during the wait; outOfSpace_ takes its own hold before this one ends.
  Lasting stopped = StopCountDown();
  co_await 1s;
  // Wait until other dialogs are closed.
  co_await Until([this] { return !pauses_.Any() && !ViewController::FindView("TimeUpView"); });
  // A merge or an undo during the wait may have made room.
  if (!backpack_->IsFull() || GameController::IsLost()) co_return;
  outOfSpace_ = Pause();
  ViewController::ShowView("OutOfSpaceView", false, {{this, &TripleMatchController::OnOutOfSpaceAnswer}});
}

void TripleMatchController::OnOutOfSpaceAnswer(bool hasWatched) {
  if (!hasWatched) return ShowFailure();
  // The pause ends before the undo, which leaves the player's count of that prop as it is because
  // the ad paid for it.
  outOfSpace_.Stop();
  Run(UseProp(GameData::PropId::Undo, true));
}

COMPONENT(TripleMatchController);
