// A ball breaks the mirror. The player picks up the shards from the floor and puts each back in its place.
#include "engine/body.h"
#include "engine/random.h"
#include "levels/toolkit/carry/picker_preset.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/props/contacts.h"

namespace {

constexpr float near = 1.1;  // a shard dropped this close to its target position snaps into it
constexpr Rect withinReach{-4, -6.7, 7.8, 15.7};
constexpr int inFrame = 2, fallen = 3;  // draw orders of the shards

struct BreakMirrorDragScript : PickerPreset {
  BreakMirrorDragScript() { area = withinReach; }
};
COMPONENT(BreakMirrorDragScript);

struct BreakMirrorController : BaseController {
  Ref<MirrorBallCollision> ball_ = Child("Ball");
  Node target_ = Child("Target"), bounds_ = Child("Bounds"), glass_ = Child("Glass"), shine_ = Child("Shine");
  Node shards_ = Child("Shards");
  Ref<BreakMirrorDragScript> hand_ = object.Add<BreakMirrorDragScript>();
  std::vector<Vec> places_;
  int topOrder_ = fallen + 1, mended_ = 0;

  Sequence Play() override {
    co_await ThrowBall();
    co_await BreakMirror();
    co_await Mend();
    co_await FinishAfter(Shine());
  }

  Sequence ThrowBall() {
    PlaySound("ball");
    ball_.Show();
    Ref<CircleCollider> skin = ball_.Add<CircleCollider>();
    Ref<Body> body = ball_.Add<Body>();
    body->SetGravityScale(0.1);
    body->SetMass(0);
    body->AddForce({-2121.3203, 2121.3203});
    body->SetSpin(200);

    PendingAnswer<bool> hit;
    ball_->collisionCallback = {this, [&] { hit.Give(true); }};
    co_await hit.Ask();
    ball_->collisionCallback = {};
    skin->SetEnabled(false);
    target_.Hide();
    After(2s, [this] { ball_.Hide(); });
  }

  Sequence BreakMirror() {
    PlaySound("glassbreak");
    glass_.Hide();
    bounds_.Show();
    shards_.Show();
    shards_.SetOrder(fallen);
    for (Node shard : shards_.Children()) {
      places_.push_back(shard.Position());
      shard.Add<PolygonCollider>();
      Ref<Body> body = shard.Add<Body>();
      body->SetVelocity({.x = shard.Position().x / 2});  // spreads the shards, so that they don't land in one heap
      body->SetSpin(Random::Float(-60, 60));
    }
    co_await 0.05s;
    IgnoreCollisions("Mirror", "Mirror");
    shards_.SetObjectLayer("Mirror");
    co_await 0.8s;
  }

  Sequence Mend() {
    hand_->SetTouchDownAndTouchUpCallback({this, &BreakMirrorController::PickUp},
                                          {this, &BreakMirrorController::CheckCurrentMirrorPos});
    hand_->Init();
    Lasting reminder = Remind([this] { return NextShard(); });
    co_await Until([this] { return mended_ == shards_.ChildCount(); });
    hand_->Unload();
  }

  // Returns the loose shard that is drawn in front of all others, as none of them covers it.
  NextMove NextShard() const {
    Node front;
    for (Node shard : shards_.Children())
      if (shard.Get<PolygonCollider>()->IsEnabled() && (!front || shard.Order() >= front.Order())) front = shard;
    return front ? NextMove{front, places_[front.Index()] - front.Position()} : NextMove();
  }

  void PickUp(Node shard) {
    shard.Get<PolygonCollider>()->SetEnabled(false);
    shard.Get<Body>()->SetType(BodyType::Static);
    shard.LocalRotateTo({.z = 0}, 0.15s);
    shard.SetOrder(topOrder_++);
  }

  Sequence CheckCurrentMirrorPos(Node shard) {
    const Vec place = places_[shard.Index()];
    auto isThere = [&] { return Length(shard.Position() - place) < near; };
    if (!hand_->FindWhereLetGo(shard, isThere)) co_return LetFall(shard);
    co_await shard.MoveTo(place, 0.3s);
    PlaySound("glass_1");
    shard.SetOrder(inFrame);
    mended_++;
  }

  void LetFall(Node shard) {
    shard.StopTweens();
    shard.Get<MirrorItem>()->CanPlaySound();
    shard.Get<PolygonCollider>()->SetEnabled(true);
    shard.Get<Body>()->SetType(BodyType::Dynamic);
  }

  Sequence Shine() {
    shards_.FadeTo(0, 0.5s);  // the cracks fade while the light moves over the mirror
    glass_.Show();
    shine_.Show();
    shine_.LocalMoveTo({3.75, -5.14}, 0.5s).From({-4.14, 4.76});
    co_await PlaySound("catch_complete");
  }
};
COMPONENT(BreakMirrorController);

}  // namespace
