#include "levels/toolkit/carry/picker.h"

#include "engine/body.h"
#include "foundation/other_helper.h"
#include "levels/toolkit/carry/sway.h"
#include "levels/toolkit/guide/mistake_hint.h"
#include "levels/toolkit/touch/reach.h"
#include "levels/toolkit/touch/strokes.h"

namespace {

constexpr const char* inHand = "In the hand";

bool IsAmong(const Picker::Words& words, Node node) {
  return std::ranges::any_of(words, [=](const std::string& word) { return node.NameContains(word); });
}

bool IsOnItsWay(Node group) {
  for (; group; group = group.Parent())
    if (!Tween::Changing(group).empty()) return true;
  return false;
}

// Attached to an object that is picked up while its group slides in or out. The object then no longer slides along with
// the group, but can still be moved by itself.
struct OutOfItsGroup : Component {
  Vec place_, inGroup_;

  void EveryFrame(Seconds) override {
    if (!IsOnItsWay(object.Parent())) return object.Get<OutOfItsGroup>().Remove();
    place_ = object.Position(), inGroup_ = object.LocalPosition();
  }
  void AfterMoves(Seconds) override {
    if (object.LocalPosition() == inGroup_) object.SetPosition(place_);
  }
};
COMPONENT(OutOfItsGroup);

}  // namespace

// ---- Picking up

void Picker::HandleGrab(const Finger& finger) {
  held_ = {};
  isLooking_ = takesInPassing;
  KeepBodiesInReach();
  for (Ref<WayBack> back : object.All<WayBack>()) back->EndIfMeant(finger.WorldPoint(back.Position().z));
  PickUp(finger);
  FingerFollower::HandleGrab(finger);
  if (held_ || isLooking_) return;
  Drop();  // this touch has picked up nothing, so another finger may pick something up
  FingerFollower::HandleRelease(finger);
}

// Keeps bodies on the screen if they can be picked up: the dragged body may knock others away.
void Picker::KeepBodiesInReach() const {
  Vec low = MainCamera()->ToWorld({0, Global::BannerHeight()});
  Vec high = MainCamera()->ToWorld({Screen().width, Screen().height});
  for (Ref<Body> body : object.All<Body>())
    if (!IsAmong(ignores, body) && Accepts(body)) body->KeepWithin(Rect{low.x, low.y, high.x - low.x, high.y - low.y});
}

bool Picker::Accepts(Node node) const { return !IsAmong(refuses, node) && (takes.empty() || IsAmong(takes, node)); }

// If nothing else is under the finger, an object right beside it counts as hit.
Finger Picker::OnTarget(Finger finger) const {
  finger.position = PointMeant(finger, [&, own = finger.position](Vec point) {
    for (Node hit : CollidersAt(point))
      if (!IsAmong(ignores, hit)) return point == own || Accepts(hit);
    return false;
  });
  return finger;
}

Node Picker::Find(const Finger& finger) const {
  const Finger aimed = OnTarget(finger);
  std::vector<Ref<Collider>> near;
  for (Ref<Collider> hit : CollidersAt(aimed.position)) {
    if (IsAmong(ignores, hit)) continue;
    if (!Accepts(hit)) break;
    near.push_back(hit);
  }
  const Node found = FirstVisible(near, aimed.position);
  return found && choose ? choose(found, aimed) : found;
}

void Picker::PickUp(const Finger& finger) {
  Node node = held_ = Find(finger);
  if (!node) return;
  UseFinger();
  if (stopsMoves) node.StopTweens();
  if (order != 0) node.SetOrder(order);
  if (IsOnItsWay(node.Parent())) node.Add<OutOfItsGroup>();

  SetGrabPoint(node, finger);
  place_ = aim_ = node.Position();
  const Vec lifted = Lifted(PointOf(finger));
  grip_ = PointOf(finger) - lifted;
  lifting_.Stop();
  liftLeft_ = liftTime > 0s ? place_ - lifted : Vec();
  if (liftTime > 0s) lifting_ = Change(this, liftLeft_, Vec(), liftTime, [this](Vec lag) { liftLeft_ = lag; });
  else if (lifted != place_) Follow(finger);
  onTake(node);
  if (sways && node && !node.Get<Body>()) node.Add<Sway>();
  taken_.Tell(node);
}

