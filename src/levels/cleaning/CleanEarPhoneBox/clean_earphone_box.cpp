// The player cleans a dirty earphone case: wipes the outside, takes the earphones out, cleans the inside, wipes the
// earphones and puts them back.
#include "foundation/edges.h"
#include "levels/cleaning/work_area.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

const float lastTraces = std::nextafter(0.05f, 1.f);  // up to 5 % of the dirt may remain
constexpr float lift = 2;
constexpr Vec aroundWells{6.8, 5.6};
constexpr Seconds slide = 0.5s;

struct Earphone {
  Node node;
  // Returns the x just off-screen where the earphone waits while other objects are cleaned.
  float (*beyondItsEdge)(Node);
  Vec seat = node.Position();
};

struct CleanEarphoneBox : BaseController {
  Ref<Tool> cloth_ = Child("CleanObj"), brush_ = Child("Brush");
  Node closedCase_ = Child("Close"), openCase_ = Child("Open"), brushDirt_ = Child("Brush/Dirty");
  std::array<Earphone, 2> earphones_{Earphone{Child("LeftEarphone"), BeyondLeftEdge},
                                     Earphone{Child("RightEarphone"), BeyondRightEdge}};
  Ref<Marks> marks_ = Child("Marks");
  Ref<WorkArea> work_ = object.Add<WorkArea>();
  Event<Vec> pressed_;
  Lasting guide_;

  Sequence Play() override {
    brush_.SetPosition({.x = BeyondRightEdge(brush_)});
    brushDirt_.SetAlpha(0);
    work_->Guard(Child("Mat").Bounds(), {cloth_, brush_});
    brush_->DismissTouchInput();  // enabled once the brush has slid in

    co_await Wipe({Child("Outside")});
    OpenTheCase();
    co_await TakeOutTheEarphones();
    co_await Wipe({Child("Lid"), Child("Rim")});
    co_await BrushTheWells();
    co_await ShowTheEarphones();
    co_await Wipe({Child("LeftWax"), Child("RightWax")});
    co_await BringBackTheCase();
    co_await AllOf({PutBack(earphones_[0]), PutBack(earphones_[1])});
    Child("Charged").Show();
    Child("Cricket").Get<Puppet>()->Play("fiddles");
    co_await FinishAfter(1s);
  }

  // Waits until the cloth has cleaned all spots, in any order.
  Sequence Wipe(std::vector<Node> spots) {
    std::vector<Awaitable> wipings;
    for (Node spot : spots) wipings.push_back(Clean(spot, cloth_));
    co_await AllOf(wipings);
    work_->due = brush_;  // if it is there, the player may already use it while the cloth flies back
    co_await work_->SendBack(cloth_);
  }

  Sequence Clean(Node spot, Ref<Tool> tool, Callback<> onProgress = {}) {
    work_->due = tool;
    Rubbing how{.with = tool, .sound = "roll_paper", .onProgress = std::move(onProgress)};
    co_await spot.Add<RubbedLayer>()->RubbedOff(lastTraces, std::move(how));
    marks_->PlayRightAnimation();
  }

  // Opens the case. The earphones can be tapped at once, while the cloth still slides out.
  void OpenTheCase() {
    closedCase_.Hide();
    openCase_.Show();
    guide_ = ShowTapGuide(object, earphones_[0].seat);
    Leave(cloth_);
    EnableTouchInput();
  }

  Sequence TakeOutTheEarphones() {
    const Lasting reminder = Remind([this] {
      for (const Earphone& earphone : earphones_)
        if (earphone.node.Position() == earphone.seat) return NextMove{earphone.node};
      return NextMove();
    });
    co_await AllOf({TakeOut(earphones_[0]), TakeOut(earphones_[1])});
    cloth_.MoveTo({.x = cloth_->rest.x}, slide);
    co_await brush_.MoveTo({.x = brush_->rest.x}, slide);
    brush_->EnableTouchInput();
  }

