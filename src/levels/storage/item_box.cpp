#include "levels/storage/item_box.h"

#include <numbers>

#include "engine/random.h"
#include "levels/toolkit/guide/reminder.h"

void ItemBox::Fill(const std::vector<Ref<Item>>& items) {
  for (Ref<Item> item : items) {
    packed_.push_back({item, item.Parent()});
    item.Get<Collider>()->SetEnabled(false);
    item.SetParent(object);
  }
}

void ItemBox::FillAtRandom(std::vector<Ref<Item>> items) {
  Random::Shuffle(items);
  Fill(items);
}

Tween ItemBox::ComeIn(Seconds time, Ease ease) {
  object.Show();
  Run(RemindOfTap());
  return object.MoveTo({.x = 0}, time, ease).From({.x = BeyondRightEdge(object)});
}

// Reminds the player of the box when everything that came out of it is put away.
Sequence ItemBox::RemindOfTap() {
  auto isPutAway = [](const Packed& packed) { return bool(packed.item->place); };
  Lasting reminder = Remind([=, this] {
    if (!std::ranges::all_of(std::span(packed_).first(thrown_), isPutAway)) return NextMove();
    return NextMove{.node = object, .done = float(thrown_)};
  });
  co_await Until([this] { return thrown_ == packed_.size(); });
}

Sequence ItemBox::Tap() {
  object.ScaleTo(squeeze_, 0.1s);
  co_await 0.1s;
  if (thrown_ < packed_.size()) Run(Throw(TakeOut()));
  object.ScaleTo(1, 0.1s);
  co_await 0.1s;
  if (thrown_ < packed_.size() || std::exchange(isLeaving_, true)) co_return;
  co_await object.MoveTo({.x = BeyondRightEdge(object)}, 0.5s, leaveEase_);
  object.Hide();
}

Ref<Item> ItemBox::TakeOut() {
  auto [item, parent] = packed_[thrown_++];
  item.SetParent(parent);
  item->initPos = {};  // forgets its position in the box; the first pick-up sets a new one
  item.SetScale(item->originScale);
  item.SetLayer(Layer::Mid);  // in front of everything that was put away
  item.SetOrder(thrown_);
  item.Show();
  return item;
}

Sequence ItemBox::Throw(Ref<Item> item) {
  PlaySound("book_click_1", 1, true);
  float angle = Random::Float(0, 2 * std::numbers::pi);
  Vec aside{std::cos(angle) * Random::Float(0, 1), std::sin(angle) * Random::Float(0, 1)};
  const Vec inRow(apart_ * (float(thrown_) - float(packed_.size() + 1) / 2), 0);
  co_await item.MoveTo(middle_ + inRow + aside * randomRadius_ - item->shift, 0.3s);
  item.Get<Collider>()->SetEnabled(true);
}

void ItemBox::ShootAll() {
  while (thrown_ < packed_.size()) {
    Ref<Item> item = TakeOut();
    item.SetPosition(middle_);
    item.Get<Collider>()->SetEnabled(true);
  }
}

void ItemBox::DrawDebug() { DrawOutline(Rect::Around(middle_, Vec(2, 2) * randomRadius_), "#FF0000"); }
COMPONENT(ItemBox);
