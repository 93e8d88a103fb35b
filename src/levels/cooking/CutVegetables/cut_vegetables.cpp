// The player washes six vegetables in the sink, peels three of them, chops them on the board and serves the slices.
// Each is dragged where it belongs, or tapped, and goes on by itself. The worm in the compost has a taste of all.
#include "foundation/other_helper.h"
#include "levels/toolkit/carry/picker_preset.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/marks.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/guide/stirring.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

constexpr float near = 0.5;        // the knife to a vegetable, slices to their bowl
constexpr float boardEnd = -1.27;  // an end that is led below this falls into the compost
constexpr float knifeRaised = 1.091;
constexpr Seconds beat = 0.1s;  // of the knife, up or down
constexpr Seconds firstChop = 1.5s, nextChop = 0.7s;
constexpr Vec tickBeside{1.34, 0.74}, tickSize{0.9, 0.9}, wormsMouth{0, 0.8};
constexpr Vec spots[] = {{-0.05, 0.05}, {-0.8, 0.05}, {0.7, 0.05}};  // of the board

struct Vegetable : Component {
  Ref<BoxCollider> body = Child("Body");
  Node skin = object.Child("Peel");                                  // not all have one
  Ref<RubbedLayer> peel = skin ? skin.Add<RubbedLayer>() : nullptr;  // it takes a moment: better now than in play
  Node pieces = Child("Pieces"), served = Child("Served");
  Ref<Particles> star = Child("Star");
  Vec bowl = FromScene("bowl");
  bool isPeeled = !peel, isChopped = false, isServed = false;

  bool Touches(Ref<BoxCollider> place) const { return body->Bounds().OverlapArea(place->Bounds()) > 0; }
};
COMPONENT(Vegetable);

// The tap and the plug are pressed and let go like all else, but don't come along.
struct CutVegetablesDragScript : PickerPreset {
  void SetTouchMoveCallback(Callback<Node> moved) { onMove = std::move(moved); }

  void Carry(Vec to) override {
    if (held_.Tag() != "Fixed") Picker::Carry(to);
  }
};
COMPONENT(CutVegetablesDragScript);

struct CutVegetablesController : BaseController {
  Ref<BoxCollider> tap_ = Child("Tap"), plug_ = Child("Plug"), basin_ = Child("Basin"), board_ = Child("Board");
  Ref<BoxCollider> peeler_ = Child("Peeler"), knife_ = Child("Knife");
  Node stream_ = Child("Stream"), water_ = Child("Water"), blade_ = Child("Blade");
  Node knifeHeld_ = Child("KnifeHeld"), knifeLying_ = Child("KnifeLying");
  Ref<Marks> marks_ = Child("Marks");
  Ref<Puppet> worm_ = Child("Worm");
  Node treats_ = Child("Treats"), butterfly_ = Child("Butterfly");
  Ref<Particles> splash_ = Child("Splash"), stars_ = Child("Stars");
  std::vector<Ref<Vegetable>> vegetables_ = object.All<Vegetable>();
  Ref<CutVegetablesDragScript> hand_ = object.Add<CutVegetablesDragScript>();
  Vec peelerRest_ = peeler_.Position(), knifeRest_ = knife_.Position();
  int topOrder_ = 1100;
  Node due_ = tap_;     // then the plug, and then there is much to choose from
  Later<bool> pulled_;  // by its ring?
  Seconds chopTime_ = firstChop;
  Ref<Vegetable> wanted_;  // it was tapped while the knife was on its way back

  Sequence Play() override {
    SetUp();
    co_await Wash();
    co_await Drain();
    BeginCooking();
    Lasting reminder = Remind([this] { return NextStep(); });
    co_await Until([this] { return AreAll(&Vegetable::isServed); });
    reminder.Stop();
    hand_->Unload();
    co_await FinishAfter(Feast());
  }

