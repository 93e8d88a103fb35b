// The player renovates a wall: tears the old wallpaper off, paints over the grime, and hangs four new rolls. Each roll
// is dragged to the top of a strip and then pulled down.
#include "levels/cleaning/wall_roller.h"
#include "levels/toolkit/carry/picker.h"
#include "levels/toolkit/guide/dotted_lines.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/peel/flip.h"
#include "levels/toolkit/touch/waiting_taps.h"

namespace {

// The strips lie side by side with equal widths, so strip i begins at -5.55 + 2.825 * i; strip 1
// spans x from -2.725 to 0.1.
constexpr Rect firstStrip{-5.55, -10.985, 2.825, 21.755};
constexpr int firstOutlined = 1;
constexpr float paperTriggerHeight = 1.5;  // a roll that is dropped above this height is hung
constexpr float paperPutHeight = 8, paperTriggerDis = 1.5;
constexpr float unrollsFrom = 12, paperLength = 22.08;

struct CleanWall : BaseController {
  Ref<FlipStickerDragScript> oldPaper_ = Child("RemovePaper");
  Ref<RubbedLayer> grime_ = Child("Grime");
  Ref<WallRoller> roller_ = Child("Roller");
  Ref<Picker> picker_ = object.Add<Picker>();
  Node shelf_ = Child("WallPaper"), rolls_ = Child("Rolls"), slots_ = Child("PastePaper"), lines_ = Child("Lines");
  Node areas_ = Child("Strips");
  Ref<Particles> gleam_ = Child("Gleam");
  float rightSideX_ = -MainCamera()->View().x;

  Lasting guide_;
  Awaitable guideTimer_;
  int guidedScrap_ = 2;

  struct Strip {
    Ref<Collider> area;
    Node slot, roll;        // the paper on the wall, and the roll that was hung above it
    bool isPulled = false;  // the player has pulled the roll down
  };
  // The entry at index i must hold the slot with child index i, because a slot's Index() is used
  // to look up its strip. An entry keeps its roll after pasting, so the strip stays occupied.
  std::vector<Strip> strips_;
  std::vector<Vec> rollHomes_;
  DotLiHelper dots_;
  Node pressed_;  // slot of the hung roll that the finger has pressed, and may pull down
  float clickHeight_ = 0;
  // A queue, because the player may pull down another hung roll while one is still being pasted.
  WaitingTaps<Node> swiped_;  // slots whose rolls were pulled down

  Sequence Play() override {
    co_await TearTheOldPaperOff();
    roller_->away = {rightSideX_ + roller_.Bounds().width / 2, roller_->rest.y};
    co_await roller_->RollOver(grime_);
    gleam_->Play();
    co_await roller_->GoOut();
    roller_.Hide();
    co_await BringTheRolls();
    EnableTouchInput({.restingOnColliders = true});
    // One pass per strip: each waits for a pull and then pastes that roll, so only one roll
    // unrolls at a time, in the order the player pulled them.
    for (size_t i = 0; i < strips_.size(); i++) co_await Paste(co_await Swiped());
    gleam_->Play();
    co_await FinishAfter(0.1s);
  }

  // ---- The old paper

  Sequence TearTheOldPaperOff() {
    for (Ref<FlipStickerScript> scrap : oldPaper_.All<FlipStickerScript>()) scrap->Init(50 + 5 * scrap.Index());
    oldPaper_->touchDownCallback = {this, [this] { guide_.Stop(); }};
    oldPaper_->touchUpCallback = {this, [this] {
                                    // Restarts the count at each release, so several quick tugs
                                    // don't each bring up a guide.
                                    guideTimer_.Stop();
                                    guideTimer_ = After(3s, [this] { PointAtOldPaper(); });
                                  }};
    PointAtOldPaper();
    co_await oldPaper_->PeeledOff();
    guideTimer_.Stop();
    guide_.Stop();
  }

  void PointAtOldPaper() {
    std::vector<Node> scraps = oldPaper_.Children();
    auto first = std::ranges::find_if(scraps, &Node::IsShown);
    // Keeps pointing at the same scrap while it is shown, and otherwise moves on to the first one
    // that is. If none is left, the index stays as it was.
    if (!scraps[guidedScrap_].IsShown() && first != scraps.end()) guidedScrap_ = first->Index();
    const Rect scrap = scraps[guidedScrap_].Bounds();
    guide_ = ShowDragGuide(object, scrap.Centre(), scrap.Centre() - Vec(0, 0.3f * scrap.height));
  }

  // ---- Hanging the rolls

  Sequence BringTheRolls() {
    for (Ref<Collider> area : areas_.All<Collider>()) strips_.push_back({area, slots_.Child(area.Index())});
    for (Node roll : rolls_.Children()) rollHomes_.push_back(roll.LocalPosition());
    shelf_.Show();
    co_await shelf_.MoveTo({.x = shelf_.Position().x}, 0.5s).From({.x = rightSideX_ + 5});
    picker_->onTake = {this, &CleanWall::Take};
    picker_->onDrop = {this, &CleanWall::Drop};
    guide_ = ShowDragGuide(object, GrabArea(rolls_.Child(0)).Centre(), HangingPlace(strips_[firstOutlined]), 1.4s);
  }

  bool IsAnyHung() const {
    return std::ranges::any_of(strips_, [](const Strip& strip) { return bool(strip.roll); });
  }

