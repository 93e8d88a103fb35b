#include "puzzles/triple_match/triple_match.h"

#include "engine/messages.h"
#include "engine/room.h"
#include "puzzles/triple_match/event_name.h"
#include "puzzles/triple_match/item_look.h"
#include "ui/InGameView/in_game_view.h"

using namespace TripleMatch;

namespace {

// One level after the other, each with toys that belong there: a cloth with something stitched on it, or a place.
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
  if (!IsMainCollection()) currentLevel_ = GameController::CurrentLevelIndex();
  const auto& levels = GameData::tripleMatchLevelList();
  if (currentLevel_ < 1 || currentLevel_ > int(levels.size()))
    co_return LogError("There is no level " + std::to_string(currentLevel_) + " of triple match");
  const GameData::DataSource_LevelTable& level = levels[currentLevel_ - 1];

  LayMat(currentLevel_);
  ListenToAll();
  backpack_->Init({this, [this] { std::exchange(offeringSpace_, OfferSpace()).Stop(); }});
  board_->Build(level, object.Get<SceneManager>(), !IsMainCollection() && currentLevel_ == 1,
                {this, &TripleMatchController::Pick});
  OpenHud(level);
  if (!IsMainCollection())
    countdown_->StartCountDown(level.Time, {this, [this](int left) { hud_->UpdateDownTimeEvent(left); }});
  AdjustForBanner(Global::IsBannerActive);
  helping_ = HelpFindLast();
}

void TripleMatchController::Release() {
  listening_.clear();
  ViewController::CloseView(hud_);
}

// ---- Setting out

void TripleMatchController::LayMat(int level) {
  const Mat& mat = mats[(level - 1) % std::size(mats)];
  object.Child("Cloth").SetColor(mat.cloth);
  object.Get<Shadows>()->style.color = mat.shadows;
  place_ = object.Child("Room").Child(mat.picture);
  place_.Show();
}

void TripleMatchController::ListenToAll() {
  using Self = TripleMatchController;
  using enum EventName;
  listening_ = {Listen<std::string, bool>(CollectItemEvent, {this, &Self::UpdateTaskItemInfo}),
                Listen<std::string>(UpdateCollectNum, {this, &Self::UpdateTaskItemNum}),
                Listen<std::string>(CombineItemEvent, {this, &Self::CompleteTaskItem}),
                Listen(EventName::WillGameFinish, {this, &Self::OnWillGameFinish}),
                Listen<bool>("ShowBanner", {this, &Self::AdjustForBanner})};
}

