/*
 * Turns the number of screws in a bar into physics: held still, swinging or falling. The level
 * first calls Init() on its bars, then cuts holes and connects screws, and finally calls
 * UpdateState(). Later changes keep that order, since UpdateState() reads the count that
 * AddConnect() has just changed. Screw and hole places are stored in the coordinates of the bar's
 * layer, so they stay comparable while the board moves. A bar that drops out of sight hides itself
 * and lets the level check whether the board is cleared.
 */
#include "puzzles/screw/bar.h"

#include "engine/geometry.h"
#include "engine/looks.h"
#include "engine/random.h"
#include "engine/store/formats.h"
#include "puzzles/screw/base_level.h"

namespace ScrewPuzzle {

namespace {

constexpr float push = 40;  // sideways force that topples a bar when it comes free or balances on one screw
// After falling for this long, a bar passes through screws, so that it can't come to rest on them.
constexpr Seconds knocksAbout = 0.8s;
// Compared with speed times mass, summed over the impacts of one meeting.
constexpr float hardKnock = 5;
constexpr Seconds betweenKnocks = 0.3s;
constexpr float liftHeight = 9.34, liftPull = 98;

float EitherWay() { return Random::Float(0, 1) > 0.5f ? 1 : -1; }

}  // namespace

Color TintOf(ColorID id) {
  static const Color tints[] = {"#dfe9f5", "#ffb957", "#ffabc4", "#bf92fb", "#ff7a6b", "#8fe07f", "#72c4ff", "#ffe066"};
  return tints[int(id)];
}

// Colliders outside bars are skipped. A bar appears once for each of its colliders in the list, so
// the result can hold duplicates.
std::vector<Ref<Bar>> BarsOf(const std::vector<Ref<Collider>>& colliders) {
  std::vector<Ref<Bar>> bars;
  for (Node node : colliders)
    if (Ref<Bar> bar = node.GetInParents<Bar>()) bars.push_back(bar);
  return bars;
}

Node Hole::Pierce() {
  Ref<CircleCollider> opening = object.Create("Opening").Add<CircleCollider>();
  opening->SetRadius(GetRadius());
  // The circle serves only as a shape for the mask. Enabled, it would collide like a part of the
  // bar.
  opening->SetEnabled(false);
  mask_.Hide();
  return opening;
}

// ---- Setting up

void Bar::Init() {
  isInLock_ = lock_;
  isInit_ = true;
  body->SetDrag(0.35, 1.5);  // swings soon die down, so that the player can line up holes
  CheckUseWood();
  ChangeColorMat(colorID_);
  if (!plank_.Get<Collider>()) plank_.Add<PolygonCollider>();
  plank_.Get<Collider>()->SetFriction(0.1);
  ChangeLayer(LayerNumber());
}

// "Layer2" gives 2. A parent with another name is logged and counts as layer 1, so the bar still
// gets a valid layer.
int Bar::LayerNumber() const {
  constexpr std::string_view word = "Layer";
  const std::string name = object.Parent().Name();
  if (auto number = name.starts_with(word) ? ParseWhole(name.substr(word.size())) : std::nullopt) return int(*number);
  LogError(object.Name() + " lies in " + name + ", which isn't a layer");
  return 1;
}

// Layer 2 gets drawing order 20, which leaves room for the rims of its holes at 21 and keeps them
// below layer 3 at 30.
void Bar::ChangeLayer(int layer) {
  object.SetOrder(layer * 10);
  object.SetObjectLayer(std::to_string(layer));
  CheckRot();
}

void Bar::CheckUseWood() {
  if (woodCover_ || object.GetInParents<BaseLevel>()->isCatoonLevel) return;
  woodCover_ = object.CreateCopy(plank_);
  woodCover_.SetName("WoodCover");
  Ref<ThroughOutline> grain = woodCover_.Add<ThroughOutline>();
  const Vec size = plank_.SpriteSize();
  grain->SetPicture(size.y > size.x ? "planks/UprightGrain" : "planks/Grain");
  // The grain is cut as a square of 1.3 times the longer side, with 4 as the least side: a bar of
  // 2 by 6 gets 7.8, one of 1 by 2 gets 5.2.
  grain->SetRandomPart(Vec(1.3, 1.3) * std::max({size.x, size.y, 4.f}));
}

void Bar::CreateHole(Ref<Screw> screw) {
  Ref<Hole> hole = object.GetInParents<BaseLevel>()->CreatePart("Hole", object).Add<Hole>();
  hole.SetPosition(screw.Position());
  // Dividing by the bar's own scale keeps the hole as large as the screw's: a hole scale of 0.5 on
  // a bar scaled by 2 becomes 0.25.
  hole.SetScale(screw->GetHoleScale().x / object.WorldScale().x);
  hole->ChangeOrder(object.Order());
  const Node opening = hole->Pierce();
  // The grain lies over the plank, so both need the opening. Boards without wood grain have no
  // cover to cut.
  for (Node picture : {plank_, woodCover_})
    if (picture) picture.MaskOutside(opening);
  baseHolePositions_.push_back(object.Parent().ToLocal(hole.Position()));
}

Node Bar::HoleAt(Vec place) const {
  for (Node hole : object.All<Hole>())
    if (object.GetInParents<ScrewPuzzleGame>()->LineUp(hole.Position(), place)) return hole;
  return {};
}

// ---- Adding and removing screws

void Bar::AddConnect(int v, Vec screwPosition) {
  connectedCount_ += v;
  const Vec place = object.Parent().ToLocal(screwPosition);
  // Erasing first serves both cases: a removed screw leaves the list, and an added one is listed
  // once even if its place was there already.
  std::erase_if(connectHolePositions_, [&](Vec listed) { return Length(listed - place) < 0.001f; });
  if (v >= 1) connectHolePositions_.push_back(place);
}

// Must run before the new screw is connected, because a count of 1 here means the bar hangs on one
// other screw. With that pin at (0, 0), the hole at (2, 0.02) and the screw at (2, 0), the bar
// turns by about -0.57 degrees.
void Bar::SlipOnto(Vec screw) {
  const Node hole = HoleAt(screw);
  if (!hole || IsStatic()) return;
  if (connectedCount_ == 1) {
    const Vec pin = object.Parent().ToWorld(connectHolePositions_[0]);
    object.SetAngles({.z = object.Angles().z + SignedAngle(hole.Position() - pin, screw - pin)});
  }
  // The turn above was about the bar's origin, not the pin. This shift puts the hole on the screw,
  // and thereby brings the other hole back to its pin.
  object.SetPosition(object.Position() + screw - hole.Position());
}

void Bar::UpdateState(bool isRemove) {
  StopSequences();
  EableStatic(connectedCount_ > 1);
  canAddColliderForce_ = IsFree();
  // Only losing the last screw unlocks the bar. At the start of a level isRemove is false, so a
  // locked bar without screws keeps floating.
  if (IsFree() && isRemove) isInLock_ = false;
  EnableGravity(!isInLock_);
  if (isInLock_) return;
  if (connectedCount_ == 1 && rotateSpeed == 0) balancing_ = NudgeIfBalanced();
  if (IsFree()) body->AddForce({body->Spin() < 0 ? -push : push, 0});
}

void Bar::EableStatic(bool isStatic) {
  body->SetType(isStatic ? BodyType::Static : BodyType::Dynamic);
  // A bar back on its first places takes its exact starting pose, so small errors from slipping
  // onto screws don't add up.
  if (!isStatic || !IsPinnedAsAtFirst()) return;
  object.SetLocalPosition(basePosition_);
  object.SetLocalAngles(baseRotation_);
  // Connects the hinges anew; otherwise the bar would jump back when it comes free.
  for (Ref<Hinge> pin : object.GetInParents<BaseLevel>().All<Hinge>())
    if (pin->ConnectedBody() == body) pin->Connect(body);
}

bool Bar::IsPinnedAsAtFirst() const {
  const Ref<ScrewPuzzleGame> game = object.GetInParents<ScrewPuzzleGame>();
  return std::ranges::all_of(connectHolePositions_, [&](Vec screw) {
    return std::ranges::any_of(baseHolePositions_, [&](Vec hole) { return game->LineUp(hole, screw); });
  });
}

void Bar::ResetPos(Vec pos, Vec rot, bool isInLock, bool isActive) {
  // Stopping the sequence alone would leave the bar without gravity and drag, and perhaps in the
  // layer it was tossed through.
  if (lifting_.IsRunning()) lifting_.Stop(), EndToss();
  body->SetVelocity({0, 0});
  body->SetSpin(0);
  object.SetPosition(pos);
  object.SetAngles(rot);
  object.Show(isActive);
  isInLock_ = isInLock;
}

void Bar::Flash(Color color) {
  if (!flash_.IsRunning()) flash_ = plank_.ColorTo(color, 0.15s).ThereAndBack(4);
}

// ---- Swinging and falling

void Bar::EveryPhysicsStep(Seconds step) {
  if (!isInit_) return;
  // Set anew at each step, so drag can't slow the bar down. With a RotateSpeed of 100 and a step
  // of 0.02 s the spin is -2.
  if (rotateSpeed != 0 && connectedCount_ <= 1) body->SetSpin(-rotateSpeed * step.count());
  const bool isFalling = IsFree() && !isInLock_ && !lifting_.IsRunning();
  // Any screw, lock or toss sets the time back to zero, which also makes the plank solid again.
  looseFor_ = isFalling ? looseFor_ + step : 0s;
  plank_.Get<Collider>()->SetTrigger(looseFor_ > knocksAbout);
}

Sequence Bar::NudgeIfBalanced() {
  const Vec upBefore = object.DirectionToWorld({0, 1});
  // One step of physics shows whether the bar tips by itself. UpdateState() stops this wait if the
  // screws change meanwhile.
  co_await NextPhysicsStep;
  // The bar already swings by itself
  if (std::abs(SignedAngle(upBefore, object.DirectionToWorld({0, 1}))) >= 1) co_return;
  const float way = EitherWay();
  body->AddTorque(object.GetInParents<ScrewPuzzleGame>()->singleScrewRotateSpeed * way);
  body->AddForce({push * way, 0});
}

void Bar::WhenMet(Ref<Collider> other) {
  const std::vector<Impact> impacts = body->ImpactsWith(other);
  if (impacts.empty()) return;
  Knock(impacts);
  isInLock_ = false;
  EnableGravity(true);
  // UpdateState() arms the flag when the bar comes free, so only the first impact after that can
  // add spin.
  if (IsFree() && std::exchange(canAddColliderForce_, false)) TryAddRotate();
}

void Bar::Knock(const std::vector<Impact>& impacts) {
  float force = 0;
  for (const Impact& impact : impacts)  // screws and other static bodies have mass 0, and count as mass 1
    force += std::abs(Dot(impact.velocity, impact.normal)) * (impact.mass > 0 ? impact.mass : 1);
  if (force <= hardKnock || GameTime() - lastBlockCollisionTime_ <= betweenKnocks) return;
  lastBlockCollisionTime_ = GameTime();
  PlaySound("Block_Collision");
}

void Bar::TryAddRotate() {
  const float sideways = body->Velocity().x;
  // A bar falling almost straight gets a spin that follows its slight drift, or a random one if it
  // has none.
  if (std::abs(sideways) <= 0.01f) body->AddSpinImpulse(sideways == 0 ? EitherWay() : std::copysign(1.f, sideways));
}

void Bar::EveryFrame(Seconds) {
  if (object.Position().y >= outOfSight) return;
  // Hidden first, because CheckCleared() looks for bars that are still shown.
  object.Hide();
  object.GetInParents<BaseLevel>()->CheckCleared();
}

// ---- Boosters

void Bar::Broken() {
  object.Hide();
  connectedCount_ = 0;
  body->SetType(BodyType::Dynamic);
}

void Bar::AddForce(bool leavesLayer) {
  if (leavesLayer) object.SetObjectLayer("Default");
  StopSequences();
  lifting_ = TossUp();
}

Sequence Bar::TossUp() {
  EnableGravity(false);
  body->SetDrag(0, 0);
  // The speed that a steady pull of liftPull uses up over the remaining height: from y = 4.34 the
  // rise is 5, which gives about 31.3. Above liftHeight the root would be of a negative number, so
  // the rise counts as 0 and the toss ends at once.
  body->SetVelocity({.y = std::sqrt(std::max(liftHeight - object.Position().y, 0.f) * 2 * liftPull)});
  body->SetSpin(50 * EitherWay());
  while (body->Velocity().y > 0) {
    body->AddForce({0, -liftPull});
    co_await NextPhysicsStep;
  }
  EndToss();
  body->SetVelocity({.x = body->Velocity().x + EitherWay() * Random::Float(1.5, 2)});
}

void Bar::EndToss() {
  body->SetDrag(0, 0.1);
  EnableGravity(true);
  // Undoes the move to the "Default" layer, so the bar falls among the bars of its own layer
  // again.
  ChangeLayer(LayerNumber());
}

COMPONENT(Bar);

}  // namespace ScrewPuzzle
