// Things lie about that belong together in twos. A box with two slots carries each pair away, and comes back empty.
// They are brought there, or hop in at a tap.
#include "engine/random.h"
#include "levels/storage/put_away_board.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/stirring.h"

namespace {

constexpr Seconds step = 0.3s;  // of a piece, the lid and the box

struct MakeupChip : Component {
  int makeupIndex = FromScene("makeupIndex", 0);  // its partner has the same
  Vec baseScale = object.Scale(), lies = object.Position();
  Ref<BoxCollider> collider = object.Add<BoxCollider>();
};
COMPONENT(MakeupChip);

// Where a thing is in the closing show. A piece that has no such place is put on by whoever watches.
struct InTheShow : Component {
  Vec at = FromScene("at", Vec());
  float size = FromScene("size", 1.f), angle = FromScene("angle", 0.f);
  bool isWorn = FromScene("isWorn", false);  // a gift that moves with the guest from then on

  Tween Go(Seconds time) {
    object.ScaleTo(size, time);
    object.RotateTo({.z = angle}, time);
    return object.MoveTo(at, time, Ease::OutBack);
  }
};
COMPONENT(InTheShow);

// The scene has up to three layouts, "Level1" and so on, each with a "Guest", and with a "Gift" below the box. The box
// and its lid may have looks of the same names. A guest puts on "Pair1" of what is "Worn" once that pair is packed, and
// in the end what it is "MadeUp" with. Who has a "Mirror" stays to be seen there.
struct MakeupMatchController : BaseController {
  int currentLevel_ = FromScene("currentLevel", 1);
  Node boxBottom_ = Child("BoxBottom"), boxTop_ = Child("BoxTop");
  Ref<Picker> picker_ = object.Add<Picker>();
  Node layout_;
  Ref<Puppet> guest_;

  struct Slot {
    Rect place;
    Ref<MakeupChip> chip;
  };
  Slot first_{boxBottom_.Child("First").Bounds()}, second_{boxBottom_.Child("Second").Bounds()};
  bool isBoxAway_ = false;
  size_t looseChips_ = 0;
  int currentOrder_ = 0;
  std::vector<Ref<MakeupChip>> tapped_;  // while the box was busy
  std::vector<Ref<MakeupChip>> packed_;
  int strangers_ = 0;  // that have come since the last piece stayed in the box
  Lasting sparks_;
  Happening<bool> paired_;  // the second piece has landed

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
    co_await FinishAfter(HandOver(layout_.Child("Gift")));
  }

  // Whoever watches comes for what has appeared below the box, and for all that was packed.
  Sequence HandOver(Node gift) {
    co_await 0.5s;
    PlaySound("swish");
    Ref<Puppet> reflection = StayInTheMirror();
    gift.SetLayer(Layer::Top);
    for (Node thing : {gift, Node(guest_)}) thing.Get<InTheShow>()->Go(0.7s);
    for (Ref<MakeupChip> chip : packed_) {
      Run(Unpack(chip));
      co_await 0.07s;
    }
    co_await 0.4s;
    for (Node part : {boxBottom_, boxTop_}) part.Hide();  // tall phones still see its rim
    PlaySound("magic");
    if (gift.Get<InTheShow>()->isWorn) gift.SetParent(guest_);
    for (Node wearer : {gift, Node(guest_), Node(reflection)})
      if (Node madeUp = wearer ? wearer.Child("MadeUp") : Node()) madeUp.Show();
    if (reflection) reflection->Play("poses");
    co_await guest_->Play("poses");
  }

  Ref<Puppet> StayInTheMirror() {
    Node mirror = layout_.Child("Mirror");
    if (!mirror) return nullptr;
    Node reflection = mirror.CreateCopy(guest_);
    reflection.SetPosition(guest_.Position());
    return reflection.Get<Puppet>();
  }

  Sequence Unpack(Ref<MakeupChip> chip) {
    chip.Show();
    if (Ref<InTheShow> show = chip.Get<InTheShow>()) co_return void(show->Go(0.5s));
    co_await chip.MoveTo(guest_.Get<InTheShow>()->at, 0.4s);
    chip.Hide();
  }

