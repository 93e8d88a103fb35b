#include "puzzles/small/falling/vase_drag.h"

#include "engine/body.h"

namespace {

constexpr float lowest = -7, highest = 11;  // range of y in which an object can be dragged
constexpr float highestClimb = 7;
constexpr float rim = 0.6;  // a finger this far beside an object still picks it up

}  // namespace

VaseFlowerDragScript::VaseFlowerDragScript() {
  takes = {"Vase"};
  refuses = {"01"};
  lift = Lift::AboveFinger;
  liftTime = 0.15s;
  order = 2;
  onTake = {this, &VaseFlowerDragScript::Hold};
  onDrop = {this, &VaseFlowerDragScript::LetFall};
}

void VaseFlowerDragScript::Init(float minX, float maxX) {
  area = Rect{minX, lowest, maxX - minX, highest - lowest};
  EnableTouchInput();
}

Node VaseFlowerDragScript::Find(const Finger& finger) const {
  std::vector<Ref<Collider>> hits = CollidersAt(finger.position, {.objectLayer = objectLayer_});
  std::erase_if(hits, [this](Node hit) { return !Accepts(hit); });
  if (!hits.empty()) return FirstVisible(hits, finger.position);
  const Vec point = finger.WorldPoint();
  Node nearest;
  for (Node node : CollidersNear(point, rim, {.objectLayer = objectLayer_}))
    if (Accepts(node) && (!nearest || Length(node.Position() - point) < Length(nearest.Position() - point)))
      nearest = node;
  return nearest;
}

void VaseFlowerDragScript::Hold(Node node) {
  node.Get<Collider>()->SetEnabled(false);
  Ref<Body> body = node.Get<Body>();
  body->SetGravityScale(0);
  body->SetVelocity(Vec());
  body->SetSpin(0);
  body->Freeze({.turn = true});
  if (liftTime > 0s) node.RotateTo({.z = 0}, liftTime);
  else node.SetAngles({.z = 0});
  onHold_(node);
}

void VaseFlowerDragScript::LetFall(Node node) {
  node.SetOrder(1);
  node.Get<Collider>()->SetEnabled(true);
  Ref<Body> body = node.Get<Body>();
  body->SetGravityScale(1);
  body->Freeze({});
  body->Wake();
  onFall_(node);
}

VaseArrangeFlowerDragScript::VaseArrangeFlowerDragScript() {
  objectLayer_ = "Mirror";
  takes = {"Flower"};
  refuses = {};
  liftTime = 0s;
  takesInPassing = true;
}

void VaseCollisionScript::StartCollisionAction(float upPos) {
  upPos_ = upPos;
  isStartCollision_ = true;
  // Sets the trigger here already, because the physics moves bodies before the next EveryFrame.
  object.Get<Collider>()->SetTrigger(true);
}

void VaseCollisionScript::EveryFrame(Seconds step) {
  if (!isStartCollision_) return;
  const Vec way = WayOut();
  isStartCollision_ = way != Vec();
  object.Get<Collider>()->SetTrigger(isStartCollision_);
  if (!isStartCollision_) return;
  if (way.y > 0) object.Get<Body>()->SetVelocity(Vec());
  else object.Get<Body>()->SetVelocity({.x = 0});  // goes on falling along the wall
  object.Get<Body>()->SetSpin(0);
  object.SetPosition(object.Position() + way * (upPos_ * step.count()));
}

// The direction in which the shard leaves what it overlaps: up, or sideways out of a wall. Zero if it overlaps nothing.
Vec VaseCollisionScript::WayOut() const {
  Vec way;
  Ref<Collider> outline = object.Get<Collider>();
  if (!outline->IsEnabled()) return way;
  for (Node other : CollidersTouching(outline, {.objectLayer = object.ObjectLayer(), .triggers = false})) {
    if (other.NameContains("LeftBox")) way.x = 1;
    else if (other.NameContains("RightBox")) way.x = -1;
    else if (object.Position().y < highestClimb) way.y = 1;
  }
  return way;
}

void VaseCollisionScript::WhenMet(Ref<Collider>) {
  if (!isStartCollision_ && std::exchange(canPlayOnce_, false)) PlaySound("flower_click");
}
