// The player takes a dusty fan apart, foams and wipes it in the garden, puts it together again and plugs it in.
#include "foundation/edges.h"
#include "levels/toolkit/carry/picker.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/marks.h"
#include "levels/toolkit/guide/mistake_hint.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

// Positions relative to the middle of the view
constexpr Vec upperPlace{-1.6, 5}, lowerPlace{-1.6, -4}, cleanerRest{4, 3}, spongeRest{4.4, -2};

// One removable piece of the fan. `home` is read from the scene when the object is built, so the
// piece must still be mounted then, and `node` has to stay declared before it.
struct Part {
  Ref<CircleCollider> node;
  Vec rest;  // where the clean part waits until the player puts it on
  Vec home = node.Position();
};

// Play runs the steps in order. The picker reports to Take and Drop, which handle looks, sound and
// tools, while the steps wait for its Dropped and Taken to decide what happens next.
struct CleanFan : BaseController {
  Ref<Picker> hand_ = object.Add<Picker>();
  const Part after_{Child("After").Add<CircleCollider>(), {-4.1, 8}};
  const Part fan_{Child("Fan").Add<CircleCollider>(), {4.1, 8}};
  const Part before_{Child("Before").Add<CircleCollider>(), {-4.1, -1.8}};
  const Part side_{Child("Side").Add<CircleCollider>(), {4.1, -1.8}};
  Ref<BoxCollider> plug_ = Child("Plug"), sponge_ = Child("Sponge"), cleaner_ = Child("Cleaner");
  Ref<RubbedLayer> baseDirt_ = Child("Down/Dirt");
  Ref<Marks> marks_ = Child("Marks"), lowerMarks_ = Child("LowerMarks");
  Ref<Particles> sparkle_ = Child("VFX");
  Ref<Puppet> snowman_ = Child("Snowman");
  Node garden_ = Child("Garden"), spray_ = Child("Spray"), breeze_ = Child("Breeze"), camera_ = MainCamera();

  // Measured on one part but used for all four, in IsNearHome and Throw. It has to be declared
  // after `side_`.
  const float halfDiagonal_ = Length(side_.node.SpriteSize()) / 2;
  float partSize_ = 1;  // scale of the parts that aren't held
  // The tool whose turn it is. Take gives paint to this tool alone, and Drop sends the other one
  // back to its rest.
  Node workingTool_;
  Lasting hissing_;

  Sequence Play() override {
    Prepare();
    co_await TakeApart();
    // Not awaited, so that Wash gets its tool and layers ready while the camera still travels.
    Run(GoToTheGarden());
    co_await Wash(after_, before_);
    co_await sparkle_->Play();
    Run(ExchangeParts());
    co_await Wash(fan_, side_);
    // Enter switches the sponge on again indoors. The cleaner stays off, which PlugIn relies on.
    cleaner_->SetEnabled(false);
    sponge_->SetEnabled(false);
    co_await sparkle_->Play();
    Run(GoBackInside());
    co_await CleanBase();
    co_await sparkle_->Play();
    co_await Exit(sponge_);
    co_await PutTogether();
    co_await PlugIn();
    co_await FinishAfter(Blow());
  }

  void Prepare() {
    // Nothing can be picked up at first. TakeApart enables one part at a time, and PlugIn enables
    // the plug.
    for (const Part& part : {after_, fan_, before_, side_}) part.node->SetEnabled(false);
    plug_->SetEnabled(false);
    hand_->onTake = {this, &CleanFan::Take};
    hand_->onDrop = {this, &CleanFan::Drop};
  }

  // ---- Picking up and dropping

  bool IsTool(Node node) const { return node == cleaner_ || node == sponge_; }

  void Take(Node node) {
    if (node == plug_) return;
    node.ScaleTo(1.05, 0.2s);
    if (IsTool(node)) {
      node.SetOrder(10);
      node.Child("Paint").Show(node == workingTool_);
    } else {
      PlaySound("throwing");
      node.SetLayer(Layer::Top);
    }
    if (node != cleaner_) return;
    spray_.Show();
    hissing_ = PlaySound("spray_loop", Looping);
  }

