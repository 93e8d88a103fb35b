// The player squeezes four paints onto the palette, dips the brush into each, and paints a part of the lion with it.
#include "foundation/edges.h"
#include "levels/toolkit/carry/picker.h"
#include "levels/toolkit/guide/marks.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

// A colour is the index of its tube, its blob, its brush head, its region of the lion and its hint.
constexpr int colours = 4, none = -1;
constexpr int lying = 20;

struct Paint2DController : BaseController {
  struct Slot {
    Rect area;
    int colour = none;
  };

  Ref<Picker> picker_ = object.Add<Picker>();
  Ref<Marks> marks_ = Child("Marks");
  Node brush_ = Child("Brush"), heads_ = Child("Heads"), palette_ = Child("Palette");
  Node lion_ = Child("Lion"), hints_ = Child("Hint"), tubes_ = Child("Tubes");
  std::vector<Slot> slots_;
  std::array<bool, colours> isPainted_{};
  int carried_ = none;
  bool isPouring_ = false;
  const Vec beside_ = brush_.Position();  // the brush's start position, beside the palette

  Sequence Play() override {
    for (Node blob : palette_.Children()) slots_.push_back({Rect::Around(blob.Position(), blob.SpriteSize())});
    for (Node hint : hints_.Children()) hint.SetAlpha(0);
    picker_->choose = [this](Node hit, const Finger&) { return Choose(hit); };
    picker_->onTake = {this, &Paint2DController::Take};
    picker_->onMove = {this, &Paint2DController::Move};
    picker_->onDrop = {this, &Paint2DController::Drop};
    picker_->EnableTouchInput();

    std::vector<Awaitable> regions;
    for (int colour = 0; colour < colours; colour++) regions.push_back(Paint(colour));
    Lasting reminder = Remind([this] { return NextStroke(); });
    co_await AllOf(regions);
    reminder.Stop();

    picker_->DismissTouchInput();
    brush_.MoveTo(beside_, 0.5s);
    Child("Stars").Get<Particles>()->Play();
    Child("Sunflower").Get<Puppet>()->Play("cheers");
    co_await FinishAfter(RealTime{0.5s});
  }

  Sequence Paint(int colour) {
    co_await lion_.Child(colour).Add<RubbedLayer>()->RubbedIn(0.95, {.sound = "paint", .tellsOfTheEnd = true});
    isPainted_[colour] = true;
    hints_.Child(colour).Hide();
    marks_->PlayRightAnimation();
  }

  NextMove NextStroke() const {
    for (Node tube : tubes_.Children())
      if (tube.Get<Collider>()) return {tube, palette_.Bounds().Centre() - tube.Position()};
    if (carried_ != none && !isPainted_[carried_]) return {.node = brush_, .over = lion_.Child(carried_)};
    for (const Slot& slot : slots_)
      if (slot.colour != none && !isPainted_[slot.colour]) return {brush_, slot.area.Centre() - brush_.Position()};
    return {};
  }

  // Pressing a blob of paint moves the brush there. Its hidden heads paint nothing on the way.
  Node Choose(Node hit) {
    if (hit.Parent() != palette_) return hit;
    heads_.Hide();
    brush_.SetPosition(hit.Position());
    heads_.Show();
    Dip(hit.Position());
    return brush_;
  }

  void Take(Node node) {
    node.StopTweens();
    if (node == brush_) ShowHint(true);
  }

  void ShowHint(bool isShown) {
    if (carried_ != none) hints_.Child(carried_).SetAlpha(isShown ? 1 : 0);
  }

  void Move(Node node) {
    if (node == brush_ && Dip(brush_.Position())) ShowHint(true);
  }

  // Gives the brush the colour at this position, if it is another colour than before and still needed. Returns whether
  // the brush has changed its colour.
  bool Dip(Vec place) {
    const auto slot = std::ranges::find_if(slots_, [=, this](const Slot& one) {
      return one.colour != none && one.colour != carried_ && !isPainted_[one.colour] && one.area.Contains(place);
    });
    if (slot == slots_.end()) return false;
    ShowHint(false);
    carried_ = slot->colour;
    for (Node head : heads_.Children()) head.Show(head.Index() == carried_);
    const Node blob = palette_.Child(carried_);
    // A blob that is still growing isn't squeezed.
    if (Tween::Changing(blob).empty()) blob.ScaleTo(0.85f, 0.12s).ThereAndBack();
    return true;
  }

  void Drop(Node node) {
    if (node != brush_) return DropTube(node);
    for (const Finger& finger : Fingers())
      // The player may hold the brush by its handle, and mean the colour under the finger.
      if (finger.isLifted && !IsPainting()) Dip(finger.WorldPoint());
    ShowHint(false);
    node.SetOrder(lying);
  }

  // Whether the brush is over the region that it has to paint. Meanwhile the finger, which holds the handle, may be
  // over the palette, but must not change the colour.
  bool IsPainting() const {
    constexpr Vec bristles(1.1, 1.1);
    return carried_ != none && !isPainted_[carried_] &&
           lion_.Child(carried_).Bounds().OverlapArea(Rect::Around(brush_.Position(), bristles)) > 0;
  }

  void DropTube(Node tube) {
    const Rect palette = palette_.Bounds();
    auto isOver = [=] {
      return palette.Contains(tube.Position()) || palette.Contains(tube.Child("Trigger").Position());
    };
    if (picker_->WasTapped() || picker_->FindWhereLetGo(tube, isOver)) Run(Squeeze(tube));
    else tube.SetOrder(lying);
  }

  // Tubes are squeezed one after the other.
  Sequence Squeeze(Node tube) {
    tube.Get<Collider>().Remove();
    co_await Until([this] { return !isPouring_; });
    isPouring_ = true;
    Slot& slot = NearestFreeSlot(tube.Child("Trigger").Position());
    Node blob = palette_.Child(tube.Index());
    blob.SetPosition(slot.area.Centre());
    co_await tube.MoveTo(blob.Position() + Vec(0, (slot.area.height + tube.SpriteSize().y / 2) / 2), 0.5s);
    PlaySound("foam");
    slot.colour = tube.Index();
    blob.Show();
    co_await blob.ScaleTo(1, 0.2s).From(0.f);
    isPouring_ = false;
    co_await tube.MoveTo({.x = BeyondRightEdge(tube)}, 0.5s);
    tube.Hide();
  }

  Slot& NearestFreeSlot(Vec point) {
    return *std::ranges::min_element(slots_, {}, [=](const Slot& slot) {
      return std::pair(slot.colour != none, Length(slot.area.Centre() - point));
    });
  }

  void DrawDebug() override {
    for (const Slot& slot : slots_) DrawOutline(slot.area, "#00FFFF");
  }
};
COMPONENT(Paint2DController);

}  // namespace
