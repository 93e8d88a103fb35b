// A card that shows a toy, and how many of its kind are still to be collected.
#include "puzzles/triple_match/hud.h"
#include "puzzles/triple_match/item_look.h"

namespace TripleMatch {

void TaskItem::Init(std::string name, int count) {
  collectName = std::move(name);
  collectNum = count;
  object.SetName(collectName + "Card");
  object.Show();
  ShowPortrait();
  UpdateCollect();
}

void TaskItem::ShowPortrait() {
  constexpr float pixels = 128;
  const CsvRow* row = GameData::DataSource_LevelTable::FindWithId(collectName);
  if (!row) return;
  Ref<Toy> toy = object.Child("Portrait").Add<Toy>();
  toy->SetKind(PortraitOf(*row));
  toy.SetColor(DyeOf(*row));
  if (!toy->Shape()) return;
  const ItemLook look(toy);
  toy.SetScale(look.endSize * pixels);
  toy.SetLocalAngles(look.endRot);
}

void TaskItem::UpdateCollect() {
  number_->SetNumber(collectNum);
  count_.Show(collectNum > 0);
}

void TaskItem::UpdateCollectNum() {
  glitter_->Play();
  jump_.Stop();
  jump_ = object.ScaleTo(1.1f, 0.1s).From(1.f).ThereAndBack();
}

// Turns the card over several times. Front and back are swapped while the card is seen from its edge.
Sequence TaskItem::ShowDestroyAnim() {
  auto showBack = [this](bool isBack) { completed_.Show(isBack), normal_.Show(!isBack); };
  tick_.Show();
  co_await tick_.FadeTo(1, 0.3s).From(0.f).Delay(0.1s);
  glitter_->Play();
  co_await TurnTo(90, 0.15s);
  showBack(true);
  co_await TurnTo(270, 0.3s);
  showBack(false);
  co_await TurnTo(360, 0.15s);
  stars_->Play();
  co_await TurnTo(450, 0.15s);
  showBack(true);
  co_await TurnTo(540, 0.15s);
  root_.FadeTo(0, 0.2s);
  co_await root_.ScaleTo(0.8f, 0.2s);
  object.Destroy();
}

Tween TaskItem::TurnTo(float degrees, Seconds time) {
  auto turn = [this](float now) { root_.SetLocalAngles({0, now, 0}); };
  return Change(this, std::exchange(turn_, degrees), degrees, time, turn).Eased(Ease::Linear);
}

}  // namespace TripleMatch
