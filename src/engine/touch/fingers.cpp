#include "engine/touch/fingers.h"

#include "engine/camera.h"
#include "engine/collider.h"
#include "engine/touch/listeners.h"

namespace engine {

namespace {

struct Event {
  enum Kind { Press, Move, Lift } kind;
  int index;
  Vec point;
};
std::vector<Event> events;  // received since the last frame

struct Held {
  Finger finger;      // as last reported to the game
  Vec start, latest;  // where it went down, and its newest position
  Node widget;        // the screen of the widget that it went down on, if any
  bool isOnScene;     // the scene gets this touch; a touch for neither the scene nor a widget is ignored
  Vec restsAt = start;
  int framesThere = 0;
  Vec spot = {};  // where on finger.on it went down, in local space
};
std::vector<Held> held;  // in the order in which they went down; lifted ones stay until the next frame
std::uint64_t soFar = 0, lastUsed = 0;
std::uint64_t soFarAtLastUse = 0;  // value of soFar when a component last called UseFinger()
int timesOff = 0;

constexpr float longestTap = 24;  // pixels that a finger may move during a tap, as a fingertip rolls a little
constexpr int framesUntilRest = 15;

Held* Find(int index) {
  for (Held& one : held)
    if (one.finger.index == index && !one.finger.isLifted) return &one;
  return nullptr;
}

bool IsOnTheMove(const Finger& finger) { return finger.isSwiping && !finger.isResting && !finger.isLifted; }

void SeeWhoIsAlone() {
  for (Held& one : held) {
    if (one.finger.isLifted) continue;
    one.finger.isAlone = std::ranges::none_of(held, [&](const Held& other) {
      return other.finger.number != one.finger.number && other.isOnScene && IsOnTheMove(other.finger);
    });
  }
}

void Advance(Held& one) {
  one.finger.delta = one.latest - one.finger.position;
  one.finger.position = one.latest;
  one.finger.swipe = one.latest - one.start;
  one.finger.isFirstSwipe = !one.finger.isSwiping && Length(one.finger.swipe) > longestTap;
  one.finger.isSwiping |= one.finger.isFirstSwipe;
  one.finger.isOverUI = inside::widgets && inside::widgets->At(one.latest);

  one.framesThere++;
  if (Length(one.latest - one.restsAt) > longestTap) one.restsAt = one.latest, one.framesThere = 0;
  one.finger.isResting = one.framesThere >= framesUntilRest;
}

void SeeWhatItIsOn(Held& one) {
  const std::vector<Ref<Collider>> hits = CollidersAt(one.start);
  if (hits.empty()) return;
  one.finger.on = hits[0];
  one.spot = hits[0].ToLocal(one.finger.WorldPoint(hits[0].Position().z));
}

// Continues a drag in the scene if the screen on which the finger went down has closed meanwhile. The scene gets the
// whole drag, from the point where it began. A tap never reaches the scene.
void GoOnBelow(Held& one) {
  const bool isFree = one.widget != Node() && !one.widget && !one.finger.isOverUI && timesOff == 0;
  if (!isFree || !IsOnTheMove(one.finger)) return;
  one.widget = {};
  one.isOnScene = true;
  one.finger = {.index = one.finger.index, .number = one.finger.number, .position = one.start, .isNew = true};
  SeeWhatItIsOn(one);
  inside::TellDown(one.finger);
  one.finger.isNew = false;
  Advance(one);
}

void TellMove(const Held& one) {
  if (one.widget) return inside::widgets->Handle(one.widget, one.finger);
  if (one.isOnScene) inside::TellUpdate(one.finger);
  if (one.isOnScene) inside::GivePinch();
}

void Lift(Held& one) {
  one.finger.isNew = false;  // the press was already reported, even if it was in this frame
  if (one.latest != one.finger.position) {
    Advance(one);
    TellMove(one);
  }
  one.finger.delta = {};
  one.finger.isFirstSwipe = false;
  one.finger.isLifted = true;
  one.finger.isTap = one.isOnScene && !one.finger.isSwiping && !one.finger.isOverUI;
  if (one.widget) return inside::widgets->Handle(one.widget, one.finger);
  if (one.isOnScene) inside::TellUp(one.finger);
  if (one.isOnScene) inside::GivePinch();
  if (one.isOnScene && one.finger.isTap) inside::GiveTap(one.finger);
}

void Press(int index, Vec point) {
  if (Held* before = Find(index)) Lift(*before);
  const Finger finger{.index = index, .number = ++soFar, .position = point, .isNew = true};
  Held& one = held.emplace_back(finger, point, point);
  if (inside::widgets) one.widget = inside::widgets->At(point);
  one.finger.isOverUI = bool(one.widget);
  one.isOnScene = !one.widget && timesOff == 0;
  if (one.isOnScene) SeeWhatItIsOn(one);
  SeeWhoIsAlone();
  if (one.widget) inside::widgets->Handle(one.widget, one.finger);
  if (one.isOnScene) inside::TellDown(one.finger);
}

}  // namespace

void inside::HandleTouches() {
  EndWaitsForDestroyedNodes();
  std::erase_if(held, [](const Held& one) { return one.finger.isLifted; });
  for (Held& one : held) one.finger.isNew = false;

  for (const Event& event : std::exchange(events, {})) {
    if (event.kind == Event::Press) Press(event.index, event.point);
    else if (Held* one = Find(event.index)) event.kind == Event::Move ? void(one->latest = event.point) : Lift(*one);
  }

  auto isOld = [](const Held& one) { return !one.finger.isNew && !one.finger.isLifted; };
  for (Held& one : held)
    if (isOld(one)) Advance(one), GoOnBelow(one);
  SeeWhoIsAlone();
  for (Held& one : held)
    if (isOld(one)) TellMove(one);
  LetOthersCome();
}

// Returns the touches that a component gets when it starts to listen. EarlyFingers explains which these are, and where
// they begin. A touch may be a resting thumb if it was already down when a component last called UseFinger(). Such a
// touch doesn't count until it moves.
std::vector<inside::Touch> inside::TouchesOfScene(EarlyFingers early) {
  std::vector<Touch> touches;
  for (const Held& one : held) {
    const Finger& now = one.finger;
    if (!one.isOnScene || now.isLifted || now.number <= early.afterCount || (now.isUsed && !early.takeUsed)) continue;
    Finger press = AsPressed(now);
    const bool isColliderThere = now.on && now.on.IsShown();
    if (early.restingOnColliders && !isColliderThere && now.on != Node()) continue;
    if (early.restingOnColliders)
      press.position = isColliderThere ? MainCamera()->ToScreen(now.on.ToWorld(one.spot)) : one.start;
    touches.push_back({press, now, early.restingOnColliders && isColliderThere && now.number > soFarAtLastUse});
  }
  return touches;
}

void inside::MarkAsUsed(std::uint64_t number) {
  lastUsed = std::max(lastUsed, number);
  soFarAtLastUse = soFar;
  for (Held& one : held) one.finger.isUsed |= one.finger.number == number;
}

std::optional<Finger> Component::FollowMovingFinger(const Finger& from) {
  auto other = std::ranges::find_if(held, [&](const Held& one) {
    return one.finger.index != from.index && one.isOnScene && IsOnTheMove(one.finger);
  });
  if (other == held.end()) return {};
  inside::Follow(*this, other->finger);
  return other->finger;
}

// ---- Input

void PressFinger(int index, Vec point) { events.push_back({Event::Press, index, point}); }
void MoveFinger(int index, Vec point) { events.push_back({Event::Move, index, point}); }
void LiftFinger(int index) { events.push_back({Event::Lift, index}); }
void LiftAllFingers() {
  for (const Held& one : held) LiftFinger(one.finger.index);
  for (size_t i = 0, count = events.size(); i < count; i++) LiftFinger(events[i].index);
}

// ---- Queries

std::uint64_t FingersSoFar() { return soFar; }
std::uint64_t LastUsedTouch() { return lastUsed; }

std::vector<Finger> AllFingers() {
  std::vector<Finger> all;
  for (const Held& one : held) all.push_back(one.finger);
  return all;
}

std::vector<Finger> Fingers() {
  std::vector<Finger> onScene;
  for (const Held& one : held)
    if (one.isOnScene) onScene.push_back(one.finger);
  return onScene;
}

std::vector<Finger> Fingers(int count) {
  std::vector<Finger> fingers = Fingers();
  if (int(fingers.size()) != count) fingers.clear();
  return fingers;
}

std::optional<Finger> ActingFinger() {
  const std::vector<Finger> fingers = Fingers();
  if (fingers.empty()) return {};
  auto acting = std::ranges::find_if(fingers, [](const Finger& one) { return one.isSwiping && !one.isResting; });
  if (acting == fingers.end()) acting = std::ranges::find(fingers, false, &Finger::isResting);
  return acting == fingers.end() ? fingers.back() : *acting;
}

// ---- Disabling touches

Lasting DisableTouches() {
  timesOff++;
  for (Held& one : held)
    if (std::exchange(one.isOnScene, false)) inside::TellUp(one.finger);
  return Lasting([] { timesOff--; });
}

}  // namespace engine
