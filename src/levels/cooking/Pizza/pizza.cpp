// The player tops a pizza, sends it into the oven, brings it back to its board, and aims the cutter for four cuts.
#include "engine/geometry.h"
#include "levels/cooking/Pizza/touch_rotate.h"
#include "levels/toolkit/carry/tool_presets.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/marks.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/touch/gestures.h"

namespace {

constexpr int inHand = 50;
constexpr float pizzaRadius = 2.9, aTap = 0.3;
constexpr float sheetOut = 5.5;
constexpr Vec onSheet{0, 7.5};
constexpr Rect overSheet{-4.5, 1.22, 9, 9};
constexpr float upToOven = 9.5;  // distance that the view moves up with the baking sheet
constexpr float cutLength = 5.5, shortOfCut = 20;

// The name without its number: "Tomato2" is a "Tomato".
std::string KindOf(Node node) { return node.Name().substr(0, node.Name().size() - 1); }

struct MakePizzaController : BaseController {
  using Dragged = Ref<SingleToolDragScript>;

  Ref<Marks> marks_ = Child("Marks");
  Dragged pizza_ = Child("Pie");
  Node toppings_ = Child("Toppings"), places_ = Child("Places"), oven_ = Child("Oven"), sheet_ = Child("Sheet");
  Ref<SingleToolTouchRotateScript> cutter_ = Child("Cutter");
  Node wheel_ = Child("Wheel"), line_ = Child("Line"), cuts_ = Child("Cuts");
  std::vector<Node> freePlaces_ = places_.Children();
  Event<bool> aligned_;

  Sequence Play() override {
    Ref<SingleToolTapScript> tooEarly = cutter_.Add<SingleToolTapScript>();
    tooEarly->touchDownCallback = {this, [this] { marks_->PlayWrongAnimation(); }};
    tooEarly->EnableTouchInput();

    std::vector<Awaitable> toppings;
    for (Node piece : toppings_.Children()) toppings.push_back(Lay(piece.Get<SingleToolDragScript>()));
    Lasting reminder = Remind([this] { return NextTopping(); });
    co_await AllOf(toppings);
    reminder.Stop();
    marks_->PlayRightAnimation();
    co_await 1s;

    co_await BakePizza();
    tooEarly.Remove();
    marks_->PlayRightAnimation();
    co_await 1s;

    Child("Steam").Get<Particles>()->Stop();
    for (Node cut : cuts_.Children()) co_await Cut(cut);
    PartSlices();
    co_await FinishAfter(1s);
  }

  // ---- Toppings

  Sequence Lay(Dragged piece) {
    const Vec rest = piece.Position();
    int order = piece.Order();
    piece->touchDownCallback = {this, [this, piece] { Lift(piece), ShowShades(); }};
    Lasting current = piece->MakeCurrent();
    Node place;
    while (!place) {
      if (bool isLetGo = co_await piece->MovedOrDropped(); !isLetGo) continue;
      ShowShades();
      const bool isTapped = Length(piece.Position() - rest) < aTap;  // a tapped piece flies to its place by itself
      place = isTapped ? NearestPlace(piece) : piece->FindWhereLetGo(piece, [&] { return PlaceBelow(piece); });
      if (!place) Run(FlyBack(piece, order));
    }
    std::erase(freePlaces_, place);  // at once, so that no other piece flies to the same place
    current.Stop();
    piece.RotateTo(place.Angles(), 0.3s);
    co_await piece.MoveTo(place.Position(), 0.3s);
    PlaySound("click_pizza");
    piece.Hide();
    place.Child("Piece").Show();
  }

  NextMove NextTopping() const {
    for (Node piece : toppings_.Children())
      if (const Node place = NearestPlace(piece); place && piece.IsShown())
        return {piece, place.Position() - piece.Position()};
    return {};
  }

  static void Lift(Node node) {
    node.StopTweens();  // the node may still be flying back
    node.SetOrder(inHand);
  }

  Sequence FlyBack(Dragged node, int order) {
    co_await node->ToolMoveInAnimation();
    node.SetOrder(order);
  }

  // Outlines the places of all kinds of toppings that are held: there may be one in each hand.
  void ShowShades() {
    const std::vector<Dragged> pieces = toppings_.All<SingleToolDragScript>();
    for (Node place : places_.Children())
      place.Child("Shade").Show(std::ranges::any_of(
          pieces, [=](Dragged piece) { return piece->IsHeld() && KindOf(piece) == KindOf(place); }));
  }

