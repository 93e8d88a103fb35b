// Water is trapped in a round maze. The player swipes to turn it, until enough has run out to the starfish below.
#include "engine/body.h"
#include "game/level.h"
#include "levels/toolkit/touch/strokes.h"

namespace {

// The goal. Each drop that arrives is copied several times, to look like a splash. The copies don't count.
struct CircleMazeCollider : Component {
  static constexpr int copies = 10;

  Callback<> waterDropCallback;
  std::vector<Node> waterDropList;

  void SetWaterDropTriggerCallback(Callback<> callback) { waterDropCallback = std::move(callback); }

  void WhenMet(Ref<Collider> met) override {
    Node drop = met;
    if (!drop.NameContains("WaterDrop") || std::ranges::count(waterDropList, drop) > 0) return;
    waterDropList.push_back(drop);
    for (int i = 0; i < copies; i++) drop.Parent().CreateCopy(drop).SetName("water_temp");
    waterDropCallback();
  }
};
COMPONENT(CircleMazeCollider);

struct CircleMazeController : BaseController {
  static constexpr int dropsNeeded = 10;

  Ref<Body> mazePanel_ = Child("MazePanel");
  Ref<Camera> effectCamera_ = Child("EffectCamera");
  Ref<CircleMazeCollider> goal_ = Child("Goal");
  Ref<Puppet> starfish_ = Child("海星");
  Node pool_ = Child("Pool");
  float sensitivity_ = FromScene("sensitivity", 2);
  float angle_ = mazePanel_.Angles().z, targetAngle_ = angle_;
  int waterDropCount_ = 0;
  float swiped_ = 0;  // how far the finger has moved around the maze in this frame: in pixels, counter-clockwise

  Sequence Play() override {
    MainCamera()->LeaveOut("Water");  // only the other camera draws the water, and makes the drops merge
    effectCamera_->SetSize(MainCamera()->Size());
    goal_->SetWaterDropTriggerCallback({this, [this] { waterDropCount_++; }});
    EnableTouchInput();
    co_await Until([this] { return waterDropCount_ >= dropsNeeded; });
    DismissTouchInput();
    co_await FinishAfter(DelayFinish());
  }

  void HandleFingerUpdate(const Finger& finger) override {
    if (finger.isSwiping) swiped_ = WayAround(finger);
  }

  // After the finger is lifted, the maze turns on by only a part of the remaining angle.
  void HandleFingerUp(const Finger& finger) override {
    constexpr float roll = 0.3;
    if (finger.isLifted && FollowMovingFinger(finger)) return;  // another finger takes over
    targetAngle_ = angle_ + roll * (targetAngle_ - angle_);
  }

  // How far the finger has moved around the middle of the maze: in pixels, counter-clockwise. Close to the middle, a
  // swipe to the right counts as counter-clockwise.
  float WayAround(const Finger& finger) const {
    constexpr float hub = 1;
    const Vec arm = finger.WorldPoint() - mazePanel_.Position();
    const Vec way = AsOnPhone(finger.delta);
    if (Length(arm) < hub) return way.x >= 0 ? Length(way) : -Length(way);
    return Dot(way, Vec(-arm.y, arm.x) / Length(arm));
  }

  void EveryFrame(Seconds time) override {
    targetAngle_ += time.count() * sensitivity_ * std::exchange(swiped_, 0) * 5;
  }

  void EveryPhysicsStep(Seconds step) override {
    const float before = std::exchange(angle_, angle_ + (targetAngle_ - angle_) * std::min(step.count() * 5, 1.f));
    // Skipped while the maze rests, so that the water can come to rest, too
    if (angle_ != before) mazePanel_->DragToAngle(angle_);
  }

  Sequence DelayFinish() {
    PlaySound("water_refill");
    co_await 1s;
    starfish_->Play("tiao");
    PlaySound("magic");
    Run(LieFlat());
    co_await 2s;
  }

  // Fades the drops into a flat pool, because the surface of single drops is never quite level. Later drops disappear
  // in the pool.
  Sequence LieFlat() {
    constexpr Seconds merging = 0.7s;
    const Rect tank = pool_.Bounds();
    const std::vector<Node> drops = DropsIn(tank);
    float height = 0;
    for (Node drop : drops) height += 2 * (drop.Position().y - tank.y) / float(drops.size());
    pool_.SetScale({1, height / tank.height, 1});
    pool_.Show();
    pool_.FadeTo(1, merging).From(0);
    for (Node drop : drops) drop.FadeTo(0, merging);
    co_await merging;
    for (;; co_await NextFrame)
      for (Node drop : DropsIn(pool_.Bounds())) drop.Hide();
  }

  std::vector<Node> DropsIn(Rect water) const {
    std::vector<Node> found;
    for (Node drop : Child("Drops").All<Body>())
      if (drop.IsShown() && water.Contains(drop.Position())) found.push_back(drop);
    return found;
  }
};
COMPONENT(CircleMazeController);

}  // namespace
