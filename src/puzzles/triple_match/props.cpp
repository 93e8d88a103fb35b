// The four props. A prop that would have no effect isn't used up: Undo with an empty backpack, or Snowflake while the
// clock is stopped.
#include "engine/messages.h"
#include "engine/random.h"
#include "puzzles/triple_match/event_name.h"
#include "puzzles/triple_match/triple_match.h"

using namespace TripleMatch;
using GameData::PropId;

bool TripleMatchController::HasUseFor(PropId id) const {
  switch (id) {
    case PropId::Magnet: return !UserMagnet().empty();
    case PropId::Undo: return backpack_->CanUndo();
    case PropId::Fan: return true;
    case PropId::Snowflake: return !countdown_->IsStopped();
    default: return false;
  }
}

Sequence TripleMatchController::UseProp(PropId id, bool isPaidByAd) {
  if (!HasUseFor(id)) co_return;
  if (!isPaidByAd) {
    UserData::SetPropDataDefaultCount(NameOf(id), UserData::GetPropDataDefaultCount(NameOf(id)) - 1);
    Send(EventName::UpdatePropCountEvent);
  }
  if (id == PropId::Magnet) {
    for (Ref<Item> item : UserMagnet()) Pick(item);
    co_await 0.5s;
  } else if (id == PropId::Undo) {
    backpack_->UseUndo();
    co_await 0.3s;
  } else if (id == PropId::Fan) {
    Run(UseFan());
    co_await 2s;
  } else if (id == PropId::Snowflake) {
    Lasting stopped = StopCountDown();
    co_await hud_->ShowFrozenEffect(5s);
  }
}

// The toys that the magnet collects: the rest of a triple that has begun, or else a whole triple. Only kinds that the
// level asks for.
Items TripleMatchController::UserMagnet() const {
  for (const auto& [name, count] : backpack_->Content().Lacks())
    if (Items rest = board_->GetItems(name, count); TaskFor(name) && !rest.empty()) return rest;
  if (backpack_->Content().GetBlankCount() < triple) return {};
  std::vector<Ref<TaskItem>> tasks = taskItems_;
  Random::Shuffle(tasks);
  for (Ref<TaskItem> task : tasks)
    if (Items three = board_->GetItems(task->collectName, triple); !three.empty()) return three;
  return {};
}

Sequence TripleMatchController::UseFan() {
  pinwheel_->OnEvent({this, [this](std::string) {
                        for (Ref<Item> item : board_->GetAllItems()) item->Jump();
                      }});
  pinwheel_.Show();
  pinwheel_.Child("Gust").Get<Particles>()->Play();
  Lasting blowing = PlaySound("fan", Looping);
  co_await pinwheel_->Play("blows");
  pinwheel_.Hide();
}