  // Runs for each earphone separately: the second may be tapped while the first is still moving.
  Sequence TakeOut(Earphone earphone) {
    while (!earphone.node.Bounds().Contains(co_await pressed_.Next())) {
    }
    guide_.Stop();
    co_await earphone.node.MoveTo({.y = earphone.seat.y + lift}, 0.3s);
    co_await SlideOut(earphone);
  }

  void HandleFingerDown(const Finger& finger) override {
    if (finger.isAlone) pressed_.Tell(finger.WorldPoint());
  }

  Sequence BrushTheWells() {
    const Ref<CoverageLayer> fluff = Child("Wells").Get<CoverageLayer>();
    co_await Clean(fluff, brush_, {this, [this, fluff] { brushDirt_.SetAlpha(1 - fluff->AlphaRatio()); }});
    brushDirt_.SetAlpha(1);
    work_->due = cloth_;  // the player may already use it while the brush flies back
    co_await work_->SendBack(brush_);
  }

  // If the player already holds the cloth, it stays in the hand.
  Sequence ShowTheEarphones() {
    CloseTheTickSoon();
    for (const Earphone& earphone : earphones_) earphone.node.SetParent(object);
    if (!cloth_->IsHeld()) Leave(cloth_);
    Leave(brush_);
    co_await openCase_.MoveTo({.x = BeyondLeftEdge(openCase_)}, slide);
    co_await 0.1s;
    for (const Earphone& earphone : earphones_) earphone.node.MoveTo({.x = earphone.seat.x}, slide);
    if (!cloth_->IsHeld()) Run(work_->SendBack(cloth_));
    co_await slide;
  }

  Sequence BringBackTheCase() {
    CloseTheTickSoon();
    for (const Earphone& earphone : earphones_) SlideOut(earphone);
    co_await Leave(cloth_);
    for (const Earphone& earphone : earphones_) {
      earphone.node.StopTweens();
      earphone.node.SetPosition({.y = earphone.seat.y + lift - 6});
      earphone.node.MoveTo({.x = earphone.seat.x}, slide);
    }
    co_await openCase_.MoveTo({.x = 0}, slide);
  }

  // The player drags the earphone to the case. A tapped earphone moves there by itself.
  Sequence PutBack(Earphone earphone) {
    constexpr float hardlyMoved = 0.3;
    const Node node = earphone.node;
    const Ref<Tool> carried = node.Add<Tool>();
    Vec taken;
    bool isTapped = false;
    carried->pauses = Tool::Pause::WithSecondFinger;
    carried->SetTouchDownAndTouchUpCallback({this, [&] { node.SetLayer(Layer::Tool), taken = node.Position(); }},
                                            {this, [&] {
                                               node.SetLayer(Layer::Default);
                                               isTapped = Length(node.Position() - taken) < hardlyMoved;
                                             }});
    const Vec above = earphone.seat + Vec(0, lift);
    // Covers the wells of both earphones: the player may drop this earphone over either well.
    const Rect wells = Rect::Around({0, earphone.seat.y + lift / 2}, aroundWells);
    Sequence bringing = carried->BringTo(above, {.within = wells, .whenLetGo = true, .slide = 0.3s});
    co_await Until([&] { return isTapped || !bringing.IsRunning(); });
    if (bringing.IsRunning()) {
      bringing.Stop();
      co_await node.MoveTo(above, 0.3s);
    }
    carried->SetTouchDownAndTouchUpCallback({}, {});
    node.Get<Collider>().Remove();
    co_await node.MoveTo(earphone.seat, 0.2s);
    marks_->PlayRightAnimation();
  }

  void CloseTheTickSoon() {
    After(0.25s, [this] { Child("Marks/Right").Hide(); });
  }

  Tween Leave(Ref<Tool> tool) {
    tool->DismissTouchInput();
    return tool.MoveTo({.x = BeyondLeftEdge(tool)}, slide);
  }

  static Tween SlideOut(const Earphone& earphone) {
    return earphone.node.MoveTo({.x = earphone.beyondItsEdge(earphone.node)}, slide);
  }
};
COMPONENT(CleanEarphoneBox);

}  // namespace
