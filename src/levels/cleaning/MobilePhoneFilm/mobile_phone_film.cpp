// A phone falls off the shelf, and its screen film shatters. The player picks the shards off, cleans the screen with a
// cloth and a roller, lays a new film on, peels its backing off, pushes the air bubbles out and turns the phone on.
#include "engine/body.h"
#include "engine/random.h"
#include "game/dot_event.h"
#include "levels/cleaning/MobilePhoneFilm/air_bubbles.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/peel/flip.h"
#include "levels/toolkit/rub/rubbed_layer.h"
#include "levels/toolkit/touch/gestures.h"

namespace {

using QZCommon::DotEvent::FinishLevelStep;

constexpr Vec onTheFloor{1.73, -6.27}, firstShard{-1, 0.71}, onTheScreen{-0.034, 0.19}, button{-0.08, -5.6};
constexpr Vec sweepStart{-3.65, -6.26}, sweepEnd{3.49, 6.71};
constexpr Vec rollerReach(2.1, 1.3);  // size of the area around the roller in which it picks up hairs
constexpr Seconds patience = 3s;      // delay before a guide is shown again

struct MobilePhoneFilmController : BaseController {
  Node falling_ = Child("Falling"), phone_ = Child("Phone");
  Node shards_ = Child("Shards"), hairs_ = Child("Hairs"), bubbles_ = Child("Bubbles");
  Ref<RubbedLayer> prints_ = Child("Prints");
  Ref<Tool> cloth_ = Child("Cloth"), roller_ = Child("Roller"), film_ = Child("Film");
  Ref<FlipScript> backing_ = Child("Backing");
  // The guide that waits to be shown again. Peeling and bubble pushing share it through ShowLater,
  // so at most one is pending.
  Awaitable reminder_;

  // The steps must run in this order, each after the last has ended: they hand the phone on from
  // one state to the next, and several destroy their tools when done.
  Sequence Play() override {
    co_await Drop();
    co_await RemoveShards();
    co_await WipePrints();
    co_await RollUpHairs();
    co_await LayFilm();
    co_await PeelBacking();
    co_await PushBubblesOut();
    co_await TapThePhone();
    co_await FinishAfter(LightUp());
  }

  Sequence Drop() {
    co_await 0.2s;
    // Takes longer than the fall (0.4 s against 0.3 s), so the phone is still turning when it
    // lands. The turn is stopped there before the next rotation starts.
    Tween tumble = falling_.LocalRotateTo({.z = 60}, 0.4s, Ease::Linear);
    co_await falling_.MoveTo(onTheFloor, 0.3s, Ease::InQuad);
    Child("Whole").Hide();
    Child("Shattered").Show();
    PlaySound("toss");
    tumble.Stop();
    co_await falling_.LocalRotateTo({.z = 90}, 0.35s, Ease::Linear);
    co_await 0.1s;
    co_await falling_.ScaleTo(0, 0.35s);
    falling_.Destroy();
    phone_.Show();
    co_await phone_.ScaleTo(1, 0.4s).From(0.f);
  }

  Sequence RemoveShards() {
    Lasting guide = ShowTapGuide(object, firstShard),
            reminder = Remind([this] { return shards_.ChildCount() > 0 ? NextMove{shards_.Child(0)} : NextMove(); });
    // Holds `guide` by reference, which works because this sequence waits for all the PickOff
    // sequences that call it.
    const Callback<> closeGuide{this, [&guide] { guide.Stop(); }};
    std::vector<Awaitable> shards;
    // Each shard waits for its own touch, so they can be picked off in any order.
    for (Node shard : shards_.Children()) shards.push_back(PickOff(shard, closeGuide));
    co_await AllOf(shards);
    // Shorter than the 3 s after which a flung shard is destroyed, so the last one may still be
    // falling when the next step begins.
    co_await 2s;
    FinishLevelStep("clickGlass");
  }

  Sequence PickOff(Node shard, Callback<> picked) {
    co_await Until(WatchForTouch(shard));
    picked();
    Fling(shard);
    PlaySound("click_film");
    Vibration::VibratePeek();
  }

  void Fling(Node shard) {
    // A shard in flight must not react to touches any more.
    shard.Get<Collider>().Remove();
    shard.SetParent(object);
    shard.SetLayer(Layer::Top);
    const Ref<Body> body = shard.Add<Body>();
    body->SetMass(1);
    // Throws the shard up and away from the middle: one at x = -1 gets a sideways force between
    // -200 and -150.
    body->AddForce({(shard.Position().x < 0 ? -1 : 1) * Random::Float(150, 200), Random::Float(200, 250)});
    shard.Destroy(3s);
  }

  // The cloth leaves hairs where it has wiped.
  Sequence WipePrints() {
    hairs_.Show();
    co_await cloth_->ComeIn();
    ShowSwipeGuideView();
    cloth_->touchDownCallback = {this, [this] { HideSwipeFingerGuideView(); }};
    co_await prints_->RubbedOff(0.05, {.with = cloth_, .sound = "roll_paper"});
    for (Ref<CoverageLayer> hair : hairs_.All<CoverageLayer>()) hair->Finish();
    FinishLevelStep("wipePrint");
    co_await cloth_->GoOut();
    cloth_.Destroy();
    prints_.Destroy();
  }

