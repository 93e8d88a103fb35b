// Scattered objects belong together in pairs. The player drags them into a box with two slots, or taps them. The box
// carries each pair away, and comes back empty.
#include <map>

#include "engine/random.h"
#include "levels/storage/put_away_board.h"
#include "levels/toolkit/guide/mistake_hint.h"

namespace {

constexpr Seconds step = 0.3s;  // duration of each move of a piece, the lid or the box

struct MakeupChip : Component {
  int makeupIndex = FromScene("makeupIndex", 0);  // the same for both pieces of a pair
  Vec baseScale = object.Scale(), lies = object.Position();
  Ref<BoxCollider> collider = object.Add<BoxCollider>();
};
COMPONENT(MakeupChip);

// The scene has up to three layouts, named "Level1" and so on, each with a puppet "Guest". The box and its lid may have
// children of the same names, which are shown with that layout.
struct MakeupMatchController : BaseController {
  int currentLevel_ = FromScene("currentLevel", 1);
  Node boxBottom_ = Child("BoxBottom"), boxTop_ = Child("BoxTop");
  Ref<Picker> picker_ = object.Add<Picker>();
  Node layout_;

  struct Slot {
    Rect place;
    Ref<MakeupChip> chip;
  };
  Slot first_{boxBottom_.Child("First").Bounds()}, second_{boxBottom_.Child("Second").Bounds()};
  bool isBoxAway_ = false;
  size_t looseChips_ = 0;
  int currentOrder_ = 0;
  Event<bool> paired_;  // sent when the second piece of a pair has landed

  Sequence Play() override {
    ShowLayout();
    picker_->StayAboveBanner();
    picker_->stopsMoves = true;
    picker_->onTake = {this, &MakeupMatchController::Take};
    picker_->onDrop = {this, [this](Node chip) { Drop(chip.Get<MakeupChip>()); }};
    picker_->EnableTouchInput();

    const Vec home = boxBottom_.Position(), open = boxTop_.Position();
    while (true) {
      co_await paired_.Next();
      Sequence carrying = CarryAway(home, open);
      if (looseChips_ == 0) break;
      co_await carrying;
      boxTop_.MoveTo(open, step);
      co_await boxBottom_.MoveTo(home, step);
      isBoxAway_ = false;
      TakeInWhatLiesThere();
    }
    picker_->DismissTouchInput();
    co_await FinishAfter(0.5s);
  }

  void ShowLayout() {
    const std::string name = "Level" + std::to_string(currentLevel_);
    for (Node whole : {object, boxBottom_, boxTop_})
      for (Node part : whole.Children()) {
        if (part.Name().starts_with("Level")) part.Show(part.Name() == name);
        if (whole == object && part.Name() == name) layout_ = part;
      }
    if (!layout_) return;  // no such layout: only the box is shown
    for (Ref<MakeupChip> chip : layout_.All<MakeupChip>()) {
      Vec angles = chip.LocalAngles();
      chip.LocalRotateTo(angles, 0.5s).From({.z = angles.z + Random::Int(-30, 30)});
      looseChips_++;
    }
  }

  void Take(Node chip) {
    chip.SetScale(chip.Scale() * 1.1);
    chip.SetOrder(++currentOrder_);
  }

  void Drop(Ref<MakeupChip> chip) {
    chip.SetScale(chip->baseScale);
    Slot* slot = picker_->FindWhereLetGo(chip, [&] { return SlotFor(chip); });
    if (!slot && picker_->WasTapped()) Run(HopIn(chip));
    else PutInto(slot, chip);
  }

  Sequence HopIn(Ref<MakeupChip> chip) {
    co_await chip.MoveTo((first_.place.Centre() + second_.place.Centre()) / 2, step);
    PutInto(SlotFor(chip), chip);
  }

  // Pieces that were dropped in the box's place while the box was away are now put into it. Complete pairs go in first,
  // because a single piece would keep all others out.
  void TakeInWhatLiesThere() {
    std::vector<Ref<MakeupChip>> there = layout_.All<MakeupChip>();
    std::erase_if(
        there, [this](Ref<MakeupChip> chip) { return !chip->collider || chip == picker_->Held() || !SlotFor(chip); });
    std::map<int, int> together;
    for (Ref<MakeupChip> chip : there) together[chip->makeupIndex]++;
    std::ranges::sort(there, std::greater(),
                      [&](Ref<MakeupChip> chip) { return std::pair(together[chip->makeupIndex], chip->makeupIndex); });
    for (Ref<MakeupChip> chip : there) PutInto(SlotFor(chip), chip);
  }

  // A piece that doesn't match the one in the box is sent back. While the box is busy, pieces stay where they are
  // dropped.
  void PutInto(Slot* slot, Ref<MakeupChip> chip) {
    const bool isBusy = isBoxAway_ || (first_.chip && second_.chip);
    Ref<MakeupChip> other = slot == &first_ ? second_.chip : first_.chip;
    if (!slot || (other && other->makeupIndex != chip->makeupIndex)) {
      if (!isBusy && IsInTheWay(chip, {{.area = first_.place}, {.area = second_.place}})) SendBack(chip, chip->lies);
      return;
    }
    slot->chip = chip;
    looseChips_--;
    Run(MoveToTarget(chip, slot->place, bool(other)));
  }

  // Returns a free slot for a piece that is dropped anywhere on the box, or null.
  Slot* SlotFor(Node chip) {
    const bool isOverFirst = Touches(first_, chip);
    if (isBoxAway_ || !(isOverFirst || Touches(second_, chip))) return nullptr;
    if (!first_.chip && (isOverFirst || second_.chip)) return &first_;
    return second_.chip ? nullptr : &second_;
  }

  static bool Touches(const Slot& slot, Node chip) {
    Vec reach = Vec(slot.place.width, slot.place.height) + chip.SpriteSize();
    return Rect::Around(slot.place.Centre(), reach).Contains(chip.Position());
  }

  Sequence MoveToTarget(Ref<MakeupChip> chip, Rect place, bool completesPair) {
    std::exchange(chip->collider, nullptr).Remove();
    PlaySound("put_right");
    Vec size = chip.SpriteSize();
    chip.StopTweens();
    chip.ScaleTo(chip->baseScale * std::min(place.width / size.x, place.height / size.y), step);
    chip.RotateTo({0, 0, 0}, step);
    co_await chip.MoveTo(place.Centre(), step);
    chip.SetOrder(-1);
    if (completesPair) paired_.Tell(true);
  }

  Sequence CarryAway(Vec home, Vec open) {
    isBoxAway_ = true;
    layout_.Child("Guest").Get<Puppet>()->Play("cheers");
    co_await boxTop_.MoveTo(home + Vec(0, -0.3), step);
    for (Slot* slot : {&first_, &second_}) std::exchange(slot->chip, nullptr).Destroy();
    boxTop_.MoveTo(open + Vec(0, -10), step);
    co_await boxBottom_.MoveTo(home + Vec(0, -10), step);
    if (looseChips_ == 0) boxBottom_.Hide();  // on tall phones, the rim of the box would still be visible
  }
};
COMPONENT(MakeupMatchController);

}  // namespace