  // The first roll has to be pasted before another can be picked up.
  void Take(Node roll) {
    guide_.Stop();
    roll.SetOrder(2);
    // The lock outlasts a failed drop: if the first roll is dropped too low, it is still the only
    // one that can be taken. Paste() unlocks the others.
    if (!IsAnyHung())
      for (Node other : rolls_.Children()) other.Get<Collider>()->SetEnabled(other == roll);
    // The outline is only a suggestion, since Hang() picks the nearest free strip.
    Outline(IsAnyHung() ? std::ranges::find(strips_, Node(), &Strip::roll)->slot.Index() : firstOutlined);
  }

  void Outline(int strip) {
    const Vec corner(firstStrip.x + firstStrip.width * float(strip), firstStrip.y);
    dots_.DrawDottedLineWithPositionList(lines_, Box(corner, corner + Vec(firstStrip.width, firstStrip.height)));
  }

  void Drop(Node roll) {
    roll.SetOrder(1);
    if (roll.Position().y < paperTriggerHeight) roll.LocalMoveTo(rollHomes_[roll.Index()], 0.5s);
    else Run(Hang(roll));
  }

  Sequence Hang(Node roll) {
    // Has to be read before the roll is entered in its strip, which makes IsAnyHung() true.
    bool isFirst = !IsAnyHung();
    // Pairs compare their first part first, and false sorts before true, so a free strip 3 units
    // away beats an occupied one at 0.5.
    Strip& strip = *std::ranges::min_element(strips_, {}, [roll](const Strip& one) {
      return std::pair(bool(one.roll), Length(one.slot.Position() - roll.Position()));
    });
    // Entered before the first co_await, so that the strip counts as occupied while the roll is
    // still moving there.
    strip.roll = roll;
    dots_.ClearDottedLineImage();
    roll.Get<Collider>()->SetEnabled(false);
    const Vec place = HangingPlace(strip);
    co_await roll.MoveTo(place, 0.5s);
    if (isFirst) guide_ = ShowDragGuide(object, place, place - Vec(0, 4.8));
  }

  static Vec HangingPlace(const Strip& strip) { return {strip.slot.Position().x, paperPutHeight}; }

  // ---- Pasting them

  Answer<Node> Swiped() {
    const Lasting reminder = Remind([this] { return NextRoll(); });
    // Rolls can be picked up only during this wait, not while another is being pasted.
    picker_->EnableTouchInput();
    co_await Until([this] { return !swiped_.IsEmpty(); });
    picker_->DismissTouchInput();
    co_return *swiped_.Next();
  }

  // The move that the reminder shows: pull down a roll that hangs, or else hang another one.
  NextMove NextRoll() const {
    for (const Strip& strip : strips_)
      if (strip.roll && !strip.isPulled) return {strip.roll, {0, -4.8}};
    // An empty Node matches the first strip without a roll. The collider check below skips rolls
    // that are hung or still locked.
    const auto free = std::ranges::find(strips_, Node(), &Strip::roll);
    for (Node roll : rolls_.Children())
      if (free != strips_.end() && roll.Get<Collider>()->IsEnabled())
        return {roll, HangingPlace(*free) - roll.Position()};
    return {};
  }

  // Any new touch forgets the earlier press, and a second finger doesn't start one. Only a roll
  // that hangs and hasn't been pulled can be pressed, anywhere in its strip's area.
  void HandleFingerDown(const Finger& finger) override {
    pressed_ = {};
    if (!finger.isAlone) return;
    clickHeight_ = finger.WorldPoint().y;
    for (const Strip& strip : strips_)
      if (strip.roll && !strip.isPulled && strip.area->Contains(finger.WorldPoint())) pressed_ = strip.slot;
  }

  void HandleFingerUpdate(const Finger& finger) override {
    // A finger that carries a roll across a strip must not pull down the one hanging there.
    if (picker_->Held()) pressed_ = {};
    // Only downward movement counts: a press at y = 3 becomes a pull once the finger is at 1.5 or
    // lower.
    if (!pressed_ || !finger.isAlone || clickHeight_ - finger.WorldPoint().y < paperTriggerDis) return;
    // Set at once rather than after pasting, so the same roll can't be queued twice; emptying
    // pressed_ also ends this drag's part.
    strips_[pressed_.Index()].isPulled = true;
    swiped_.Add(std::exchange(pressed_, {}));
  }

  Sequence Paste(Node slot) {
    Node roll = strips_[slot.Index()].roll, mask = slot.Child("Mask");
    guide_.Stop();
    // Unlocks exactly the rolls that hang in no strip. Hung ones, this one included, stay locked.
    for (Node other : rolls_.Children())
      other.Get<Collider>()->SetEnabled(std::ranges::count(strips_, other, &Strip::roll) == 0);
    PlaySound("sticker_2", 1, true);
    // Hang() may still be moving the roll to its place if the player pulled early, and would
    // compete with the next move.
    roll.StopTweens();
    co_await roll.MoveTo({slot.Position().x, unrollsFrom}, 0.5s);

    slot.MaskInside(mask);
    slot.Show();
    roll.Child("Roll").LocalMoveTo({.y = -1.455}, 0.1s, Ease::Linear).Repeat(10);
    // The mask grows to 22.08 while the roll falls by 22.08, from 12 to -10.08. Both take 1 s and
    // are linear, so the paper's edge keeps pace with the roll; change their times or easing
    // together. The spin above fits too, with 10 turns of 0.1 s.
    mask.ScaleTo({.y = paperLength}, 1s, Ease::Linear);
    co_await roll.MoveTo({.y = unrollsFrom - paperLength}, 1s, Ease::Linear);
    slot.RemoveMasks();
    roll.Hide();
  }
};
COMPONENT(CleanWall);

}  // namespace
