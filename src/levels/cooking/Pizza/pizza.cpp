// The player tops a pizza, sends it into the oven, brings it back to its board, and aims the cutter for four cuts. The
// smell wakes the dough that sleeps in its bowl, and it gets a slice.
#include "levels/cooking/Pizza/touch_rotate.h"
#include "levels/toolkit/carry/tool_presets.h"
#include "levels/toolkit/guide/marks.h"
#include "levels/toolkit/touch/gestures.h"

namespace {

constexpr int inHand = 50;
constexpr float pizzaRadius = 2.9, cheeseRadius = 2, nearPlace = 1, aTap = 0.3;
constexpr float sheetOut = 5.5;
constexpr Vec onSheet{0, 7.5};
constexpr Rect overSheet{-4.5, 1.22, 9, 9};
constexpr float upToOven = 9.5;  // the view follows the sheet
constexpr float cutLength = 5.5, shortOfCut = 20;

// "Tomato2" is a tomato.
std::string KindOf(Node thing) { return thing.Name().substr(0, thing.Name().size() - 1); }

struct MakePizzaController : BaseController {
  using Dragged = Ref<SingleToolDragScript>;

  Ref<Marks> marks_ = Child("Marks");
  Dragged pizza_ = Child("Pie");
  Node places_ = Child("Places"), oven_ = Child("Oven"), sheet_ = Child("Sheet");
  Ref<SingleToolTouchRotateScript> cutter_ = Child("Cutter");
  Node wheel_ = Child("Wheel"), line_ = Child("Line"), cuts_ = Child("Cuts");
  Node toppings_ = Child("Toppings");
  std::vector<Sequence> waiting_;  // for the hand that lays them
  std::vector<Node> freePlaces_ = places_.Children();
  int laid_ = 0;
  Ref<Puppet> sleeper_ = Child("Sleeper");
  Happening<bool> aligned_;

  Sequence Play() override {
    Ref<SingleToolTapScript> tooEarly = cutter_.Add<SingleToolTapScript>();
    tooEarly->touchDownCallback = {this, [this] { marks_->PlayWrongAnimation(); }};
    tooEarly->EnableTouchInput();

    for (Node piece : toppings_.Children()) waiting_.push_back(Lay(piece.Get<SingleToolDragScript>()));
    co_await Until([this] { return laid_ == toppings_.ChildCount(); });
    marks_->PlayRightAnimation();
    co_await 1s;

    co_await BakePizza();
    marks_->PlayRightAnimation();
    co_await 1s;

    tooEarly.Remove();
    Child("Steam").Get<Particles>()->Stop();
    for (Node cut : cuts_.Children()) co_await Cut(cut);
    PartSlices();
    co_await FinishAfter(GiveSlice());
  }

  // ---- Toppings

  Sequence Lay(Dragged piece) {
    const Vec rest = piece.Position();
    int order = piece.Order();
    piece->touchDownCallback = {this, [this, piece] { Lift(piece), ShowShades(piece, true); }};
    Lasting turn = piece->Turn();
    Node place;
    bool isTapped = false;
    while (!place) {
      if (bool isLetGo = co_await piece->Used(); !isLetGo) continue;
      ShowShades(piece, false);
      isTapped = Length(piece.Position() - rest) < aTap;  // then it flies over by itself
      place = isTapped ? NearestPlace(piece) : piece->FindWhereLetGo(piece, [&] { return PlaceBelow(piece); });
      if (!place) Run(FlyBack(piece, order));
    }
    if (!isTapped && Length(place.Position() - piece.Position()) > nearPlace) place.SetPosition(OnCheese(piece));
    Run(Put(piece, place));
    if (isTapped) Run(BringLikesOf(piece));
  }

  // What was tapped doesn't come alone.
  Sequence BringLikesOf(Node piece) {
    for (Node other : toppings_.Children()) {
      if (KindOf(other) != KindOf(piece) || !waiting_[other.Index()].IsRunning()) continue;
      co_await 0.2s;
      const Dragged next = other.Get<SingleToolDragScript>();
      if (!waiting_[other.Index()].IsRunning() || next->IsHeld()) continue;
      waiting_[other.Index()].Stop();
      Lift(next);
      Run(Put(next, NearestPlace(next)));
    }
  }

  Sequence Put(Node piece, Node place) {
    std::erase(freePlaces_, place);  // at once, so that no second piece sets out for it
    piece.RotateTo(place.Angles(), 0.3s);
    co_await piece.MoveTo(place.Position(), 0.3s);
    PlaySound("click_pizza");
    piece.Hide();
    place.Child("Piece").Show();
    laid_++;
  }

  static void Lift(Node thing) {
    thing.StopMoving();  // it may be on its way back
    thing.SetOrder(inHand);
  }

  Sequence FlyBack(Dragged thing, int order) {
    co_await thing->ToolMoveInAnimation();
    thing.SetOrder(order);
  }

  void ShowShades(Node piece, bool areShown) {
    for (Node place : places_.Children())
      if (KindOf(place) == KindOf(piece)) place.Child("Shade").Show(areShown);
  }

  // Beside all places it may lie where it is, and the nearest one moves there.
  Node PlaceBelow(Node piece) const {
    for (Node place : freePlaces_)
      if (KindOf(place) == KindOf(piece) && Length(place.Position() - piece.Position()) < nearPlace) return place;
    return Length(piece.Position() - pizza_.Position()) < pizzaRadius ? NearestPlace(piece) : Node();
  }

  Vec OnCheese(Node piece) const {
    const Vec way = piece.Position() - pizza_.Position();
    return pizza_.Position() + way * std::min(1.f, cheeseRadius / Length(way));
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
    co_await pizza_->BringTo(board, {.near = 1});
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

  // A cut stands where the wheel sets out, and points its way.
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
    co_await aligned_.Next();
    cutter_->DismissTouchInput();
  }

  // Each takes along what lies on it, and its part of what lies across a cut.
  void PartSlices() {
    for (Node slice : Child("Slices").Children()) {
      Node toppings = slice.CreateCopy(places_);
      toppings.SetPosition(places_.Position());
      for (Node place : toppings.Children()) place.Child("Piece").ShowInside(slice);
    }
    for (Node whole : std::vector<Node>{cutter_, Child("Baked"), cuts_, places_}) whole.Hide();
    Child("Sliced").Show();
    for (Node slice : Child("Slices").Children()) {
      Vec outward = slice.Position() - pizza_.Position();
      slice.MoveTo(slice.Position() + outward * (0.4f / Length(outward)), 0.5s);
    }
  }

  Sequence GiveSlice() {
    co_await 0.9s;
    PlaySound("boing");
    sleeper_->Play("wakes");
    co_await 0.5s;
    const Node slice = Child("Slice3");  // it points to the left
    Child("Gap").Show();
    slice.SetLayer(Layer::Top);
    PlaySound("swish");
    slice.RotateTo({.z = -16}, 0.6s);
    slice.ScaleTo(0.9f, 0.6s);
    co_await slice.MoveTo(AtMouth(0.9), 0.6s);
    PlaySound("eat");
    sleeper_->Play("eats");
    for (float left : {0.8f, 0.7f}) {
      co_await 0.3s;
      slice.ScaleTo(left, 0.2s);
      co_await slice.MoveTo(AtMouth(left), 0.2s);
    }
    co_await 0.2s;
  }

  // With its tip
  Vec AtMouth(float scale) const { return sleeper_.Position() + Vec(1.62f * scale, 0.4f - 0.46f * scale); }
};
COMPONENT(MakePizzaController);

}  // namespace