  // Returns the free place under the piece. If the piece is on the pizza, but beside all places, returns the nearest
  // free one.
  Node PlaceBelow(Node piece) const {
    for (Node place : freePlaces_)
      if (KindOf(place) == KindOf(piece) && Length(place.Position() - piece.Position()) < 1) return place;
    return Length(piece.Position() - pizza_.Position()) < pizzaRadius ? NearestPlace(piece) : Node();
  }

  Node NearestPlace(Node piece) const {
    Node nearest;
    auto way = [=](Node place) { return Length(place.Position() - piece.Position()); };
    for (Node place : freePlaces_)
      if (KindOf(place) == KindOf(piece) && (!nearest || way(place) < way(nearest))) nearest = place;
    return nearest;
  }

  // ---- Baking

  Sequence BakePizza() {
    Vec board = pizza_.LocalPosition();
    float sheetIn = sheet_.LocalPosition().y;
    co_await sheet_.LocalMoveTo({.y = sheetOut}, 0.5s);
    co_await PutOnSheet();

    pizza_.SetParent(sheet_);
    object.MoveTo({.y = -upToOven}, 0.5s);
    co_await sheet_.LocalMoveTo({.y = sheetIn}, 0.5s);
    co_await Bake();
    object.MoveTo({.y = 0}, 0.5s);
    co_await sheet_.LocalMoveTo({.y = sheetOut}, 0.5s);
    pizza_.SetParent(object);

    Child("Steam").Get<Particles>()->Play();
    co_await pizza_->BringTo(board, {.maxDistance = 2});
    PlaySound("click_pizza");
    sheet_.LocalMoveTo({.y = sheetIn}, 0.5s);
  }

  Sequence PutOnSheet() {
    int order = pizza_.Order();
    auto missed = [this, order] { PlaySound("click_pizza"), Run(FlyBack(pizza_, order)); };
    pizza_->SetTouchDownAndTouchUpCallback({this, [this] { Lift(pizza_); }}, {this, missed});
    co_await pizza_->BringTo(onSheet, {.within = overSheet});
    PlaySound("click_pizza");
    pizza_->SetTouchDownAndTouchUpCallback({}, {});
    pizza_.SetOrder(order);
  }

  Sequence Bake() {
    Lasting crackling = PlaySound("bake_pizza", Looping);
    Child("Fire").Get<Puppet>()->Play("roars");
    Child("Baked").Show();
    Child("Baked").FadeTo(1, 2s, Ease::InOutSine).From(0.f);
    co_await Shake(oven_, 0.1f, 2s);
    crackling.Stop();
    Child("Raw").Hide();
    PlaySound("ready_pizza");
  }

  // ---- Cutting

  // The position of `cut` is where the wheel starts, and its angle is the direction of the cut.
  Sequence Cut(Node cut) {
    co_await cutter_.MoveTo(cut.Position(), 0.5s);
    if (cut.Index() == 0) {
      Child("Idle").FadeTo(0, 0.2s);
      wheel_.Show();
      wheel_.FadeTo(1, 0.2s).From(0.f);
    }
    co_await Aim(std::remainder(cut.Angles().z, 360.f));
    cut.Show();
    PlaySound("knife_slice");
    co_await wheel_.LocalMoveTo({0, cutLength}, 0.8s, Ease::Linear);
    wheel_.LocalMoveTo({0, 0}, 0.5s);
    line_.Hide();
  }

  Sequence Aim(float angle) {
    cutter_->line = line_;
    cutter_->toolTargetRotation = {0, 0, angle};
    cutter_->toolBaseRotation = {0, 0, angle - shortOfCut};
    cutter_->Init({this, [this] { aligned_.Tell(true); }});
    Lasting reminder = Remind([=, this] { return TurnTo(angle); });
    co_await aligned_.Next();
    cutter_->DismissTouchInput();
  }

  NextMove TurnTo(float angle) const {
    const float now = cutter_.Angles().z;
    const Vec grip = TurnedAbout({0, -1.7}, Vec(), {0, 0, 1}, now), from = GrabArea(cutter_).Centre() + grip;
    const Vec to = TurnedAbout(from, cutter_.Position(), {0, 0, 1}, angle - now);
    return {.node = cutter_, .offset = to - from, .grip = grip, .done = now};
  }

  void PartSlices() {
    for (Node whole : std::vector<Node>{cutter_, Child("Baked"), cuts_, places_}) whole.Hide();
    Child("Sliced").Show();
    for (Node slice : Child("Slices").Children()) {
      Vec outward = slice.Position() - pizza_.Position();
      slice.MoveTo(slice.Position() + outward * (0.4f / Length(outward)), 0.5s);
    }
  }
};
COMPONENT(MakePizzaController);

}  // namespace
