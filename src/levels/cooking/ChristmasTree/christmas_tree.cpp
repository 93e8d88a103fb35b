// A fir in the garden: the player brushes the snow off, hangs up the ornaments, puts on the lights and plugs them in.
#include "foundation/other_helper.h"
#include "levels/toolkit/carry/picker.h"
#include "levels/toolkit/carry/tool_presets.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/props/decoration.h"
#include "levels/toolkit/rub/rubbed_layer.h"
#include "levels/toolkit/touch/gestures.h"

namespace {

constexpr Vec offStage(10, 0), middleOfTree(0, 2);

// When pressed, an ornament jumps above the finger. A tap hangs it on the tree.
struct Ornament : SingleToolDragScript {
  bool wasTapped = false;
  Ornament() { speed = {1, 1}; }

  void HandleGrab(const Finger& finger) override {
    const Vec above = finger.WorldPoint(0) + Vec(0, Picker::UsualHeight());
    // Keeps the ornament in view: else repeated taps would move it off the screen.
    object.SetPosition(QZCommon::OtherHelper::CheckoutToolPos(above, MainCamera()->View()));
    SingleToolDragScript::HandleGrab(finger);
  }

  void HandleRelease(const Finger& finger) override {
    wasTapped = finger.isTap;
    SingleToolDragScript::HandleRelease(finger);
  }
};
COMPONENT(Ornament);

struct ChristmasTreeController : BaseController {
  Ref<Tool> brush_ = Child("SnowBrush"), strip_ = Child("Strip");
  Ref<RubbedLayer> snow_ = Child("Snow");
  // The ornaments in the box, their outlines on the tree, and the ornaments as they hang there, all in the same order.
  Node stuffs_ = Child("Stuffs"), shades_ = Child("Shades"), decorations_ = Child("Decorations");
  Node box_ = Child("Box"), wire_ = Child("Wire"), plugOff_ = Child("PlugOff"), plugOn_ = Child("PlugOn");
  Ref<Puppet> luminous_ = Child("Luminous"), santa_ = Child("Santa"), reindeer_ = Child("Reindeer");

  Lasting guide_;
  int order_ = 13;           // draw order of the ornament that was picked up last
  std::vector<Node> taken_;  // outlines whose ornament is already in place, or flying there

  Sequence Play() override {
    co_await BrushSnowOff();
    co_await HangDecorations();
    co_await LayOnStrip();
    co_await PlugIn();
    StartLightAnimation();
    co_await FinishAfter(3s);
  }

  Sequence BrushSnowOff() {
    guide_ = ShowFingerGuideView();
    EndGuideWith(brush_);
    brush_->away = brush_->rest + offStage;
    co_await brush_->ComeIn();
    Run(FirstStroke());
    co_await snow_->RubbedOff(0.01, {.with = brush_, .sound = "wipe_dirt", .leastProgress = 0.001});
    SoundMgr::StopSound();
    co_await brush_->GoOut();
    snow_.Hide();
    brush_.Hide();
  }

  // The brush's first movement makes a sound even if it touches no snow.
  Sequence FirstStroke() {
    co_await brush_->Moved();
    PlaySound("wipe_dirt");
  }

  void EndGuideWith(Ref<Tool> tool) {
    tool->touchDownCallback = {this, [this] { guide_.Stop(); }};
  }

  Sequence HangDecorations() {
    shades_.Show();
    for (Ref<Decoration> stuff : stuffs_.All<Decoration>()) InitDecoration(stuff);
    co_await 0.6s;
    guide_ = ShowMove(NextOrnament());
    Lasting reminder = Remind([this] { return NextOrnament(); });
    co_await Until([this] { return std::ranges::none_of(stuffs_.Children(), &Node::IsShown); });
  }

  NextMove NextOrnament() const {
    for (Ref<Decoration> stuff : stuffs_.All<Decoration>())
      for (Node shade : stuff->shade)
        if (stuff.IsShown() && std::ranges::count(taken_, shade) == 0)
          return {stuff, shade.Position() - stuff.Position()};
    return {};
  }

  void InitDecoration(Ref<Decoration> decoration) {
    for (Ref<Decoration> alike : stuffs_.All<Decoration>()) {
      if (alike->decorationType != decoration->decorationType) continue;
      decoration->shade.push_back(shades_.Child(alike.Index()));
      decoration->targetItem.push_back(decorations_.Child(alike.Index()));
    }
    Run(Hang(decoration));
  }

  Sequence Hang(Ref<Decoration> decoration) {
    Ref<Ornament> ornament = decoration.Add<Ornament>();
    ornament->touchDownCallback = {this, [this, decoration] { guide_.Stop(), decoration->AddOrder(++order_); }};
    Lasting current = ornament->MakeCurrent();
    std::optional<size_t> place;
    while (!place)
      if (co_await ornament->MovedOrDropped())
        place = ornament->FindWhereLetGo(decoration, [&] { return TakePlace(decoration); });
    current.Stop();
    Node shade = decoration->shade[*place], hung = decoration->targetItem[*place];
    ornament.RotateTo(shade.Angles(), 0.3s);
    co_await ornament.MoveTo(shade.Position(), 0.3s);
    PlaySound("cookie_right");
    decoration.Hide();
    hung.Show();
    shade.Hide();
    decoration->ResetOrder();
  }

  // Reserves the place at once: the next ornament may be dropped before this one arrives.
  std::optional<size_t> TakePlace(Ref<Decoration> decoration) {
    for (size_t i = 0; i < decoration->shade.size(); i++) {
      Node shade = decoration->shade[i];
      const bool isMeant =
          decoration.Get<Ornament>()->wasTapped || Length(shade.Position() - decoration.Position()) < 1;
      if (!isMeant || std::ranges::count(taken_, shade)) continue;
      taken_.push_back(shade);
      return i;
    }
    return {};
  }

  Sequence LayOnStrip() {
    EndGuideWith(strip_);
    strip_->away = strip_->rest + offStage;
    co_await strip_->ComeIn();
    box_.Hide();
    guide_ = ShowMove({strip_, middleOfTree - strip_.Position()});
    co_await strip_->BringTo(middleOfTree, {.maxDistance = 5});
    strip_.FadeTo(0, 0.2s);
    wire_.Show();
    plugOff_.Show();
  }

  Sequence PlugPressed() {
    PendingAnswer<bool> pressed;
    Ref<SingleToolTapScript> plug = plugOff_.Add<SingleToolTapScript>();
    plug->touchDownCallback = {this, [&] { pressed.Give(true); }};
    plug->EnableTouchInput();
    co_await pressed.Ask();
    plug.Remove();
  }

  Sequence PlugIn() {
    guide_ = ShowTapGuide(object, plugOff_.Position() - Vec(0.8, 0.8));
    co_await PlugPressed();
    guide_.Stop();
    PlaySound("switch_click");
    plugOff_.FadeTo(0, 0.3s);
    plugOn_.Show();
    co_await plugOn_.FadeTo(1, 0.3s).From(0.f);
  }

  void StartLightAnimation() {
    luminous_.Show();
    luminous_->Play("Luminous point", Looping);
    PlaySound("magic");
    santa_->Play("kicks");
    reindeer_->Play("wakes");
    for (Node hung : decorations_.Children()) {
      Timeline swing(this);
      swing.Append(hung.LocalRotateTo({.z = 5}, 0.5s));
      swing.Append(hung.LocalRotateTo({.z = -5}, 1s));
      swing.Append(hung.LocalRotateTo({.z = 0}, 0.5s));
      swing.Repeat(6);
    }
  }
};
COMPONENT(ChristmasTreeController);

}  // namespace