  void ShowLayout() {
    const std::string name = "Level" + std::to_string(currentLevel_);
    for (Node whole : {object, boxBottom_, boxTop_})
      for (Node part : whole.Children()) {
        if (part.Name().starts_with("Level")) part.Show(part.Name() == name);
        if (whole == object && part.Name() == name) layout_ = part;
      }
    if (!layout_) return;  // the box stays alone
    guest_ = layout_.Child("Guest").Get<Puppet>();
    guest_->OnEvent({this, [](std::string sound) { PlaySound(SoundName::Named(sound)); }});
    for (Ref<MakeupChip> chip : layout_.All<MakeupChip>()) {
      Vec angles = chip.LocalAngles();
      chip.LocalRotateTo(angles, 0.5s).From({.z = angles.z + Random::Whole(-30, 30)});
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
    if (!slot && picker_->WasTapped()) return HopIn(chip);
    PutInto(slot, chip);
  }

  // One that is only tapped goes by itself. A stranger to what lies in the box already has to go back.
  void HopIn(Ref<MakeupChip> chip) {
    if (IsBoxBusy()) return tapped_.push_back(chip);
    Slot& free = first_.chip ? second_ : first_;
    PutInto(&free, chip);
    if (chip->collider) Run(TryInVain(chip, free.place.Centre()));
  }

  Sequence TryInVain(Ref<MakeupChip> chip, Vec place) {
    co_await chip.MoveTo(place, step);
    Refuse(chip);
  }

  // What lies in the box shakes its head, too. After a second stranger its partner sparkles.
  void Refuse(Ref<MakeupChip> chip) {
    SendBack(chip, chip->lies);
    Ref<MakeupChip> waiting = first_.chip ? first_.chip : second_.chip;
    if (!waiting) return;
    Stir(waiting);
    if (++strangers_ != 2) return;
    for (Ref<MakeupChip> partner : layout_.All<MakeupChip>())
      if (partner->collider && partner->makeupIndex == waiting->makeupIndex) sparks_ = Beckon(partner);
  }

  // From the moment when a pair is complete, though its second piece has yet to land
  bool IsBoxBusy() const { return isBoxAway_ || (first_.chip && second_.chip); }

  // It was let go where the box is back now.
  void TakeInWhatLiesThere() {
    for (Ref<MakeupChip> chip : layout_.All<MakeupChip>())
      if (chip->collider && chip != picker_->Held()) PutInto(SlotFor(chip), chip);
    for (Ref<MakeupChip> chip : std::exchange(tapped_, {}))
      if (chip->collider && chip != picker_->Held()) HopIn(chip);
  }

  void PutInto(Slot* slot, Ref<MakeupChip> chip) {
    Ref<MakeupChip> other = slot == &first_ ? second_.chip : first_.chip;
    if (!slot || (other && other->makeupIndex != chip->makeupIndex)) {
      if (!IsBoxBusy() && IsInTheWay(chip, {{.area = first_.place}, {.area = second_.place}})) Refuse(chip);
      return;
    }
    strangers_ = 0;
    sparks_.Stop();
    slot->chip = chip;
    looseChips_--;
    Run(MoveToTarget(chip, slot->place, bool(other)));
  }

  // A piece that is let go anywhere on the box gets what is free there.
  Slot* SlotFor(Node chip) {
    const bool isOverFirst = Touches(first_, chip);
    if (isBoxAway_ || !(isOverFirst || Touches(second_, chip))) return nullptr;
    if (!first_.chip && (isOverFirst || second_.chip)) return &first_;
    return second_.chip ? nullptr : &second_;
  }

  // That is enough.
  static bool Touches(const Slot& slot, Node chip) {
    Vec reach = Vec(slot.place.width, slot.place.height) + chip.SpriteSize();
    return Rect::Around(slot.place.Centre(), reach).Contains(chip.Position());
  }

  Sequence MoveToTarget(Ref<MakeupChip> chip, Rect place, bool completesPair) {
    std::exchange(chip->collider, nullptr).Remove();
    PlaySound("put_right");
    Vec size = chip.SpriteSize();
    chip.StopMoving();
    chip.ScaleTo(chip->baseScale * std::min(place.width / size.x, place.height / size.y), step);
    chip.RotateTo({0, 0, 0}, step);
    co_await chip.MoveTo(place.Centre(), step);
    chip.SetOrder(-1);
    if (completesPair) paired_.Tell(true);
  }

  void PutOn(int pair) {
    Node worn = guest_.Child("Worn/Pair" + std::to_string(pair));
    if (!worn) return;
    worn.Show();
    worn.ScaleTo(1, 0.5s, Ease::OutBack).From(0.f);
  }

  Sequence CarryAway(Vec home, Vec open) {
    isBoxAway_ = true;
    guest_->Play("cheers");
    co_await boxTop_.MoveTo(home + Vec(0, -0.3), step);
    PutOn(first_.chip->makeupIndex);
    for (Slot* slot : {&first_, &second_}) {
      slot->chip.Hide();
      packed_.push_back(std::exchange(slot->chip, nullptr));
    }
    boxTop_.MoveTo(open + Vec(0, -10), step);
    co_await boxBottom_.MoveTo(home + Vec(0, -10), step);
  }
};
COMPONENT(MakeupMatchController);

}  // namespace