  Sequence RollUpHairs() {
    co_await roller_->ComeIn();
    Lasting current = roller_->MakeCurrent();
    Lasting reminder = Remind([this] {
      std::vector<Node> left = hairs_.Children();
      // Collected hairs are only hidden and remain children, so they have to be filtered out here.
      std::erase_if(left, [](Node hair) { return !hair.IsShown(); });
      if (left.empty()) return NextMove();
      const Vec way = left[0].Position() - roller_.Position();
      return NextMove{.node = roller_, .offset = way, .done = float(left.size())};
    });
    // Counts down by hand for the same reason: ChildCount doesn't change while hairs are
    // collected. Without hairs the loop doesn't wait at all.
    for (int left = hairs_.ChildCount(); left > 0;) {
      co_await roller_->Moved();
      for (Node hair : hairs_.Children()) {
        // Skipping hidden hairs keeps one from being counted twice, which would end the step
        // early. The area extends 1.05 to each side of the roller and 0.65 up and down.
        if (!hair.IsShown() || !Rect::Around(roller_.Position(), rollerReach).Contains(hair.Position())) continue;
        hair.Hide();
        left--;
        Vibration::VibratePeek();
        PlaySound("stick_off");
      }
    }
    // Both are stopped before the roller and the hairs are destroyed, since the reminder reads
    // their positions.
    current.Stop();
    reminder.Stop();
    FinishLevelStep("stickHair");
    co_await roller_->GoOut();
    roller_.Destroy();
    hairs_.Destroy();
  }

  Sequence LayFilm() {
    co_await film_->ComeIn();
    co_await film_->BringTo(onTheScreen, {.maxDistance = 1});
    // From here on the film belongs to the phone and follows it, for instance when LightUp scales
    // the phone.
    film_.SetParent(phone_);
    PlaySound("new_film");
    Vibration::VibratePeek();
    FinishLevelStep("addFilm");
    // Not awaited, so that the bubbles and the backing fade in together.
    FadeIn(bubbles_);
    co_await FadeIn(backing_);
  }

  static Tween FadeIn(Node node) {
    node.Show();
    return node.FadeTo(1, 0.5s).From(0.f);
  }

  Sequence PeelBacking() {
    // A touch cancels a waiting guide, and an abandoned peel schedules it again.
    backing_->touchDownCallback = {this, [this] { reminder_.Stop(); }};
    backing_->canceledCallback = {this, [this] { ShowLater(ShowPeelGuide); }};
    ShowPeelGuide();
    co_await backing_->PeeledOff();
    reminder_.Stop();
    backing_.Destroy();
    FinishLevelStep("removeMask");
  }

  static void ShowPeelGuide() {
    ViewController::ShowView("FixFingerGuide", false, {std::optional(GuideStep::WhiteRightUpFingerGuide)});
  }

  void ShowLater(std::function<void()> show) {
    reminder_.Stop();
    reminder_ = After(patience, std::move(show));
  }

  Sequence PushBubblesOut() {
    const Ref<MobilePhoneQiPaoDragScript> finger = object.Add<MobilePhoneQiPaoDragScript>();
    finger->SetTouchMoveCallback({this, [] { PlaySound("scrape_off"); }});
    // The guide is hidden while a finger is down and comes back `patience` after it is lifted.
    finger->SetTouchDownAndTouchUpCallback({this, [this] { HideBubbleGuide(); }},
                                           {this, [this] { ShowLater([this] { ShowBubbleGuide(); }); }});
    finger->Init();
    // The outline has to be there while bubbles are pushed: parting from it is what sets isMoved.
    Child("shoujimo").Show();
    // One sequence per bubble runs alongside this one and destroys its bubble at the edge, which
    // brings the count below to zero.
    for (Node bubble : bubbles_.Children()) Run(VanishAtTheEdge(bubble));
    ShowBubbleGuide();
    co_await Until([this] { return bubbles_.ChildCount() == 0; });
    FinishLevelStep("removeBubble");
    finger->Unload();
    // Also cancels a guide that the last release may have scheduled; it would look for a first
    // bubble when none is left.
    HideBubbleGuide();
    Child("shoujimo").Hide();
  }

  Sequence VanishAtTheEdge(Node bubble) {
    bubble.Add<CircleCollider>()->SetTrigger(true);
    const Ref<MobilePhoneQiPaoCollisionScript> contact = bubble.Add<MobilePhoneQiPaoCollisionScript>();
    co_await Until([contact] { return contact->isMoved; });
    bubble.Destroy();
  }

  // Shows how to push a bubble out at the nearer side.
  void ShowBubbleGuide() {
    const Node bubble = bubbles_.Child(0);
    // The hand stops at 90% of the way from the middle to the side of the view. With a view 10
    // wide, a bubble at x = -1 gets an offset of -3.5 and the hand ends at -4.5. A bubble at
    // exactly 0 goes right.
    const float x = bubble.Position().x, edge = 0.9f * MainCamera()->View().width / 2;
    LeadHand(ViewController::ShowView("GraffitiGesture").Child("Guide").Get<GuideHand>(),
             {bubble, {(x < 0 ? -edge : edge) - x, 0}});
  }

  void HideBubbleGuide() {
    reminder_.Stop();
    ViewController::CloseView("GraffitiGesture");
  }

  Sequence TapThePhone() {
    Lasting guide = ShowTapGuide(object, button);
    Child("Case").Add<BoxCollider>();
    // The guide points at the button, but the step waits for a touch on the phone.
    co_await Until(WatchForTouch(phone_));
    FinishLevelStep("showScreen");
  }

  Sequence LightUp() {
    PlaySound("unlock_iPhone");
    // This bounce and the sweep below aren't awaited. They play during the fade of the lit screen,
    // which together with the pause after it takes one second.
    phone_.ScaleTo(1.016, 0.25s).ThereAndBack();
    Child("Grandpa").Get<Puppet>()->Play("wakes");
    const Node sweep = Child("Sweep");
    sweep.Show();
    sweep.LocalMoveTo(sweepEnd, 0.5s).From(sweepStart);
    co_await FadeIn(Child("Lit"));
    co_await 0.5s;
  }
};
COMPONENT(MobilePhoneFilmController);

}  // namespace
