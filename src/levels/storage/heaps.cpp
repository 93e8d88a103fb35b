// Put-away levels whose items first fall down into a heap.
#include <deque>

#include "engine/messages.h"
#include "engine/random.h"
#include "levels/storage/check_collision_ground.h"
#include "levels/storage/put_away_board.h"

namespace {

// All items are shaken out of their places. They can be picked up once they have landed.
class Heap : public PutAwayBoard {
 protected:
  Sequence FallDown(SoundName noise) {
    ScanItems();
    PlaySound(noise);
    Shake(MainCamera(), 0.1, 1s, {.fades = false});
    int onGround = 0, all = int(items_.size());
    Lasting landing = Listen("Item_Success", {this, [&onGround] { onGround++; }});
    for (Ref<Item> item : items_) Run(Fall(item));
    Seconds patience = GameTime() + 5s;  // when to stop waiting, as an item may have got stuck
    co_await Until([&] { return onGround == all || GameTime() > patience; });
  }

  virtual void BeginsToFall(Ref<Item>) {}

 private:
  Sequence Fall(Ref<Item> item) {
    item.Get<Collider>().Remove();
    item.Add<CheckCollisionGround>();
    co_await Seconds(Random::Float(0, 1));
    BeginsToFall(item);
    item.Add<PolygonCollider>();
    item.SetObjectLayer("Mirror");
    Ref<Body> body = item.Add<Body>();
    body->SetMass(0);
    const float push = 60 * body->Mass();
    body->AddForce({Random::Int(0, 2) ? push : -push, 0});
  }
};

// A held bone passes through the others. Dropped in a wrong place, it falls again.
struct Fossil : Heap {
  static constexpr float highestHop = 3;  // largest upward speed of a bone, in units per second

  Sequence Play() override {
    picker_->bodySpeed = 40;  // a faster bone would pass through the ground
    picker_->ignoresOwnLayer = true;
    co_await FallDown("frame_shaking");
    picker_->EnableTouchInput();
    co_await AllInPlace();
    co_await FinishAfter(0s);
  }

  // Bones that have come to rest become static, so that they stay when a bone below them is taken out. The upward speed
  // is limited, because a bone that is dropped within the heap would otherwise jump off the screen.
  void EveryPhysicsStep(Seconds) override {
    for (Ref<Body> bone : objects_.All<Body>()) {
      if (bone == picker_->Held()) continue;
      if (bone->IsAtRest()) bone->SetType(BodyType::Static);
      else if (bone->Velocity().y > highestHop) bone->SetVelocity({.y = highestHop});
    }
  }

  void PickUp(Ref<Item> item) override {
    Heap::PickUp(item);
    Ref<Body> bone = item.Get<Body>();
    bone->SetType(BodyType::Dynamic);
    bone->SetGravityScale(0);
    bone->Freeze({.turn = true});
  }

  void Missed(Ref<Item> item) override {
    Heap::Missed(item);
    item.Get<Body>()->SetVelocity({0, 0});
    item.Get<Body>()->SetGravityScale(1);
    item.Get<Body>()->Freeze({});
  }

  Sequence MoveToTarget(Ref<Item> item, Ref<Item> place) override {
    item.Get<Body>()->SetEnabled(false);
    return Heap::MoveToTarget(item, place);
  }
};
COMPONENT(Fossil);

// Takes an object out of the heap: it no longer falls, and pushes nothing.
void TakeOut(Node node) {
  if (Ref<Body> body = node.Get<Body>()) body.Remove();
  node.Get<Collider>()->SetTrigger(true);
}

// The pieces of crystals are dark until they are back in their places.
struct CrystalJigsaw : Heap {
  Sequence Play() override {
    rightSound_ = "match_crystal";
    co_await FallDown("break_crystal");
    picker_->EnableTouchInput();
    co_await AllInPlace();
    co_await FinishAfter(0s);
  }

  void BeginsToFall(Ref<Item> item) override { Wear(item, "_Shadow"); }

  void PickUp(Ref<Item> item) override {
    TakeOut(item);
    Heap::PickUp(item);
  }

  Sequence MoveToTarget(Ref<Item> item, Ref<Item> place) override {
    co_await Heap::MoveToTarget(item, place);
    Wear(item, "");
  }

  void Wear(Node piece, const std::string& look) {
    piece.SetSprite("Main/Sprite/Storage/CrystalJigsaw/" + piece.Name() + look + ".png");
  }
};
COMPONENT(CrystalJigsaw);

// Fruit falls onto a pile. A fruit that was picked up no longer falls.
struct FruitStacking : PutAwayBoard {
  static constexpr Seconds tumbling = 2s;
  // The player's reaction time, in physics steps: a press picks up the fruit that was under the finger this long ago.
  static constexpr size_t glance = 15;
  std::deque<std::vector<Vec>> seen_;
  bool hasSettled_ = false;

  Sequence Play() override {
    rightSound_ = "cookie_right";
    LayOut();
    for (Ref<Item> item : items_) item.Add<Body>();
    picker_->choose = [this, usual = picker_->choose](Node hit, const Finger& finger) {
      const bool isInTheAir = hit.Get<Item>() && !hit.Get<Body>();
      if (const Node meant = isInTheAir ? hit : SeenUnder(finger)) return usual(meant, finger);
      return hit.Get<Item>() ? usual(hit, finger) : Node();
    };
    Awaitable settling = After(tumbling, [this] { Settle(); });
    co_await AllInPlace();
    co_await FinishAfter(0s);
  }

  // From now on the pile only sinks straight down, and no fruit rolls away.
  void Settle() {
    if (std::exchange(hasSettled_, true)) return;
    for (Ref<Body> fruit : objects_.All<Body>()) {
      fruit->Freeze({.x = true, .turn = true});
      fruit->SetGravityScale(2);
    }
  }

  void EveryPhysicsStep(Seconds) override {
    std::vector<Vec>& now = seen_.emplace_back();
    for (Ref<Item> item : items_) now.push_back(item.Position());
    if (seen_.size() > glance) seen_.pop_front();
  }

  Node SeenUnder(const Finger& finger) const {
    constexpr float stirred = 0.1;
    for (size_t i = 0; i < items_.size() && !seen_.empty(); i++) {
      const Vec way = items_[i].Position() - seen_.front()[i];
      if (!items_[i].Get<Body>() || Length(way) < stirred) continue;
      if (items_[i].Get<Collider>()->Contains(finger.WorldPoint() + way)) return items_[i];
    }
    return {};
  }

  void PickUp(Ref<Item> item) override {
    Settle();
    TakeOut(item);
    PutAwayBoard::PickUp(item);
  }
};
COMPONENT(FruitStacking);

}  // namespace