  void SetUp() {
    plug_->SetEnabled(false);
    for (Ref<Vegetable> vegetable : vegetables_) {
      KeepPeelInBasin(vegetable);
      vegetable->body->SetEnabled(false);
    }
    hand_->choose = [](Node hit, const Finger&) { return hit.Name() == "Body" ? hit.Parent() : hit; };
    hand_->SetTouchDownAndTouchUpCallback({this, &CutVegetablesController::Take},
                                          {this, &CutVegetablesController::Drop});
    hand_->SetTouchMoveCallback({this, &CutVegetablesController::Move});
    hand_->stopsMoves = true;
    hand_->Init();
  }

  bool AreAll(bool Vegetable::* done) const {
    return std::ranges::all_of(vegetables_, [=](Ref<Vegetable> one) { return one.operator->()->*done; });
  }

  // ---- At the sink

  // What lies there has to wait, and says for what.
  void EveryFrame(Seconds) override {
    if (!due_) return;
    for (const Finger& finger : Fingers())
      if (finger.isNew && !hand_->Held())
        for (Ref<Vegetable> vegetable : vegetables_)
          if (vegetable->body->Bounds().Contains(finger.WorldPoint())) return Answer(vegetable);
  }

  void Answer(Node vegetable) {
    if (due_ == tap_) {
      SayNo(vegetable);
      Stir(tap_);
      return;
    }
    if (Tween::Changing(vegetable).empty())
      vegetable.MoveTo({.y = 0.15}, 0.15s, Ease::OutQuad).Relative().ThereAndBack();
    splash_.SetPosition(vegetable.Position());
    splash_->Play();
    PlaySound("kitchen_inwater", 1, true);
    if (plug_->IsEnabled()) pulled_.Give(false);
  }

  Sequence Wash() {
    Lasting guide = ShowTapGuide(object, {-0.07, 3.81}, 0.3);
    while (co_await hand_->Dropped() != tap_) continue;
    guide.Stop();
    tap_->SetEnabled(false);
    due_ = plug_;

    Lasting rushing = PlaySound("kitchen_water", Looping);
    stream_.Show();
    water_.Show();
    water_.ScaleTo(1, 2s).From(0.f);
    for (Ref<Vegetable> vegetable : vegetables_) Run(Rinse(vegetable));
    co_await 2.84s;
    stream_.Hide();
  }

  Sequence Rinse(Node vegetable) {
    PlaySound("kitchen_inwater");
    vegetable.SetOrder(0);  // below the water
    Node dirt = vegetable.Child("Dirt");
    co_await dirt.FadeTo(0, 0.7s);
    dirt.Hide();
  }

  Sequence Drain() {
    plug_->SetEnabled(true);
    Lasting guide = ShowTapGuide(object, {-0.567, 2.423}, 0.3);
    const bool isInHand = co_await pulled_.Ask();
    due_ = {};
    PlaySound("kitchen_releasewater");
    water_.ScaleTo(0, 1.4s, Ease::InQuad);
    plug_->SetEnabled(false);
    if (isInHand) co_await hand_->Dropped();
    PlaySound("kitchen_click");
    Run(PutBack(plug_, {1.12, 4.01}, 0.35s));
  }

  void BeginCooking() {
    for (Ref<Vegetable> vegetable : vegetables_) {
      vegetable->body->SetEnabled(true);
      if (vegetable->peel) Run(Peel(vegetable));
    }
  }

  // What lies on the board comes first.
  NextMove NextStep() const {
    NextMove next;
    for (Ref<Vegetable> vegetable : vegetables_) {
      if (vegetable->isServed) continue;
      if (vegetable->pieces.IsShown()) return ToBowl(vegetable);
      if (!vegetable->isChopped && vegetable->Touches(board_)) next = OnBoard(vegetable);
      else if (!vegetable->isChopped && !next.thing) next = ToBoard(vegetable);
    }
    return next;
  }

  NextMove ToBoard(Ref<Vegetable> vegetable) const {
    return {.thing = vegetable->body, .way = board_->Bounds().Centre() - vegetable.Position()};
  }

