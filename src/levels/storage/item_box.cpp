#include "levels/storage/item_box.h"

#include <numbers>

#include "engine/random.h"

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
  return object.MoveTo({.x = 0}, time, ease).From({.x = BeyondRightEdge(object)});
}

Sequence ItemBox::Tap() {
  object.ScaleTo(squeeze_, 0.1s);
  co_await 0.1s;
  for (int i = 0; i < handful_ && thrown_ < packed_.size(); i++) Run(Throw(TakeOut()));
  object.ScaleTo(1, 0.1s);
  co_await 0.1s;
  co_await LeaveIfEmpty();
}

Sequence ItemBox::Pour(Finger finger) {
  constexpr Seconds longestTap = 0.3s;
  co_await Tap();
  co_await longestTap;
  while (!isLeaving_ && std::ranges::count(Fingers(), finger.index, &Finger::index)) co_await Tap();
}

void ItemBox::LetPeep() {
  for (const Packed& packed : packed_) packed.item.Get<Collider>()->SetEnabled(true);
}

Node ItemBox::Next() const { return thrown_ < packed_.size() ? Node(packed_[thrown_].item) : object; }

bool ItemBox::GiveOut(Ref<Item> item) {
  if (item.Parent() != object) return false;
  object.ScaleTo(squeeze_, 0.1s).ThereAndBack();
  const auto first = packed_.begin() + thrown_, given = std::ranges::find(packed_, item, &Packed::item);
  std::rotate(first, given, given + 1);
  TakeOut();
  Run(LeaveIfEmpty());
  return true;
}

bool ItemBox::HearOfDrop(Ref<Item> item) {
  Rect area = object.Bounds();
  area.height += Picker::UsualHeight();  // by which it was lifted
  if (!object.IsShown() || area.OverlapArea(item.Bounds()) == 0) return false;
  Run(Throw(item));
  return true;
}

Sequence ItemBox::LeaveIfEmpty() {
  if (thrown_ < packed_.size() || std::exchange(isLeaving_, true)) co_return;
  co_await object.MoveTo({.x = BeyondRightEdge(object)}, 0.5s, leaveEase_);
  object.Hide();
}

Ref<Item> ItemBox::TakeOut() {
  auto [item, parent] = packed_[thrown_++];
  item.SetParent(parent);
  item.SetScale(item->originScale);
  item.SetLayer(Layer::Mid);  // before all that is put away
  item.SetOrder(thrown_);
  item.Show();
  return item;
}

Sequence ItemBox::Throw(Ref<Item> item) {
  PlaySound("book_click_1", 1, true);
  item.Get<Collider>()->SetEnabled(false);  // so that it takes no tap that is meant for the box
  Shrink(item);
  co_await item.MoveTo(FreeSpot() - item->shift * SizeOutside(item), 0.3s);
  item.Get<Collider>()->SetEnabled(true);
}

float ItemBox::SizeOutside(Ref<Item> item) const { return std::min(1.f, tallest_ / item.SpriteSize().y); }

Tween ItemBox::Shrink(Ref<Item> item) const {
  constexpr Seconds time = 0.35s;  // one that is let go grows meanwhile to its own size, which takes less
  return item.ScaleTo(item->originScale * SizeOutside(item), time);
}

// Of a few that chance names, the one furthest from the box and from where others have landed
Vec ItemBox::FreeSpot() {
  constexpr int tries = 50;
  auto room = [this](Vec spot) {
    float least = Length(object.Position() - spot);
    for (Vec taken : landed_) least = std::min(least, Length(taken - spot));
    return least;
  };
  std::vector<Vec> spots;
  for (int i = 0; i < tries; i++) {
    const float angle = Random::Real(0, 2 * std::numbers::pi);
    spots.push_back(middle_ + Vec(std::cos(angle) * Random::Real(0, randomRadius_.x),
                                  std::sin(angle) * Random::Real(0, randomRadius_.y)));
  }
  return landed_.emplace_back(*std::ranges::max_element(spots, {}, room));
}

void ItemBox::ShootAll() {
  while (thrown_ < packed_.size()) {
    Ref<Item> item = TakeOut();
    item.SetPosition(middle_);
    item.Get<Collider>()->SetEnabled(true);
  }
}

void ItemBox::DrawDebug() { DrawOutline(Rect::Around(middle_, randomRadius_ * 2), "#FF0000"); }
COMPONENT(ItemBox);