  void Drop(Node node) {
    // A part shrinks from 1.05 to 1 while the fan is taken apart, but to 0.5 once PutTogether has
    // changed `partSize_`.
    node.ScaleTo(IsTool(node) || node == plug_ ? 1 : partSize_, 0.3s);
    if (!IsTool(node)) return node.SetLayer(Layer::Default);
    node.SetOrder(1);
    hand_->HideBrushLater(node, node.Child("Paint"));
    spray_.Hide();
    hissing_.Stop();
    // The working tool stays where it was dropped. The other one goes back, and the working tool
    // shakes to show which to use.
    if (node == workingTool_) return;
    SendToRest(node);
    ShakeSoftly(workingTool_);
  }

  // Drop is called here to reset size, order, paint and sound. Wash does this before it changes
  // `workingTool_`, otherwise Drop would take the finished tool for the wrong one.
  void TakeFromHand(Node tool) {
    if (hand_->Held() != tool) return;
    hand_->LetGo();
    Drop(tool);
  }

  void SendToRest(Node tool) { tool.MoveTo(InView(tool == cleaner_ ? cleanerRest : spongeRest), 0.3s); }

  void WorkWith(Node tool) {
    workingTool_ = tool;
    // The player may already hold the next tool when its turn comes. Take has run by then, so the
    // paint must be shown here.
    for (Node each : {cleaner_, sponge_}) each.Child("Paint").Show(each == tool && each == hand_->Held());
  }

  // ---- Places

  Vec InView(Vec place) const { return {garden_.IsShown() ? garden_.Position().x + place.x : place.x, place.y}; }
  static float HalfView() { return MainCamera()->View().width / 2; }
  // The limit is about 0.177 of the half diagonal: 0.88 for a half diagonal of 5. It serves both
  // ways, as "not pulled off yet" in PulledOff and as "put on" in BroughtHome.
  bool IsNearHome(const Part& part) const {
    return Length(part.node.Position() - part.home) <= halfDiagonal_ * std::sqrt(0.03125f);
  }

  Tween SlideIn(Node node, float fromX, Vec to, Ease ease = Ease::OutBack) {
    node.Show();
    node.SetPosition({fromX, to.y});
    return node.MoveTo(to, 0.5s, ease);
  }

  Sequence Enter(Node node, float fromX, Vec to, Ease ease) {
    co_await SlideIn(node, fromX, to, ease);
    // Enabled only after the slide, so that nobody can grab the node on its way in.
    node.Get<Collider>()->SetEnabled(true);
  }

  Sequence Exit(Node tool) {
    // The sponge may still be in the hand when the rubbing ends, so it is released before it
    // slides out.
    TakeFromHand(tool);
    tool.Get<Collider>()->SetEnabled(false);
    co_await tool.MoveTo({.x = BeyondRightEdge(tool)}, 0.5s);
    tool.Hide();
  }

  void MoveFeedback(float middle, float marks) {
    sparkle_.SetPosition({.x = middle});
    for (Node each : {marks_, lowerMarks_}) each.SetPosition({.x = middle + marks});
  }

  // ---- Taking the fan apart

  Sequence TakeApart() {
    Lasting guide = ShowSlideGuide(object, {0.42, 3.44});
    // From the front to the back, the reverse of the order in PutTogether. Only the current part
    // has an enabled collider, so no other can be picked up before its turn.
    for (const Part& part : {side_, before_, fan_, after_}) {
      const Lasting reminder = Remind([=] { return NextMove{part.node, {0, -5}}; });
      part.node->SetEnabled(true);
      hand_->EnableTouchInput();
      co_await PulledOff(part);
      guide.Stop();
      // No touches during the throw. The next round enables them again.
      hand_->DismissTouchInput();
      co_await Throw(part);
    }
  }

  // A part that is dropped too close to its place springs back.
  Sequence PulledOff(Part part) {
    for (;;) {
      co_await hand_->Dropped();
      if (!IsNearHome(part)) co_return;
      part.node.MoveTo(part.home, 0.3s);
    }
  }

