/*
 * Moves a toy from the pile into a slot of the tray, along the tray, and then out of it by a merge
 * or back to the pile. Init must come first, because it sets the sizes and angles that the
 * animations end with, and PlayPickAnim must come before the moves in the tray, because it stores
 * the tray. The state decides what a toy reacts to: only a landed toy hops to another slot.
 * Running animations are kept in members, so that the next stage can stop them before it starts
 * its own.
 */
#include "puzzles/triple_match/item.h"

#include "engine/geometry.h"
#include "engine/random.h"
#include "game/level.h"
#include "puzzles/triple_match/game_center_config.h"
#include "puzzles/triple_match/item_look.h"

namespace TripleMatch {

namespace {

constexpr float slotSize = 1.16f * 0.76f;  // scale of a toy in its slot, before the config's reduceScaleData.rate
constexpr float longFlight = 5.5f, abovePile = 3;

constexpr Dip afterFlight[] = {{0.2f, 0.6f, 0.1s}, {-0.2f, -0.4f, 0.1s}, {0, 0, 0.15s, Ease::OutBack}};
constexpr Dip afterHop[] = {{0.05f, 0.3f, 0.1s}, {-0.05f, -0.15f, 0.1s}, {0, 0, 0.08s, Ease::OutBack}};
constexpr Dip inPassing[] = {{0, 0.2f, 0.05s}, {0, 0, 0.05s}};
constexpr Seconds hopTime = 0.12s;
constexpr float hopHeight = 0.05f;

// Without the config file the defaults apply: rate 1 and duration 0.
GameCenterConfig Config() {
  const GameCenterConfig* config = GameCenterConfig::Instance();
  return config ? *config : GameCenterConfig();
}

Vec AnyTumble() { return {10 * Random::Int(-1, 1), 0, 10 * Random::Int(-1, 1)}; }

void PlayMergeSound() {
  constexpr SoundName inTurn[] = {"tripleMatch_item_merge_03", "tripleMatch_item_merge_01",
                                  "tripleMatch_item_merge_02"};
  PlaySound(inTurn[SoundMgr::tripleMergePlayCount++ % 3]);
}

}  // namespace

void Item::Init(float sizeInPile) {
  const ItemLook look(toy_);
  oriSize_ = look.size * sizeInPile;
  // Doesn't depend on sizeInPile, so toys from small and large piles have the same size in the
  // tray.
  restSize_ = look.endSize * slotSize * Config().reduceScaleData.rate;
  endRot_ = look.endRot;
  object.SetScale(oriSize_);
  object.SetLocalAngles(endRot_);
  object.SetObjectLayer(pickLayer);
  collider_->SetHeavyAt({0, -0.06f, 0.2f});  // off-centre, so that most toys come to rest face up
  rigid_->SetPiled(true);
  rigid_->SetGravityScale(2);
  rigid_->SetDrag(0.36f, 2.3f);
}

// Only toys in the pile can be touched, by fingers and by other toys.
void Item::Enter(State state) {
  state_ = state;
  collider_->SetEnabled(IsOnBoard());
}

// ---- In the pile

// Enlarges an outlined copy in front of the toy. If the toy itself grew, it would push its neighbours away.
void Item::Selected() {
  // Board calls this again while the finger moves on the same toy; the copy must not start over.
  if (held_) return;
  held_ = object.Create("Held").Add<Toy>();
  held_->SetKind(toy_->Kind());
  held_->SetOutlined(true);
  const ScaleData grown = Config().magnificationScaleData;
  held_.ScaleTo(grown.rate, grown.duration, grown.ease);
  Vibration::VibratePeek();
}

void Item::CancelSelected() {
  if (held_) held_.Destroy();
}

void Item::Jump() {
  rigid_->AddImpulse({Random::Int(-5, 5), 10, Random::Int(-5, 5)});
  rigid_->AddSpinImpulse(AnyTumble());
}

Sequence Item::Use() {
  Enter(State::Leaving);
  const ScaleData reduced = Config().reduceScaleData;
  co_await object.ScaleTo(0, reduced.duration, reduced.ease);
  // The copy is a child of the toy and shrinks along with it, so it can go last.
  CancelSelected();
}

// ---- Flying into a slot

void Item::PlayPickAnim(Ref<Tray> tray, int slot, Callback<> onLanded, Callback<> onRest) {
  StopAll();
  tray_ = tray, onLanded_ = std::move(onLanded), onRest_ = std::move(onRest);
  Enter(State::Flying);
  cubeIndex_ = slot;
  stayPos_ = tray->PlaceOf(slot);
  rigid_->SetType(BodyType::Kinematic);
  toy_->SetCastsShadow(false);
  // The toy takes over the size that the copy has reached, so this must come before the copy is
  // destroyed. A toy of size 1.5 with a copy at 1.2 starts at 1.8.
  if (held_) object.SetScale(oriSize_ * held_.Scale().x);
  CancelSelected();

  const Vec from = object.Position(), bend(stayPos_.x, from.y + 3, from.z - 2);
  const SoundName whoosh = Length(stayPos_ - from) > longFlight ? SoundName("tripleMatch_itemFlyLongDistance")
                                                                : SoundName("tripleMatch_itemFlyShotDistance");
  Timeline look(this);
  look.Append(object.ScaleTo(oriSize_ * 1.2f, 0.2s)).Append(object.ScaleTo(restSize_, 0.2s));
  look.Insert(0s, object.LocalRotateTo(endRot_, 0.3s).ShortestTurn());
  look.CallAt(0.1s, {this, [whoosh] { PlaySound(whoosh); }}).CallAt(0.25s, [] { PlaySound("tripleMatch_itemDone"); });
  scaleSeq_ = look;

  trail_ = tray->CreateTrail();
  trail_.SetPosition(from);
  trail_->Play();
  auto fly = [=, this](float fraction) {
    object.SetPosition(BezierCurve(from, bend, stayPos_, fraction));
    trail_.SetPosition(object.Position());
  };
  moveSeq_ = Change(this, 0.f, 1.f, 0.4s, fly).OnEnd({this, &Item::Land});
}

void Item::Land() {
  StopAll();
  Enter(State::Landed);
  Timeline bounce(this);
  InsertBounce(bounce, 0s, afterFlight);
  // Stored before onLanded_ is called, so that a move started by the callback replaces this bounce
  // and isn't overwritten by it.
  moveSeq_ = bounce;
  onLanded_();
  Rest();
}

void Item::Rest() {
  object.SetLocalAngles(endRot_);
  object.SetScale(restSize_);
  onRest_();
}

// The tray's callback keeps the span, so `dips` must outlive the timeline. The toy's offsets count
// from stayPos_, not from where it is at that moment.
void Item::InsertBounce(Timeline& moves, Seconds at, std::span<const Dip> dips) {
  moves.CallAt(at, {this, [this, dips] { tray_->Bounce(cubeIndex_, dips); }});
  for (const Dip& dip : dips) {
    moves.Insert(at, object.MoveTo({.z = stayPos_.z + dip.toy}, dip.time, dip.ease));
    at += dip.time;
  }
}

// ---- Hopping along the tray

bool Item::IsBoundFor(int slot) const { return state_ == State::Landed && stayPos_ == tray_->PlaceOf(slot); }

// stayPos_ is where the toy is going, cubeIndex_ the last slot it has reached, so a toy that is
// redirected on its way continues from there. From slot 4 to 1 it hops over 3 and 2 in 0.24s, then
// slides into 1. A toy in flight ignores the call.
void Item::PlayMoveNewPos(int slot, Seconds delay) {
  if (state_ != State::Landed || IsBoundFor(slot)) return;
  stayPos_ = tray_->PlaceOf(slot);
  moveSeq_.Stop();
  Timeline hops(this);
  Seconds at = delay;
  const int step = slot > cubeIndex_ ? 1 : -1;
  for (int passed = cubeIndex_ + step; (slot - passed) * step > 0; passed += step, at += hopTime)
    AppendHop(hops, at, passed);
  hops.Insert(at, object.MoveTo({.x = stayPos_.x}, 0.1s));
  hops.CallAt(at + 0.1s, {this, [this, slot] { cubeIndex_ = slot; }});
  hops.Insert(at + 0.1s, object.MoveTo({.z = stayPos_.z - hopHeight}, 0.05s));
  hops.Insert(at + 0.15s, object.MoveTo({.z = stayPos_.z}, 0.05s));
  InsertBounce(hops, at + 0.2s, afterHop);
  moveSeq_ = hops.OnEnd({this, &Item::Rest});
}

void Item::AppendHop(Timeline& hops, Seconds at, int slot) {
  const Vec place = tray_->PlaceOf(slot);
  hops.Insert(at, object.MoveTo({.x = place.x}, hopTime, Ease::Linear));
  hops.Insert(at, object.MoveTo({.z = place.z - hopHeight}, 0.03s));
  // 0.09s + 0.03s is hopTime, so the toy is level again when the next hop begins.
  hops.Insert(at + 0.09s, object.MoveTo({.z = place.z}, 0.03s));
  hops.CallAt(at + hopTime, {this, [this, slot] { tray_->Bounce(cubeIndex_ = slot, inPassing); }});
}

// Pulses until StopAll, which can leave the toy half faded; Undo restores its opacity and colour.
void Item::PlayFullAnim() {
  fullAnim_.Stop();
  toy_->SetFlash(0.35f, "#ff988a");
  Timeline pulse(this);
  pulse.Append(object.FadeTo(0, 0.35s)).Join(object.ScaleTo(restSize_ * 1.6f, 0.35s));
  pulse.Append(object.FadeTo(1, 0.35s)).Join(object.ScaleTo(restSize_, 0.35s));
  fullAnim_ = pulse.Repeat(Looping);
}

// ---- Leaving the backpack

void Item::MoveCenter(Vec center) {
  StopAll();
  Enter(State::Leaving);
  const float x = object.Position().x;
  Timeline way(this);
  way.Append(object.MoveTo({.x = x + (x > center.x ? 0.1f : -0.1f)}, 0.13s, Ease::OutSine));
  way.Append(object.MoveTo(center, 0.13s, Ease::InCubic)).Call({this, [this] { object.Hide(); }});
}

Sequence Item::PlayCombine(Vec center) {
  StopAll();
  Enter(State::Leaving);
  co_await object.MoveTo(center, 0.13s);  // moves a toy that is in the middle of a hop to its slot
  PlayMergeSound();
  tray_->ShowMergeParticle(center);
  // The curve first runs backwards: its -1 turns the shrinking to 0.6 into a growth to 1.4 times
  // the slot size.
  co_await object.ScaleTo(restSize_ * 0.6f, 0.25s).Delay(0.01s).Eased({{0, 0}, {0.55, -1}, {1, 1}});
}

void Item::Undo(float nearEdge) {
  StopAll();
  Enter(State::Returning);
  object.SetAlpha(1);
  toy_->SetFlash(0);
  scaleSeq_ = object.ScaleTo(oriSize_, 0.1s, Ease::OutCubic);
  // The toy can be picked again before its shadow is back. Because moveSeq_ holds the wait,
  // StopAll ends it, and the shadow stays off during the new flight.
  moveSeq_ = FlyBack(nearEdge);
}

Sequence Item::FlyBack(float nearEdge) {
  rigid_->SetType(BodyType::Dynamic);
  rigid_->AddImpulse({0, 2 * Random::Int(8, 10), Random::Int(-5, -1)});
  rigid_->AddSpinImpulse(AnyTumble());
  co_await 0.2s;
  // The collider stays off until the toy has passed the edge by half its size, or has dropped low
  // enough. With the edge at -2 and size 1, that is z below -2.5.
  co_await Until(
      [=, this] { return object.Position().z < nearEdge - oriSize_.x / 2 || object.Position().y < abovePile; });
  Enter(State::OnBoard);
  // A toy may also come to rest on top of others, above that height.
  co_await Until([this] { return object.Position().y < abovePile || rigid_->IsAtRest(); });
  toy_->SetCastsShadow(true);  // the shadow was off during the flight, or it would have darkened the tray
}

void Item::StopAll() {
  for (const Awaitable& running : {moveSeq_, scaleSeq_, fullAnim_}) running.Stop();
  if (!trail_) return;
  trail_->Stop();
  std::exchange(trail_, nullptr).Destroy(1s);  // one second later, when the last particle has faded
}

}  // namespace TripleMatch