Vec Picker::Lifted(Vec point) const {
  if (lift == Lift::None || IsAmong(onlySideways, held_)) return held_.Position();
  Vec from = lift == Lift::Raised ? held_.Position() : point;
  return {from.x, from.y + height, point.z};
}

// ---- Dragging

void Picker::HandleDrag(const Finger& finger) {
  if (!held_ && isLooking_ && (finger.isSwiping || takesWhileResting)) PickUp(finger);
  const bool hasMoved = finger.isSwiping || finger.swipe != Vec();
  if (!held_ || !(hasMoved || liftTime > 0s)) return;
  Follow(finger);
  if (hasMoved) onMove(held_);
}

void Picker::HandleStandstill(const Finger& finger) {
  if (held_) grip_ = PointOf(finger) + liftLeft_ - held_.Position();
}

void Picker::Follow(const Finger& finger) {
  namespace OtherHelper = QZCommon::OtherHelper;
  if (ignoresOwnLayer) IgnoreOwnLayer();
  Vec wanted = PointOf(finger) - grip_ + liftLeft_;
  Rect free = avoidsButtons ? OtherHelper::ScreenInUI(Global::BannerHeight()) : Screen();
  Vec to = MainCamera()->ToWorld(OtherHelper::CheckoutToolPos(MainCamera()->ToScreen(wanted), free));
  if (area) to = OtherHelper::CheckoutToolPos(wanted, *area);
  to.y = IsAmong(onlySideways, held_) ? held_.Position().y : std::max(to.y, floor);
  if (!keepsGrip) grip_ += wanted - to;
  Carry(to);
}

// Puts the object into an object layer that doesn't collide with the object's original layer. This happens when the
// object first moves: until then it still supports what lies on it.
void Picker::IgnoreOwnLayer() {
  if (held_.ObjectLayer() == inHand) return;
  IgnoreCollisions(inHand, layer_ = held_.ObjectLayer());
  held_.SetObjectLayer(inHand);
}

void Picker::RestoreObjectLayer(Node node) const {
  if (node.ObjectLayer() == inHand) node.SetObjectLayer(layer_);
}

Vec Picker::PointOf(const Finger& finger) const {
  Vec point = finger.WorldPoint(object.Position().z);
  return {point.x, point.y * verticalSpeed, point.z};
}

void Picker::StayAboveBanner() { floor = MainCamera()->ToWorld({0, Global::BannerHeight()}).y; }

void Picker::Carry(Vec to) {
  aim_ = to;
  Ref<Body> body = held_.Get<Body>();
  if (body && bodySpeed > 0) body->DragTo(to, bodySpeed);
  else held_.SetPosition(to);
}

// ---- Dropping

void Picker::HandleRelease(const Finger& finger) {
  constexpr float tremble = 40;  // limit for hasHardlyMoved_, in pixels of a screen 2436 pixels high
  hasHardlyMoved_ = Length(AsOnPhone(finger.swipe)) < tremble;
  wasTapped_ = hasHardlyMoved_ && finger.isLifted;
  Node node = held_;
  if (node && finger.isSwiping && lifting_.IsRunning() && IsFollowing()) CatchUp(finger);
  // An object without gravity is put back after a mere tap: otherwise each tap would leave it a bit higher.
  const bool hangs = node && lift != Lift::None && !node.Get<Body>();
  if (node && !finger.isSwiping && (hangs || !finger.isLifted)) PutBack(node);
  FingerFollower::HandleRelease(finger);
  if (!node) return;
  RestoreObjectLayer(node);
  Run(BringIntoReach(node));
  onDrop(node);
  held_ = {};
  dropped_.Tell(node);
}

// Undoes the lift after a mere tap, or after the touch of a resting thumb.
void Picker::PutBack(Node node) {
  lifting_.Stop();
  node.SetPosition(aim_ = place_);
}

// A flick may end before the object is fully lifted. Then the object moves to where the finger aimed it.
void Picker::CatchUp(const Finger& finger) {
  lifting_.Stop();
  liftLeft_ = {};
  Follow(finger);
}

void Picker::LetGo() {
  if (held_) RestoreObjectLayer(held_);
  held_ = {};
  isLooking_ = false;
}

void Picker::HideBrushLater(Node tool, Node brush) {
  After(0s, [=, this] {
    if (Held() != tool) brush.Hide();
  });
}
COMPONENT(Picker);