  Sequence Throw(Part part) {
    PlaySound("throwing");
    part.node->SetEnabled(false);
    // Never zero, because PulledOff returns only when the part is farther from home than
    // IsNearHome allows.
    const Vec way = part.node.Position() - part.home;
    const float far = 4 * halfDiagonal_ + Length(Vec(HalfView(), MainCamera()->Size()));
    // The target is `far` away from home however short the pull was: a pull of (3, 0) with `far`
    // at 30 leads to (30, 0).
    Tween flight = part.node.MoveTo(part.home + way * (far / Length(way)), 1s).AtSpeed(20);
    // The next part needn't wait for the whole flight, only until this one is out of sight.
    co_await Until([&] { return !flight.IsRunning() || !MainCamera()->Sees(part.node); });
    // Ends a flight that may still be running, so that it can't move the part after LayOut or
    // SlideIn has placed it elsewhere.
    flight.Complete();
    part.node.Hide();
  }

  // ---- Cleaning the parts

  Sequence GoToTheGarden() {
    const float middle = HalfView() + 11.34f;
    garden_.SetPosition({.x = middle});
    // Must come before LayOut, because InView adds the garden's x only while the garden is shown.
    garden_.Show();
    LayOut(after_.node, upperPlace);
    LayOut(before_.node, lowerPlace);
    LayOut(cleaner_, cleanerRest);
    LayOut(sponge_, spongeRest);
    MoveFeedback(middle, 2.1);
    co_await camera_.MoveTo({.x = middle}, 0.5s);
    hand_->EnableTouchInput();
  }

  void LayOut(Node node, Vec place) {
    node.SetPosition(InView(place));
    node.Show();
  }

  // Both parts must be foamed before wiping starts, and they can be rubbed in any order. The tool
  // is taken from the hand between the two stages, so the player has to pick up the sponge.
  Sequence Wash(Part upper, Part lower) {
    WorkWith(cleaner_);
    Lasting reminder = RemindToRub({upper.node, lower.node}, "Bubble", 1);
    co_await AllOf({Foam(upper.node, marks_), Foam(lower.node, lowerMarks_)});
    TakeFromHand(cleaner_);
    SendToRest(cleaner_);
    WorkWith(sponge_);
    for (Node part : {upper.node, lower.node}) part.Child("Bubble").Get<CoverageLayer>()->BeginWiping();
    reminder = RemindToRub({upper.node, lower.node}, "Dirt", 0);
    co_await AllOf({Wipe(upper.node, marks_), Wipe(lower.node, lowerMarks_)});
    TakeFromHand(sponge_);
    SendToRest(sponge_);
  }

  // A hand shows how to rub the working tool over the first part whose layer isn't at `goal` yet (1: covered, 0:
  // clean).
  Lasting RemindToRub(std::vector<Node> parts, std::string layer, float goal) {
    // The list, layer and goal are copied because the lambda outlives this call. With goal 1, a
    // part at 0.93 is still pointed at, while one at 0.97 is passed over.
    return Remind([=, this] {
      for (Node part : parts)
        if (std::abs(part.Child(layer).Get<CoverageLayer>()->AlphaRatio() - goal) >= 0.05f)
          return NextMove{.node = workingTool_, .over = part.Child(layer)};
      return NextMove();
    });
  }

  Sequence Foam(Node part, Ref<Marks> marks) {
    Ref<RubbedLayer> foam = part.Child("Bubble").Add<RubbedLayer>();
    foam.Show();
    co_await foam->RubbedIn(0.95, {.after = 1s});
    marks->PlayRightAnimation();
  }

  Sequence Wipe(Node part, Ref<Marks> marks) {
    co_await part.Child("Dirt").Add<RubbedLayer>()->RubbedOff(0.05, {.sound = "spread_foam"});
    marks->PlayRightAnimation();
    // Only the dirt decides when the part is done. Foam that is left then goes with it.
    part.Child("Bubble").Get<CoverageLayer>()->Finish();
  }

  Sequence ExchangeParts() {
    after_.node.MoveTo({.x = BeyondLeftEdge(after_.node)}, 0.5s, Ease::InBack);
    // Both moves take 0.5 s, so waiting for the second is enough before the next parts slide in.
    co_await before_.node.MoveTo({.x = BeyondLeftEdge(before_.node)}, 0.5s, Ease::InBack);
    SlideIn(fan_.node, BeyondLeftEdge(fan_.node), InView(upperPlace));
    SlideIn(side_.node, BeyondLeftEdge(side_.node), InView(lowerPlace));
  }

