/*
 * Builds the places of a board and moves screws between them. Each place gets a hole and a Screw,
 * even when it starts empty; the screw's head is then just hidden. Moving a screw therefore means
 * Hide() at one place and Show() at another, which remove and create the hinges that hold the bars
 * and have those bars update. Keys and stars react to bars instead of taps: a key goes off when a
 * bar of its colour meets it, a star when no bar touches it any more.
 */
#include "puzzles/screw/screw.h"

#include "game/ads_play_controller.h"
#include "levels/toolkit/guide/mistake_hint.h"
#include "puzzles/screw/base_level.h"
#include "services/local_preferences.h"

namespace ScrewPuzzle {

constexpr int aboveBars = 110;

// ---- Places

Ref<Screw> ScrewRoot::Init() {
  const Ref<BaseLevel> level = object.GetInParents<BaseLevel>();
  const Node hole = level->CreatePart("Hole", object).Add<Hole>();
  const Ref<Screw> screw = level->CreatePart("Screw", object).Add<Screw>();
  hole.SetOrder(1);
  screw.SetOrder(aboveBars);
  hasKey_ = state == ScrewState::KeyScrew;
  if (IsAd()) overlay_ = level->CreatePart("AdSign", object);
  if (IsLocked() || hasKey_) {
    overlay_ = level->CreatePart(hasKey_ ? "KeySign" : "Padlock", object);
    overlay_.Child("Enamel").SetColor(TintOf(colorID));
  }
  if (overlay_) overlay_.SetOrder(aboveBars);
  screw->SetEmpty(state == ScrewState::Hole || state == ScrewState::AdHole || state == ScrewState::LockHole);
  return screw;
}

Sequence ScrewRoot::RemoveAd() {
  // Unless the ad reports success, the sign stays and the place remains closed.
  if (co_await AdsPlayController::StartPlayRewarded(REWARDED_PLACE::UNLOCK_LEVEL)) RemoveAdAction();
}

Sequence ScrewRoot::RemoveLockWithAnimation() {
  isLock_ = false;
  PlaySound("KeyUnlock1");
  overlay_.Get<Puppet>()->Play("Unlock");
  co_await RealTime{0.5s};
  // A body with gravity makes the opened padlock drop off the board; it is hidden once it has
  // fallen below outOfSight.
  overlay_.Add<Body>()->SetGravityScale(3);
  co_await Until([this] { return overlay_.Position().y < outOfSight; });
  overlay_.Hide();
}

void ScrewRoot::Rattle() const {
  // Parts with a collider stand still, since shaking them would move the collider too.
  for (Node part : object.Children())
    if (!part.Get<Collider>()) ShakeSoftly(part);
}

void ScrewRoot::RemoveKey() {
  overlay_.Hide();
  hasKey_ = false;
  // Opens the first lock of this colour on the board, and does nothing if there is none.
  object.GetInParents<BaseLevel>()->UnlockScrew(colorID);
}

void ScrewRoot::ResetLock() {
  if (state != ScrewState::LockScrew || overlay_.IsShown()) return;
  // The body comes from the unlocking animation. If it stayed, the padlock would fall again as
  // soon as it is shown.
  if (Ref<Body> body = overlay_.Get<Body>()) body.Remove();
  overlay_.Get<Puppet>()->Reset();
  overlay_.SetLocalPosition({0, 0});
  overlay_.Show();
  isLock_ = true;
}

void ScrewRoot::SetLock(std::string_view sprite, ColorID id) {
  overlay_.Child("Enamel").SetSprite(sprite);
  colorID = id;
}

COMPONENT(ScrewRoot);

// ---- Screws

void Screw::ChangeBodySize(float size) {
  constexpr float drawnSize = 0.35;
  // The picture is drawn for a size of 0.35, so 0.35 gives scale 1 and 0.7 gives scale 2.
  object.SetScale(size / drawnSize);
  collider_->SetRadius(GetColliderRadius() / GetHoleScale().x);
  object.Add<Body>()->SetType(BodyType::Static);
}

bool Screw::IsLinedUp() const {
  // A place that no bar covers counts as lined up, because there is nothing to check.
  return std::ranges::all_of(CrossBar(), [&](Ref<Bar> bar) { return bool(bar->HoleAt(object.Position())); });
}

void Screw::Top() {
  namespace Stored = QZVEventSystem::Utils::LocalizationHelper;
  // The stored flag limits the tip to the first screw that is ever lifted, across levels and
  // restarts.
  if (Stored::Get<int>("ShowScrewTip", 0) == 0) {
    object.GetInParents<BaseLevel>()->ShowScrewTip();
    Stored::Save("ShowScrewTip", 1);
  }
  PlaySound("Nail_out");
  head_->Play("shangsheng");
}

void Screw::Down() {
  object.GetInParents<BaseLevel>()->HideScrewTip();
  PlaySound("Nail_in");
  head_->Play("xiajiang");
}

void Screw::Show(const std::vector<Ref<Bar>>& samePosBars) {
  EnableBody(true);
  for (Ref<Bar> bar : samePosBars) {
    // The order matters: SlipOnto() needs the count without this screw, Connect() fixes the hinge
    // where the bar now lies, and UpdateState() needs the new count. A bar on one screw thus turns
    // into line, gets its second hinge and becomes static.
    bar->SlipOnto(object.Position());
    Connect(bar);
    bar->UpdateState(false);
  }
}

void Screw::Hide() {
  EnableBody(false);
  ClearAllJoint(true);
  if (root->state == ScrewState::KeyScrew) root->RemoveKey();
}

void Screw::EnableBody(bool isFilled) {
  // Comes before Down(), because it plays "idle", which would replace the clip of the screw going
  // in.
  SetEmpty(!isFilled);
  if (isFilled) Down();
  else ShowHint(false);
}

void Screw::SetEmpty(bool isEmpty) {
  // Bars pass over an empty place, while a filled one is solid and stops them.
  collider_->SetTrigger(isEmpty);
  head_->Play("idle");
  head_.Show(!isEmpty);
}

void Screw::Connect(Ref<Bar> bar, std::optional<Vec> archor) {
  constexpr float gearTorque = 10000;
  const Ref<Hinge> joint = joints_.emplace_back(object.Create("Joint").Add<Hinge>());
  // Without a given anchor, the hinge sits at the point of the bar that is under the screw's
  // centre at this moment.
  joint->Connect(bar->body, archor.value_or(bar.ToLocal(object.Position())));
  bar->AddConnect(1, object.Position());
  if (bar->gearSpeed != 0) joint->SetMotor(-bar->gearSpeed, gearTorque);
}

void Screw::ClearAllJoint(bool needUpdate) {
  for (Ref<Hinge> joint : std::exchange(joints_, {})) {
    // Read before the hinge is destroyed, since the hinge is the link from this screw to the bar.
    const Ref<Bar> bar = joint->ConnectedBody().Get<Bar>();
    joint.Destroy();
    if (!bar) continue;
    Disconnect(bar);
    // Follows Disconnect(), so that the bar decides by the screws it has left.
    if (needUpdate) bar->UpdateState(true);
  }
}

// ---- Keys and stars

void Key::Init() {
  key_ = object.GetInParents<BaseLevel>()->CreatePart("KeyNew", object).Child("key");
  key_.SetColor(TintOf(colorID_));
  const Ref<BoxCollider> reach = object.Add<BoxCollider>();
  reach->SetSize(key_.SpriteSize());
  // A trigger notices bars without stopping them.
  reach->SetTrigger(true);
}

void Key::SetSprite(std::string_view sprite, ColorID id) {
  key_.SetSprite(sprite);
  colorID_ = id;
}

void Key::WhenMet(Ref<Collider> other) {
  const Ref<Bar> bar = other.GetInParents<Bar>();
  // The exchange comes last, so bars of other colours don't use up the key, and a second matching
  // bar finds it used.
  if (!bar || bar->GetColorId() != colorID_ || std::exchange(isUsed_, true)) return;
  // Puts the key at 115, in front of screws and padlocks at 110, for its flight to the lock.
  key_.Parent().SetOrder(aboveBars + 5);
  for (Ref<Particles> sparks : object.All<Particles>()) sparks->Play();
  Run(object.GetInParents<BaseLevel>()->KeyUnlockScrew(colorID_, key_));
}

void Star::Init() {
  collider_ = object.GetInParents<BaseLevel>()->CreatePart("GoldStar", object).Add<CircleCollider>();
  collider_->SetTrigger(true);
  collider_.SetOrder(2);
}

void Star::EveryFrame(Seconds) {
  // Screws may touch the star, as only bars count. The collider is missing until Init() has run.
  if (collider_ && !isCollect_ && BarsOf(CollidersTouching(collider_.Get<Collider>())).empty()) Clear();
}

void Star::Clear() {
  isCollect_ = true;
  collider_.Hide();
  PlaySound("Star_1");
  object.GetInParents<BaseLevel>()->CreatePart("Sparks", object).Get<Particles>()->Play();
}

COMPONENT(Key);
COMPONENT(Star);

}  // namespace ScrewPuzzle
