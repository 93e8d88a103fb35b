// The player lifts a hammer and drops it on a nail, until the nail is all the way in. The higher the drop, the harder
// the blow. A woodworm who lives in the beam reacts to the noise.
#include "engine/body.h"
#include "levels/toolkit/carry/picker.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/reminder.h"
#include "services/vibration.h"

namespace {

constexpr float fallingGravity = 4;
// How far a blow drives the nail: for each unit of the hammer's fall, and the minimum
constexpr float blowPerUnit = 0.06, leastBlow = 0.3;
constexpr float leastSwing = 0.8;
constexpr float near = 1.6;  // the hammer snaps to the nail from this far to either side
constexpr float sparksX = 0.2;
constexpr Vec aboveNail{0.2, 5};

struct Nail : Component {
  Ref<BoxCollider> collider = object.Add<BoxCollider>();
  bool isWin = false;

  Vec Head() const { return {collider->Bounds().Centre().x, collider->Bounds().y + collider->Bounds().height}; }

  // Drives the nail down by `way`, but not deeper than the ground. When its tip touches the ground, the nail is all the
  // way in.
  void MoveDown(float way) {
    if (isWin) return;
    const Rect box = collider->Bounds();
    const Vec checkPos(box.Centre().x, box.y);
    const std::vector<Hit> ground = HitsOnWay(checkPos, {0, -way}, 0, {.objectLayer = "Ground"});
    isWin = !ground.empty();
    object.Get<Body>()->DragTo(object.Position() - Vec(0, isWin ? ground[0].distance : way));
  }
};
COMPONENT(Nail);

// The hammer. In each fall, it reports the first object that it hits.
class DriveNail : public Component {
 public:
  Callback<Node, float> onBlow;  // called with the object that was hit, and the distance that the blow drives a nail

  void PickUp() {
    isFalling_ = false;
    body_->SetGravityScale(0);
    body_->SetVelocity(Vec());
  }

  void LetGo() {
    isFalling_ = true;
    body_->SetGravityScale(fallingGravity);
    body_->SetVelocity(Vec());
    dropY_ = object.Position().y;
  }

  // Waits until the fall is over. A hammer that is dropped where it lay hits nothing, so this checks the speed, too.
  Sequence Land() {
    co_await 0.05s;
    co_await Until([this] { return !isFalling_ || body_->Velocity().y > -0.1f; });
  }

 private:
  void WhenMet(Ref<Collider> other) override {
    if (!isFalling_ || body_->ImpactsWith(other).empty()) return;  // only the handle, a trigger, touches something
    isFalling_ = false;
    onBlow(other, std::max((dropY_ - object.Position().y) * blowPerUnit, leastBlow));
  }

  Ref<Body> body_ = object.Add<Body>();
  float dropY_ = 0;
  bool isFalling_ = true;
};
COMPONENT(DriveNail);

struct NailHammerController : BaseController {
  Ref<DriveNail> hammer_ = Child("Hammer");
  Ref<Nail> nail_ = Child("Nail");
  Ref<Picker> picker_ = object.Add<Picker>();
  Ref<Puppet> room_ = Child("Workshop"), face_ = Child("NailFace");
  Node look_ = Child("Look"), sparks_ = Child("NailEffect");
  float shakeStrength_ = FromScene("shakeStrength", 0.1);
  Event<bool> sparksOver_;  // tells whether the nail was all the way in when its sparks were over
  Lasting guide_;

  Sequence Play() override {
    hammer_->onBlow = {this, &NailHammerController::Blow};
    picker_->choose = [this](Node, const Finger&) -> Node { return hammer_; };
    picker_->onTake = {this, &NailHammerController::Lift};
    picker_->onMove = {this, &NailHammerController::Aim};
    picker_->onDrop = {this, [this](Node) { Run(Strike()); }};
    picker_->EnableTouchInput();
    guide_ = ShowDragGuide(object, hammer_.Position() + Vec(0, 1), aboveNail);
    Lasting reminder = Remind([this] {
      return NextMove{.node = hammer_, .offset = aboveNail - hammer_.Position(), .done = nail_.Position().y};
    });

    while (!co_await sparksOver_.Next()) continue;
    reminder.Stop();
    co_await FinishAfter(0s);
  }

  void Lift(Node) {
    guide_.Stop();
    hammer_->PickUp();
    look_.StopTweens();
    look_.LocalRotateTo({.z = 0}, 0.15s);
  }

  // Above the nail, the hammer snaps to the nail's x.
  void Aim(Node) {
    const Vec aim = picker_->Aim(), head = nail_->Head();
    if (std::abs(aim.x - head.x) < near && hammer_.Position().y > head.y - 0.1f)
      hammer_.Get<Body>()->DragTo({head.x, aim.y}, picker_->bodySpeed);
  }

  // Drops the hammer. After a tap, it first rises for a small swing. The player can't pick it up again before it has
  // landed: a hasty hand would catch it each time before it hits the nail.
  Sequence Strike() {
    picker_->DismissTouchInput();
    const Vec place = hammer_.Position(), head = nail_->Head();
    if (picker_->WasTapped() || std::abs(place.x - head.x) < near)
      co_await hammer_.MoveTo({head.x, std::max(place.y, head.y + leastSwing)}, 0.12s);
    hammer_->LetGo();
    co_await hammer_->Land();
    picker_->EnableTouchInput();
  }

  void Blow(Node on, float strength) {
    Shake(MainCamera(), strength * shakeStrength_, 0.1s).EndWith(object);
    if (on.Tag() != "HitObj") return Miss();
    PlaySound("tick_nail", 1, true);
    Run(Spark());
    nail_->MoveDown(strength);
    Vibration::VibratePeek();
    face_->Play("winces");
    room_->Play("rattles");
  }

  void Miss() {
    PlaySound("tick_desk", 1, true);
    look_.LocalRotateTo({.z = 17}, 0.4s, Ease::OutBounce);  // the handle sinks onto the beam
    face_->Play("giggles");
  }

  Sequence Spark() {
    Ref<Particles> sparks = object.CreateCopy(sparks_).Get<Particles>();
    sparks.SetPosition({sparksX, hammer_.Position().y});
    co_await sparks->Play();
    sparks.Destroy();
    sparksOver_.Tell(nail_->isWin);
  }
};
COMPONENT(NailHammerController);

}  // namespace
