// Five fingers have five professions. The player gives each finger its hat and tools, which fall back onto the stage
// when they are dropped elsewhere.
#include "engine/body.h"
#include "levels/storage/put_away_board.h"

namespace {

constexpr float reach = 1.5;  // how near a piece has to be to its place, in half widths of the piece

struct FingerItem : Component {
  void WhenMet(Ref<Collider> other) override {
    if (other.Tag() == "Ground") PlaySound("hap_fall");
  }
};

struct FingerCareer : PutAwayBoard {
  FingerCareer() {
    rightSound_ = "place_5";
    glide_ = 0.2s;
    praisesAtDrop_ = false;
    RaiseFromTheSpot();
    picker_->bodySpeed = 40;  // a faster piece would pass through the floor
    picker_->ignoresOwnLayer = true;
  }

  Sequence Play() override {
    LayOut();
    for (Ref<Item> piece : items_) {
      piece.SetObjectLayer("Mirror");    // held pieces pass through all nodes of this layer, but not through the floor
      piece.Add<Body>()->SetDrag(0, 6);  // keeps the heap from rolling apart when a piece is taken out
      piece.Add<FingerItem>();
    }
    co_await AllInPlace();
    co_await FinishAfter(0s);
  }

  void PickUp(Ref<Item> piece) override {
    Ref<Body> body = piece.Get<Body>();
    body->SetGravityScale(0);
    body->Freeze({.turn = true});
    piece.SetLayer(Layer::Top);
    BringToFront(piece);
    piece.RotateTo({0, 0, 0}, 0.2s);
    PlaySound("roll_paper");
  }

  Ref<Item> PlaceFor(Ref<Item> piece) override {
    return Length(piece.Position() - piece->finalPos) <= reach * piece.Bounds().width / 2 ? piece : nullptr;
  }

  void Missed(Ref<Item> piece) override {
    Ref<Body> body = piece.Get<Body>();
    body->SetGravityScale(1);
    body->Freeze({});
  }

  Sequence MoveToTarget(Ref<Item> piece, Ref<Item> place) override {
    piece.Get<Body>()->SetEnabled(false);
    piece.RotateTo({0, 0, 0}, glide_);
    co_await PutAwayBoard::MoveToTarget(piece, place);
    Praise();
  }
};
COMPONENT(FingerCareer);

}  // namespace