  Sequence GoBackInside() {
    hand_->DismissTouchInput();
    // `after_` and `before_` wait just left of the garden view, where the camera passes on its way
    // back.
    for (const Part& part : {after_, fan_, before_, side_}) part.node.Hide();
    co_await camera_.MoveTo({.x = 0}, 0.5s);
    // From here on InView gives indoor positions again.
    garden_.Hide();
    cleaner_.Hide();
    MoveFeedback(0, 3.1);
    co_await Enter(sponge_, BeyondRightEdge(sponge_), {4, spongeRest.y}, Ease::OutQuad);
    hand_->EnableTouchInput();
  }

  Sequence CleanBase() {
    // Takes the parent because RemindToRub looks the layer up by name. The hand shows the sponge,
    // which is still `workingTool_` from the last Wash.
    const Lasting reminder = RemindToRub({baseDirt_.Parent()}, "Dirt", 0);
    co_await baseDirt_->RubbedOff(0.05, {.after = 1s, .sound = "spread_foam"});
  }

  // ---- Putting the fan together

  Sequence PutTogether() {
    hand_->DismissTouchInput();
    // Set before touches are enabled, because Drop returns a released part to this size.
    partSize_ = 0.5;
    for (const Part& part : {after_, fan_, before_, side_}) part.node.SetScale(partSize_);
    co_await AllOf({Enter(after_.node, BeyondLeftEdge(after_.node), after_.rest, Ease::OutBack),
                    Enter(before_.node, BeyondLeftEdge(before_.node), before_.rest, Ease::OutBack),
                    Enter(fan_.node, BeyondRightEdge(fan_.node), fan_.rest, Ease::OutBack),
                    Enter(side_.node, BeyondRightEdge(side_.node), side_.rest, Ease::OutBack)});
    hand_->EnableTouchInput();
    // Declared outside the loop so that the last part's move can be awaited. Earlier parts settle
    // while the player goes on.
    Tween settling;
    for (const Part& part : {after_, fan_, before_, side_}) {
      const Lasting reminder = Remind([=] { return NextMove{part.node, part.home - part.node.Position()}; });
      co_await BroughtHome(part);
      PlaySound("jigsaw_place");
      part.node->SetEnabled(false);
      part.node.ScaleTo(1, 0.3s);
      settling = part.node.MoveTo(part.home, 0.3s);
      marks_->PlayRightAnimation();
    }
    hand_->DismissTouchInput();
    co_await settling;
  }

  // Waits until `next` is put on. Any other part gets a cross and is sent back, because it would be in the way of
  // `next`.
  Sequence BroughtHome(Part next) {
    for (;;) {
      const Node dropped = co_await hand_->Dropped();
      // Finds the record of the dropped part. A part let go away from its own home stays there and
      // the wait goes on. If `before_` is put on while `after_` is next, it goes back to (-4.1,
      // -1.8) and `after_` shakes.
      for (const Part& part : {after_, fan_, before_, side_}) {
        if (part.node != dropped || !hand_->FindWhereLetGo(dropped, [&] { return IsNearHome(part); })) continue;
        if (part.node == next.node) co_return;
        marks_->PlayWrongAnimation();
        SendBack(dropped, part.rest);
        ShakeSoftly(next.node);
      }
    }
  }

  Sequence PlugIn() {
    plug_->SetEnabled(true);
    hand_->EnableTouchInput();
    Lasting guide = ShowTapGuide(object, {-2.39, -5.55});
    // A touch is enough, and the plug is let go at once so that it isn't carried along. There is
    // no check of what was taken, because all parts and both tools are disabled by now.
    co_await hand_->Taken();
    hand_->LetGo();
    plug_->SetEnabled(false);
    PlaySound("switch_click");
    plug_.SetSprite("CleanFan/PlugOn");
  }

  Sequence Blow() {
    // Kept in a variable so that the hum lasts until the three turns (1080 degrees) are over.
    Lasting humming = PlaySound("fan", Looping);
    breeze_.Show();
    snowman_->Play("cools");
    co_await fan_.node.RotateTo({.z = 1080}, 1.5s, Ease::Linear).FullTurn();
  }
};
COMPONENT(CleanFan);

}  // namespace
