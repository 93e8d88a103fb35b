// The player washes six vegetables in the sink, peels three of them, chops them on the board and serves the slices.
// Each vegetable is dragged to its next place, or tapped.
#include "foundation/other_helper.h"
#include "levels/toolkit/carry/picker_preset.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/marks.h"
#include "levels/toolkit/guide/mistake_hint.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

constexpr float near = 0.5;  // largest distance at which the knife reaches a vegetable, and slices reach their bowl
// Y of the board's lower edge. If the player drags a cut-off end of a vegetable below this edge, the end falls into the
// compost.
constexpr float boardEnd = -1.27;
constexpr float knifeRaised = 1.091;
constexpr int beats = 15;  // half-strokes of the knife: down, up, down...
constexpr Vec tickBeside{1.34, 0.74}, tickSize{0.9, 0.9};
constexpr Vec spots[] = {{-0.05, 0.42}, {-0.05, -0.42}, {-0.95, 0.42},  // on the board, one for each vegetable
                         {0.85, 0.42},  {0.85, -0.42},  {-0.95, -0.42}};

struct Vegetable : Component {
  Ref<BoxCollider> body = Child("Body");
  Node skin = object.Child("Peel");  // empty if the vegetable needs no peeling
  // Created now, because it takes a moment that would be noticed during play.
  Ref<RubbedLayer> peel = skin ? skin.Add<RubbedLayer>() : nullptr;
  Node pieces = Child("Pieces"), served = Child("Served");
  Ref<Particles> star = Child("Star");
  Vec bowl = FromScene("bowl"), place = object.Position();  // `place`: where the vegetable lies, or is moving to
  bool isPeeled = !peel, isChopped = false, isServed = false;

  bool Touches(Ref<BoxCollider> place) const { return body->Bounds().OverlapArea(place->Bounds()) > 0; }
};
COMPONENT(Vegetable);

