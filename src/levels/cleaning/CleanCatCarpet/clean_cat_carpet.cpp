// A cat sleeps on a painter's carpet. The player carries it to its bed, clears its toys away, removes its hair with a
// lint roller and wipes off its paw prints.
#include "foundation/edges.h"
#include "levels/cleaning/sticky_sheet.h"
#include "levels/cleaning/work_area.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/rub/rubbed_layer.h"
#include "levels/toolkit/touch/reach.h"

namespace {

constexpr Vec tickAtBed{1.056, 2.36}, tickAtCarpet{1.175, 0.501};
constexpr float lastTraces = 0.005;

struct CleanCatCarpet : BaseController {
  Ref<Tool> cat_ = Child("BeginCat"), roller_ = Child("HairTool"), sponge_ = Child("PrintTool");
  Ref<WorkArea> work_ = object.Add<WorkArea>();
  Ref<RubbedLayer> hair_ = Child("Hair"), prints_ = Child("Print");
  Ref<StickySheet> sheet_ = Child("Roll");
  Ref<Marks> marks_ = Child("Marks");
  Ref<Particles> sparkles_ = Child("VFX");
  Node items_ = Child("RemoveRoot"), tick_ = Child("Right");
  Rect bed_ = Child("Bed").Bounds(), carpet_ = Child("Rug").Bounds();
  Event<Node> pressed_;

  Sequence Play() override {
    cat_->SetTouchDownAndTouchUpCallback({this, [this] { cat_.SetOrder(WorkArea::held); }},
                                         {this, [this] { cat_.SetOrder(WorkArea::resting); }});
    work_->Guard(carpet_, {roller_, sponge_});

    co_await MoveTheCat();
    co_await RemoveItems();
    co_await RollUpTheHair();
    co_await WipeThePrints();
    co_await FinishAfter(Sparkle());
  }

  Sequence MoveTheCat() {
    Lasting snoring = PlaySound("sleeping", Looping);
    co_await cat_->BringTo(bed_.Centre(), {.within = bed_, .whenLetGo = true, .slide = 0s});
    snoring.Stop();
    PlaySound("cat_finish");
    cat_.Hide();
    Child("EndCat").Show();
    Child("EndCat").Add<Puppet>()->Play("settles");
    ShowTick(tickAtBed);
  }

  Sequence RemoveItems() {
    for (Node item : items_.Children()) item.Add<BoxCollider>();
    EnableTouchInput();
    const Lasting reminder = Remind([this] {
      const std::vector<Ref<BoxCollider>> left = items_.All<BoxCollider>();
      return left.empty() ? NextMove() : NextMove{left[0]};
    });
    for (int left = items_.ChildCount(); left > 0; left--) Run(ThrowOut(co_await pressed_.Next()));
    ShowTick(tickAtCarpet);
  }

  void HandleFingerDown(const Finger& finger) override {
    if (!finger.isAlone || finger.isOverUI) return;
    if (Node item = ItemAt(PointMeant(finger, [this](Vec near) { return bool(ItemAt(near)); }))) pressed_.Tell(item);
  }

  Node ItemAt(Vec screenPoint) const {
    const Node hit = First<Collider>(CollidersAt(screenPoint));
    return hit && hit.Parent() == items_ ? hit : Node();
  }

  Sequence ThrowOut(Node item) {
    PlaySound("push_button");
    item.Get<BoxCollider>().Remove();
    item.SetLayer(Layer::Top);
    co_await item.MoveTo({.x = BeyondNearerEdge(item)}, 0.5s);
    item.Hide();
  }

  Sequence RollUpTheHair() {
    work_->due = roller_;
    Run(TurnTheSheet());
    co_await hair_->RubbedOff(
        lastTraces, {.with = roller_, .sound = "wipe_dirt", .onProgress = {this, [this] { sheet_->StickHair(); }}});
    Run(work_->SendBack(roller_));
    marks_->PlayRightAnimation();
  }

  Sequence TurnTheSheet() {
    for (;;) sheet_->Scroll((co_await roller_->Moved()).y);
  }

  Sequence WipeThePrints() {
    work_->due = sponge_;
    co_await prints_->RubbedOff(lastTraces, {.with = sponge_, .after = 0.5s, .sound = "wipe_carpet"});
    marks_->PlayRightAnimation();
    co_await work_->SendBack(sponge_);
  }

  Sequence Sparkle() {
    co_await 0.5s;
    roller_->DismissTouchInput();
    sponge_->DismissTouchInput();
    co_await sparkles_->Play();
  }

  void ShowTick(Vec place) {
    tick_.SetPosition(place);
    marks_->PlayRightAnimation();
  }
};
COMPONENT(CleanCatCarpet);

}  // namespace