  static NextMove ToBowl(Ref<Vegetable> vegetable) {
    const Node slices = vegetable->pieces.Child("Slices");
    return {.thing = slices, .way = vegetable->bowl - slices.Position()};
  }

  NextMove OnBoard(Ref<Vegetable> vegetable) const {
    if (!vegetable->isPeeled) return {.thing = peeler_, .over = vegetable->peel};
    return {.thing = knife_, .way = vegetable.Position() - knife_.Position()};
  }

  // ---- In the hand

  void Take(Node thing) {
    thing.SetOrder(topOrder_++);
    if (!thing.Get<Vegetable>()) thing.SetLayer(Layer::Top);
    if (thing == peeler_) {
      peeler_->SetEnabled(false);
      blade_.Show();
      ShowSwipeGuideView();
    } else if (thing == knife_) {
      knife_->SetEnabled(false);
      ShowKnifeHeld(true);
    } else if (thing == plug_) {
      pulled_.Give(true);
    }
  }

  void Move(Node thing) {
    if (thing == knife_) {
      auto found = std::ranges::find_if(vegetables_, [this](Ref<Vegetable> one) { return IsUnderKnife(one); });
      if (found != vegetables_.end()) Run(Chop(*found));
    } else if (thing.Name() == "Slices") {
      if (IsAtItsBowl(thing)) Run(Serve(thing));
    } else if (thing.Name() == "End" && thing.Position().y < boardEnd) {
      Run(ThrowAway(thing));
    }
  }

  static bool IsAtItsBowl(Node slices) { return Length(slices.Position() - slices.Above<Vegetable>()->bowl) < near; }

  // Let go over another's, they slide into their own.
  bool IsAtABowl(Node slices) const {
    constexpr float radius = 0.65;
    return std::ranges::any_of(vegetables_,
                               [&](Ref<Vegetable> one) { return Length(slices.Position() - one->bowl) < radius; });
  }

  void Drop(Node thing) {
    if (thing == peeler_) {
      Run(PutPeelerBack());
    } else if (thing == knife_) {
      DropKnife();
    } else if (Ref<Vegetable> vegetable = thing.Get<Vegetable>()) {
      PlaySound("kitchen_click", 1, true);
      KeepPeelInBasin(vegetable);
      if (hand_->WasTapped()) GoOnWith(vegetable);
    } else if (thing.Name() == "Slices" &&
               (hand_->WasTapped() || hand_->FindWhereLetGo(thing, [&] { return IsAtABowl(thing); }))) {
      Run(Serve(thing));
    } else if (thing.Name() == "End" && hand_->WasTapped()) {
      Run(ThrowAway(thing));
    } else if (thing != plug_) {
      thing.SetLayer(Layer::Default);
    }
  }

  void GoOnWith(Ref<Vegetable> vegetable) {
    if (!vegetable->Touches(board_)) Run(HopOntoBoard(vegetable));
    else if (!vegetable->isPeeled) Stir(peeler_);
    else if (knife_->IsEnabled()) Run(Chop(vegetable));
    else wanted_ = vegetable;
  }

  Sequence HopOntoBoard(Ref<Vegetable> vegetable) {
    auto lieThere = [&](Vec spot) {
      return std::ranges::count_if(vegetables_, [&](Ref<Vegetable> other) {
        return other != vegetable && !other->isServed && Length(other.Position() - spot) < 0.7f;
      });
    };
    const Vec spot = *std::ranges::min_element(spots, {}, lieThere);
    vegetable->body->SetEnabled(false);
    PlaySound("boing", 1, true);
    const Vec top = (vegetable.Position() + spot) * 0.5f + Vec(0, 0.9);
    co_await vegetable.MoveTo(spot, 0.4s, Ease::InOutSine).CurvedThrough({top});
    vegetable->body->SetEnabled(true);
    KeepPeelInBasin(vegetable);
  }

  Sequence PutBack(Node thing, Vec place, Seconds time) {
    co_await thing.MoveTo(place, time);
    thing.SetLayer(Layer::Default);
    thing.SetOrder(0);
  }