// The water tap and the plug can be pressed and released like everything else, but not dragged.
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
  std::vector<Ref<Vegetable>> vegetables_ = object.All<Vegetable>();
  Ref<CutVegetablesDragScript> hand_ = object.Add<CutVegetablesDragScript>();
  Vec peelerRest_ = peeler_.Position(), knifeRest_ = knife_.Position();
  int topOrder_ = 1100;

  Sequence Play() override {
    SetUp();
    co_await Wash();
    co_await Drain();
    BeginCooking();
    Lasting reminder = Remind([this] { return NextStep(); });
    co_await Until([this] { return AreAll(&Vegetable::isServed); });
    reminder.Stop();
    hand_->Unload();
    co_await FinishAfter(0.35s);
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

  Sequence Wash() {
    Lasting guide = ShowTapGuide(object, {-0.07, 3.81}, 0.3);
    while (co_await hand_->Dropped() != tap_) continue;
    guide.Stop();
    tap_->SetEnabled(false);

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
    vegetable.SetOrder(0);  // behind the water
    Node dirt = vegetable.Child("Dirt");
    co_await dirt.FadeTo(0, 0.7s);
    dirt.Hide();
  }

  Sequence Drain() {
    plug_->SetEnabled(true);
    Lasting guide = ShowTapGuide(object, {-0.567, 2.423}, 0.3);
    while (co_await hand_->Taken() != plug_) continue;
    PlaySound("kitchen_releasewater");
    water_.ScaleTo(0, 1.4s, Ease::InQuad);
    plug_->SetEnabled(false);
    co_await hand_->Dropped();
    PlaySound("kitchen_click");
    Run(PutBack(plug_, {1.12, 4.01}, 0.35s));
  }

  void BeginCooking() {
    for (Ref<Vegetable> vegetable : vegetables_) {
      vegetable->body->SetEnabled(true);
      if (vegetable->peel) Run(Peel(vegetable));
    }
  }

  // Vegetables on the board come first.
  NextMove NextStep() const {
    for (bool isOnBoard : {true, false})
      for (Ref<Vegetable> vegetable : vegetables_) {
        if (vegetable->isServed || vegetable->Touches(board_) != isOnBoard) continue;
        const Node slices = vegetable->pieces.Child("Slices");
        if (vegetable->isChopped) return {slices, vegetable->bowl - slices.Position()};
        if (!isOnBoard) return {vegetable->body, board_->Bounds().Centre() - vegetable.Position()};
        if (!vegetable->isPeeled) return {.node = peeler_, .over = vegetable->peel};
        return {knife_, vegetable.Position() - knife_.Position()};
      }
    return {};
  }

  // ---- Dragging

  void Take(Node node) {
    node.SetOrder(topOrder_++);
    if (!node.Get<Vegetable>()) node.SetLayer(Layer::Top);
    if (node == peeler_) {
      peeler_->SetEnabled(false);
      blade_.Show();
      ShowSwipeGuideView();
    } else if (node == knife_) {
      knife_->SetEnabled(false);
      ShowKnifeHeld(true);
    }
  }

  void Move(Node node) {
    if (node == knife_) {
      if (const Ref<Vegetable> found = WhatIsAtKnife(near); found && found->isPeeled) Run(Chop(found));
    } else if (node.Name() == "Slices") {
      if (IsAtItsBowl(node)) Run(Serve(node));
    } else if (node.Name() == "End" && node.Position().y < boardEnd) {
      Run(ThrowAway(node));
    }
  }

  static bool IsAtItsBowl(Node slices) {
    return Length(slices.Position() - slices.GetInParents<Vegetable>()->bowl) < near;
  }

  void Drop(Node node) {
    if (node == peeler_) {
      Run(PutPeelerBack());
    } else if (node == knife_) {
      const Ref<Vegetable> below = hand_->FindWhereLetGo(knife_, [this] { return WhatIsAtKnife(2 * near); });
      if (!below || !ChopIfPeeled(below)) Run(PutKnifeBack());
    } else if (Ref<Vegetable> vegetable = node.Get<Vegetable>()) {
      PlaySound("kitchen_click", 1, true);
      vegetable->place = vegetable.Position();
      KeepPeelInBasin(vegetable);
      const bool isOnBoard = vegetable->Touches(board_);
      if (hand_->WasTapped()) return Run(isOnBoard ? ChopInTurn(vegetable) : MoveOntoBoard(vegetable));
      if (vegetable.Position().y < boardEnd)  // a whole vegetable can't be served: shake the tool it needs next
        ShakeSoftly(vegetable), ShakeSoftly(vegetable->isPeeled ? knife_ : peeler_);
      else if (!isOnBoard && hand_->FindWhereLetGo(vegetable, [&] { return vegetable->Touches(board_); }))
        Run(MoveOntoBoard(vegetable));
    } else if (node.Name() == "Slices" &&
               (hand_->WasTapped() || hand_->FindWhereLetGo(node, [&] { return IsAtItsBowl(node); }))) {
      Run(Serve(node));
    } else if (node.Name() == "End" && hand_->WasTapped()) {
      Run(ThrowAway(node));
    } else if (node != plug_) {
      node.SetLayer(Layer::Default);
    }
  }

  Sequence MoveOntoBoard(Ref<Vegetable> vegetable) {
    vegetable->place = *std::ranges::min_element(spots, {}, [&](Vec spot) {
      return std::ranges::count_if(vegetables_, [=](Ref<Vegetable> other) {
        return other != vegetable && !other->isServed && Length(other->place - spot) < near;
      });
    });
    co_await vegetable.MoveTo(vegetable->place, 0.35s);
    KeepPeelInBasin(vegetable);
  }

  // If the player catches the node on its way back, the lines after MoveTo don't run.
  Sequence PutBack(Node node, Vec place, Seconds time) {
    co_await node.MoveTo(place, time);
    node.SetLayer(Layer::Default);
    node.SetOrder(0);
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
    if (vegetable->isPeeled) return;
    const bool isInBasin = vegetable->Touches(basin_) && !vegetable->Touches(board_);
    vegetable->peel.Get<CoverageLayer>()->SetEnabled(!isInBasin);
  }

  Sequence PutPeelerBack() {
    HideSwipeFingerGuideView();
    co_await AtEndOfFrame;  // after a flick, the peeler's last stroke is applied only now
    blade_.Hide();
    peeler_->SetEnabled(!AreAll(&Vegetable::isPeeled));
    co_await PutBack(peeler_, peelerRest_, 0.5s);
  }

  void Praise(Node vegetable) {
    const Rect view = MainCamera()->View();
    const Rect inSight = Rect::Around(view.Centre(), Vec(view.width, view.height) - tickSize);
    marks_.SetPosition(QZCommon::OtherHelper::CheckoutToolPos(vegetable.Position() + tickBeside, inSight));
    marks_->PlayRightAnimation();
  }

  // ---- Chopping

  // The nearest vegetable within reach that can be chopped; peeled ones come before unpeeled ones.
  Ref<Vegetable> WhatIsAtKnife(float reach) const {
    auto rank = [=, this](Ref<Vegetable> one) {
      const float way = Length(one.Position() - knife_.Position());
      return one->isChopped || !one->Touches(board_) || way >= reach ? INFINITY : one->isPeeled ? way : way + reach;
    };
    const auto first = std::ranges::min_element(vegetables_, {}, rank);
    return rank(*first) < INFINITY ? *first : nullptr;
  }

  // A vegetable that is tapped while the knife is in use waits until the knife is free.
  Sequence ChopInTurn(Ref<Vegetable> vegetable) {
    if (vegetable->isPeeled) co_await Until([this] { return knife_->IsEnabled(); });
    if (!vegetable->isChopped && vegetable->Touches(board_)) ChopIfPeeled(vegetable);
  }

  bool ChopIfPeeled(Ref<Vegetable> vegetable) {
    if (vegetable->isPeeled) Run(Chop(vegetable));
    else SayNo(vegetable), ShakeSoftly(peeler_);
    return vegetable->isPeeled;
  }

  Sequence Chop(Ref<Vegetable> vegetable) {
    vegetable->isChopped = true;
    if (hand_->Held() == knife_ || hand_->Held() == vegetable) hand_->ReleaseCurrentObj();
    knife_->SetEnabled(false);
    ShowKnifeHeld(true);
    knife_.StopTweens();
    knife_.SetLayer(Layer::Top);
    const Rect body = vegetable->body->Bounds();
    vegetable->body->SetEnabled(false);  // the player can't pull it away from under the knife

    PlaySound("knife_cut");
    knife_.ScaleTo(knifeRaised, 0.15s);
    co_await knife_.MoveTo({body.x, body.Centre().y - 0.2f}, 0.15s);
    Run(RockKnife());
    co_await knife_.MoveTo({.x = body.x + body.width}, 1.5s, Ease::Linear);
    Run(PutKnifeBack());

    vegetable->body.Hide();
    vegetable->pieces.Show();
    for (Node piece : vegetable->pieces.Children()) piece.SetOrder(topOrder_++);
    vegetable->star->Play();
    PlaySound("kitchen_bling", 1, true);
    Praise(vegetable);
  }

  Sequence RockKnife() {
    for (int beat = 0; beat < beats; beat++) co_await knife_.ScaleTo(beat % 2 ? knifeRaised : 1, 0.1s, Ease::Linear);
  }

  Sequence PutKnifeBack() {
    ShowKnifeHeld(false);
    knife_->SetEnabled(true);
    co_await PutBack(knife_, knifeRest_, 0.5s);
  }

  void ShowKnifeHeld(bool isHeld) {
    knifeHeld_.Show(isHeld);
    knifeLying_.Show(!isHeld);
  }

  // ---- Serving

  Sequence Serve(Node slices) {
    Ref<Vegetable> vegetable = slices.GetInParents<Vegetable>();
    TakeFromHand(slices);
    co_await slices.MoveTo(vegetable->bowl, 0.3s);
    slices.Hide();
    vegetable->served.SetPosition(vegetable->bowl);
    vegetable->served.SetOrder(0);  // behind the vegetables that may still lie over the bowl
    vegetable->served.Show();
    PlaySound("cookie_right");
    vegetable->isServed = true;
  }

  Sequence ThrowAway(Node end) {
    TakeFromHand(end);
    co_await end.MoveTo({.y = -5.5}, 0.25s);
    end.Hide();
    worm_->Play("cheers");
  }

  void TakeFromHand(Node piece) {
    hand_->ReleaseCurrentObj();
    piece.Get<BoxCollider>()->SetEnabled(false);
  }
};
COMPONENT(CutVegetablesController);

}  // namespace
