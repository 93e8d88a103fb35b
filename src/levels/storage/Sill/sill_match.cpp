// Behind a blind, flower pots stand on each other's saucers. The player drops one pot on another to swap them. A pot
// that reaches its own saucer stays there.
#include "levels/storage/put_away_board.h"
#include "levels/toolkit/guide/guides.h"

namespace {

constexpr float snapDistance = 0.3;

struct SillMatch : PutAwayBoard {
  Node curtain_ = Child("Curtain"), hintPlace_ = Child("HintPlace");
  Lasting hint_;
  Vec prePos_;  // where the held pot stood

  SillMatch() {
    praisesAtDrop_ = false;
    picker_->lift = Picker::Lift::None;
    picker_->takesInPassing = picker_->avoidsButtons = false;
  }

  Sequence Play() override {
    LayOut();
    hint_ = ShowTapGuide(object, hintPlace_.Position());
    co_await AllInPlace();
    co_await FinishAfter(0s);
  }

  void Touch(Node other, const Finger& finger) override {
    PutAwayBoard::Touch(other, finger);
    if (other != curtain_ && other.Parent() != curtain_) return;
    hint_.Stop();
    PlaySound("curtain_drawn");
    for (Ref<Collider> part : curtain_.All<Collider>()) part->SetEnabled(false);
    curtain_.ScaleTo({.y = 0}, 0.7s, Ease::Linear);
  }

  void PickUp(Ref<Item> pot) override {
    prePos_ = pot.LocalPosition();
    PutAwayBoard::PickUp(pot);
  }

  // Turns off the hint that shakes misplaced items: pots in their place have bloomed, so the others are easy to tell.
  bool IsOnAPlace(Ref<Item>) const override { return false; }

  // Returns the nearest pot that this one touches. Pots in their place have no active collider.
  Ref<Item> PlaceFor(Ref<Item> pot) override {
    if (IsOnObstacle(pot)) return nullptr;
    auto way = [&](Node other) { return Length(other.Position() - pot.Position()); };
    Ref<Item> partner;
    for (Node other : CollidersTouching(pot.Get<Collider>()))
      if (other.Get<Item>() && (!partner || way(other) < way(partner))) partner = other.Get<Item>();
    return partner;
  }

  static bool IsOnObstacle(Node pot) {
    return !CollidersTouching(pot.Get<Collider>(), {.objectLayer = "RaycastObj", .triggers = false}).empty();
  }

  void Missed(Ref<Item> pot) override {
    if (IsOnObstacle(pot)) PlaySound("roll_paper");
    Run(MoveBack(pot));
  }

  Sequence MoveToTarget(Ref<Item> pot, Ref<Item> partner) override {
    pot.SetLocalPosition(partner.LocalPosition());
    Settle(pot);
    partner.SetLayer(Layer::Top);
    co_await MoveBack(partner);
  }

  Sequence MoveBack(Ref<Item> pot) {
    co_await HandsOff(pot.LocalMoveTo(prePos_, 0.3s));
    Settle(pot);
  }

  void Settle(Ref<Item> pot) {
    pot.SetLayer(Layer::Default);
    if (Length(pot.LocalPosition() - pot->finalPos) > snapDistance) return;
    pot.SetLocalPosition(pot->finalPos);
    pot.Get<Collider>()->SetEnabled(false);
    pot.SetLayer(Layer::Bottom);
    pot.Child("Bloom").Show();
    pot.Child("Bloom").ScaleTo(1, 0.4s, Ease::OutBack).From(0.f);
    pot->isFinish = true;
    Praise(true);
  }
};
COMPONENT(SillMatch);

}  // namespace