  // ---- Peeling

  Sequence Peel(Ref<Vegetable> vegetable) {
    Sequence peeling = vegetable->peel->RubbedOff(0.05, {.sound = "scrub"});
    KeepPeelInBasin(vegetable);
    co_await peeling;
    vegetable->isPeeled = true;
    vegetable->peel.Hide();
    Praise(vegetable);
    if (!AreAll(&Vegetable::isPeeled) || hand_->Held() != peeler_) co_return;
    hand_->ReleaseCurrentObj();
    co_await PutPeelerBack();
  }

  void KeepPeelInBasin(Ref<Vegetable> vegetable) {
    if (!vegetable->isPeeled) vegetable->peel.Get<CoverageLayer>()->SetEnabled(!vegetable->Touches(basin_));
  }

  Sequence PutPeelerBack() {
    HideSwipeFingerGuideView();
    co_await AtEndOfFrame;  // when the last stroke of a flick has peeled
    blade_.Hide();
    co_await PutBack(peeler_, peelerRest_, 0.5s);
    peeler_->SetEnabled(!AreAll(&Vegetable::isPeeled));
  }

  void Praise(Node vegetable) {
    ShowMark(vegetable);
    marks_->PlayRightAnimation();
  }

  void ShowMark(Node vegetable) {
    const Rect view = MainCamera()->View();
    const Rect inSight = Rect::Around(view.Centre(), Vec(view.width, view.height) - tickSize);
    marks_.SetPosition(QZCommon::OtherHelper::CheckoutToolPos(vegetable.Position() + tickBeside, inSight));
  }

  // ---- Chopping

  bool IsUnderKnife(Ref<Vegetable> vegetable) const {
    return vegetable->isPeeled && !vegetable->isChopped && vegetable->Touches(board_) &&
           Length(vegetable.Position() - knife_.Position()) < near;
  }

  Ref<Vegetable> WhatKnifeLiesOn() const {
    for (Ref<Vegetable> vegetable : vegetables_)
      if (!vegetable->isChopped && vegetable->Touches(board_) && vegetable->body->Bounds().Contains(knife_.Position()))
        return vegetable;
    return {};
  }

  void Refuse(Ref<Vegetable> vegetable) {
    SayNo(vegetable);
    Stir(peeler_);
    ShowMark(vegetable);
    marks_->PlayWrongAnimation();
  }

  void DropKnife() {
    if (hand_->WasTapped()) {
      if (const Ref<Vegetable> ready = NextReady()) return Run(Chop(ready));
      if (const Node first = NextStep().thing) Stir(first);
    }
    const Ref<Vegetable> vegetable = hand_->FindWhereLetGo(knife_, [this] { return WhatKnifeLiesOn(); });
    if (vegetable && vegetable->isPeeled) return Run(Chop(vegetable));
    if (vegetable) Refuse(vegetable);
    Run(PutKnifeBack());
  }

  // What else is ready on the board.
  Ref<Vegetable> NextReady() const {
    for (Ref<Vegetable> vegetable : vegetables_)
      if (vegetable->isPeeled && !vegetable->isChopped && vegetable->body->IsEnabled() && vegetable->Touches(board_) &&
          hand_->Held() != vegetable)
        return vegetable;
    return {};
  }

  // Once it is at work, the knife goes on with all that is ready.
  Sequence Chop(Ref<Vegetable> vegetable) {
    if (hand_->Held() == knife_) hand_->ReleaseCurrentObj();
    knife_->SetEnabled(false);
    ShowKnifeHeld(true);
    knife_.SetLayer(Layer::Top);
    for (; vegetable; vegetable = NextReady()) co_await Slice(vegetable);
    co_await PutKnifeBack();
  }