void TripleMatchController::OpenHud(const GameData::DataSource_LevelTable& level) {
  hud_ = ViewController::ShowView("TripleMatchView", false, {curCategory_, level}).Get<TripleMatchView>();
  taskItems_ = hud_->TaskItems();

  Callback<> toSettings(this, [this] {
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
  std::exchange(helping_, HelpFindLast()).Stop();
  std::exchange(makingRoom_, HelpMakeRoom()).Stop();
  if (!backpack_->TryPickItem(item) || !TaskFor(item->ItemName())) return;
  PlaySound("tripleMatch_collectTargetItem");
  if (WillGameFinish()) Send(EventName::WillGameFinish);
}

// One of the last three may lie below all others.
Sequence TripleMatchController::HelpFindLast() {
  while (true) {
    co_await 8s;
    int missing = 0;
    for (Ref<TaskItem> task : taskItems_) missing += task->collectNum;
    if (missing > TripleMatch::triple || pauses_.Any()) continue;
    board_->LetDeepestPeek([this](std::string_view kind) {
      const Ref<TaskItem> task = TaskFor(kind);
      return task && task->collectNum > 0;
    });
  }
}

// With one or two places left, the third of a pair shows itself until it is taken: first one that is asked for.
Sequence TripleMatchController::HelpMakeRoom() {
  while (true) {
    co_await 1s;  // what has been picked has merged by then
    if (pauses_.Any() || backpack_->Content().GetBlankCount() > 2) continue;
    std::vector<std::string> pairs;
    for (const auto& [name, count] : backpack_->Content().Lacks())
      if (count == 1) pairs.push_back(name);
    if (pairs.empty()) continue;
    const auto first = std::ranges::find_if(pairs, [this](const std::string& name) { return bool(TaskFor(name)); });
    board_->LetHighestPeek(
        [kind = first == pairs.end() ? pairs[0] : *first](std::string_view name) { return name == kind; });
    co_await 2s;
  }
}

Ref<TaskItem> TripleMatchController::TaskFor(std::string_view name) const {
  auto found = std::ranges::find(taskItems_, name, [](Ref<TaskItem> task) { return task->collectName; });
  return found == taskItems_.end() ? nullptr : *found;
}

bool TripleMatchController::WillGameFinish() const {
  return std::ranges::all_of(
      taskItems_, [this](Ref<TaskItem> task) { return task->collectNum <= backpack_->CountFlying(task->collectName); });
}

// Now nothing can go wrong, unless the player has the last ones thrown back.
Sequence TripleMatchController::OnWillGameFinish() {
  Lasting paused = Pause();
  co_await Until([this] { return !WillGameFinish(); });
}

void TripleMatchController::UpdateTaskItemInfo(std::string name, bool isAdd) {
  if (!isAdd) Send(EventName::CompleteGamePlayGuideEvent);
  Ref<TaskItem> task = TaskFor(name);
  if (!task) return;
  task->collectNum += isAdd ? 1 : -1;
  task->UpdateCollect();
}

void TripleMatchController::UpdateTaskItemNum(std::string name) {
  if (Ref<TaskItem> task = TaskFor(name)) task->UpdateCollectNum();
}

Sequence TripleMatchController::CompleteTaskItem(std::string name) {
  Ref<TaskItem> task = TaskFor(name);
  if (!task || task->collectNum > 0) co_return;
  Run(task->ShowDestroyAnim());
  std::erase(taskItems_, task);
  if (taskItems_.empty()) co_await FinishAfter(Celebrate());
  else StirSleeper();
}

// Who sleeps below the toys gets some colour with each kind that is found.
void TripleMatchController::StirSleeper() {
  const size_t found = GameData::tripleMatchLevelList()[currentLevel_ - 1].AimType.size() - taskItems_.size();
  place_.Child("Keepsake").Get<Puppet>()->Play(found == 1 ? "stirs" : "stirs again");
}

// The other toys, also those in the tray, make room for who has slept below them.
Sequence TripleMatchController::Celebrate() {
  co_await 0.4s;  // until the last three have merged
  PlaySound("tripleMatch_itemFlyLongDistance");
  board_->ClearAway();
  backpack_->ClearAway();
  co_await 1.3s;
  ViewController::CloseView(hud_);  // the completion screen hides only one screen, and there may be the overlay
  confetti_->Play();
  place_.Child("Keepsake").Get<Puppet>()->Play("wakes");
  co_await AllOf({PlayAloud(place_, "surprises"), InviteCollected()});
}

Awaitable TripleMatchController::PlayAloud(Node puppet, std::string_view clip) {
  puppet.Get<Puppet>()->OnEvent({this, [](std::string sound) { PlaySound(SoundName::Named(sound)); }});
  return puppet.Get<Puppet>()->Play(clip);
}

// One of each kind that was asked for comes back to look on. Those that have a part in the place, which is called like
// them, do what its clip "joins" says.
Sequence TripleMatchController::InviteCollected() {
  constexpr float height = 0.285f, apart = 0.095f;  // of the screen's height
  constexpr Seconds oneByOne = 0.18s;
  const std::vector<std::string> kinds = GameData::tripleMatchLevelList()[currentLevel_ - 1].AimType;
  std::vector<Awaitable> joining;
  for (const std::string& kind : kinds)
    if (const Node part = place_.Child(kind)) joining.push_back(PlayAloud(part, "joins"));
  for (size_t i = 0; i < kinds.size(); i++) {
    const float aside = (float(i) - float(kinds.size() - 1) / 2) * apart;
    Run(BringBack(kinds[i], {Screen().width / 2 + aside * Screen().height, height * Screen().height}));
    co_await oneByOne;
  }
  co_await AllOf(joining);
}

Sequence TripleMatchController::BringBack(std::string kind, Vec seenAt) {
  constexpr float size = 1.5f, fall = 5;
  const CsvRow* row = GameData::DataSource_LevelTable::FindWithId(kind);
  if (!row) co_return;
  const Node stand = board_.Create("Collected"), part = place_.Child(kind),
             asleep = part ? part.Child("Asleep") : Node();
  const Ref<Toy> toy = stand.Create(kind).Add<Toy>();
  toy->SetName((*row)["prefab"]);
  toy.SetColor(DyeOf(*row));
  const ItemLook look(toy);
  toy.SetScale(look.endSize * size);
  toy.SetLocalAngles(look.endRot);
  toy.LocalMoveTo(Vec(), 0.4s, Ease::InQuad).From(stand.WayToLocal({0, fall})).OnEnd({this, [toy] {
                                                                                        PlaySound("boing");
                                                                                        toy->Squash(0.25f);
                                                                                      }});
  while (true) {
    const Vec seen = part ? MainCamera()->ToScreen(part.Position()) : seenAt;
    if (const std::optional<Vec> place = MainCamera()->RayThrough(seen).AtHeight(size / 2)) stand.SetPosition(*place);
    if (!part) co_return;
    stand.Show(part.IsShown());
    stand.SetLocalAngles(part.LocalAngles());
    stand.SetScale(part.Scale());
    if (asleep && asleep.IsShown()) toy->SetName("sleepy" + kind);
    co_await NextFrame;
  }
}

// ---- Out of space

Sequence TripleMatchController::OfferSpace() {
  Lasting stopped = StopCountDown();
  co_await 1s;
  co_await Until([this] { return !pauses_.Any() && !ViewController::FindView("TimeUpView"); });  // one thing at a time
  if (!backpack_->IsFull() || GameController::IsLost()) co_return;
  outOfSpace_ = Pause();
  ViewController::ShowView("OutOfSpaceView", false,
                           {{this, &TripleMatchController::OnOutOfSpaceAnswer}, HasFreeUndo()});
}

void TripleMatchController::OnOutOfSpaceAnswer(bool goesOn) {
  if (!goesOn) return ShowFailure();
  outOfSpace_.Stop();
  Run(UseProp(GameData::PropId::Undo, !HasFreeUndo()));
}

bool TripleMatchController::HasFreeUndo() {
  return IsUnlocked(GameData::PropId::Undo) && Owned(GameData::PropId::Undo) > 0;
}
COMPONENT(TripleMatchController);