  Sequence Slice(Ref<Vegetable> vegetable) {
    vegetable->isChopped = true;
    const Rect body = vegetable->body->Bounds();
    vegetable->body->SetEnabled(false);  // it can't be pulled from under the knife

    knife_.ScaleTo(knifeRaised, 0.15s);
    co_await knife_.MoveTo({body.x, body.Centre().y - 0.2f}, 0.15s);
    const Seconds time = std::exchange(chopTime_, nextChop);
    PlaySound("knife_cut", float(firstChop / time), true);
    Run(RockKnife(int(time / beat)));
    co_await knife_.MoveTo({.x = body.x + body.width}, time, Ease::Linear);

    vegetable->body.Hide();
    vegetable->pieces.Show();
    for (Node piece : vegetable->pieces.Children()) piece.SetOrder(topOrder_++);
    vegetable->star->Play();
    PlaySound("kitchen_bling", 1, true);
    Praise(vegetable);
  }

  Sequence RockKnife(int beats) {
    for (int i = 0; i < beats; i++) co_await knife_.ScaleTo(i % 2 ? knifeRaised : 1, beat, Ease::Linear);
  }

  Sequence PutKnifeBack() {
    ShowKnifeHeld(false);
    co_await PutBack(knife_, knifeRest_, 0.5s);
    knife_->SetEnabled(true);
    if (std::exchange(wanted_, nullptr))
      if (const Ref<Vegetable> ready = NextReady()) Run(Chop(ready));
  }

  void ShowKnifeHeld(bool isHeld) {
    knifeHeld_.Show(isHeld);
    knifeLying_.Show(!isHeld);
  }

  // ---- Serving

  Sequence Serve(Node slices) {
    Ref<Vegetable> vegetable = slices.Above<Vegetable>();
    TakeFromHand(slices);
    co_await slices.MoveTo(vegetable->bowl, 0.3s);
    slices.Hide();
    vegetable->served.SetPosition(vegetable->bowl);
    vegetable->served.SetOrder(0);  // what is still to be done may lie in its bowl
    vegetable->served.Show();
    vegetable->served.ScaleTo(1, 0.3s, Ease::OutBack).From(0.7f);
    PlaySound("cookie_right");
    vegetable->isServed = true;
    if (const Node end = vegetable->pieces.Child("End"); end && end.IsShown()) Run(ThrowAway(end));
  }

  // The worm gets it, and each tastes of something else.
  Sequence ThrowAway(Node end) {
    TakeFromHand(end);
    end.SetLayer(Layer::Top);
    end.ScaleTo(0.4f, 0.5s);
    co_await end.MoveTo(worm_.Position() + wormsMouth, 0.5s, Ease::InQuad);
    end.Hide();
    PlaySound("eat", 1, true);
    worm_->Play(end.Above<Vegetable>().Name());
  }

  // A slice of each, and the worm is a butterfly with wings of salad.
  Sequence Feast() {
    co_await 1.3s;
    for (Node treat : treats_.Children()) {
      Run(Taste(treat));
      co_await 0.15s;
    }
    co_await 0.5s;
    PlaySound("magic");
    stars_->Play();
    worm_.Hide();
    const Vec home = butterfly_.Position();
    butterfly_.Show();
    butterfly_.ScaleTo(1.2, 1s, Ease::OutBack).From(0.2f);
    co_await butterfly_.MoveTo(home, 1.2s, Ease::InOutSine)
        .From(worm_.Position() + wormsMouth)
        .CurvedThrough({Vec(1.2, -1.5), Vec(-0.8, -0.6)});
    co_await 0.2s;
  }

  Sequence Taste(Node treat) {
    treat.Show();
    treat.ScaleTo(0.5f, 0.4s);
    co_await treat.MoveTo(worm_.Position() + wormsMouth, 0.4s, Ease::InQuad);
    treat.Hide();
    PlaySound("eat");
    worm_->Play("cheers");
    worm_.ScaleTo({.x = worm_.Scale().x + 0.07f}, 0.1s);
  }

  void TakeFromHand(Node piece) {
    if (hand_->Held() == piece) hand_->ReleaseCurrentObj();
    piece.Get<BoxCollider>()->SetEnabled(false);
  }
};
COMPONENT(CutVegetablesController);

}  // namespace
