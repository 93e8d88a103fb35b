// What the engine keeps about a component, and its one way to call the component's functions.
#ifndef ENGINE_OBJECTS_LIFE_H
#define ENGINE_OBJECTS_LIFE_H

#include "engine/objects/object.h"
#include "engine/touch/listeners.h"

namespace engine::inside {

struct Life {
  Component* component = nullptr;
  Object* object = nullptr;
  Announced from;  // how to make another one like it
  bool isGone = false;
  bool hasBegun = false;             // BeforeFirstFrame was called
  bool hearsContacts = false;        // it has a WhenMet or the like
  std::vector<Function*> functions;  // of it that wait or run

  static Life& Of(const Component* component) { return *component->life_; }
  static std::uint32_t NumberOf(const Component* component) { return component->number_; }
  bool IsAwake() const { return !isGone && component->isEnabled_ && object->isShown; }

  // Its functions; each is called only while it is awake, but for the last three
  void BeforeFirstFrame() const { component->BeforeFirstFrame(); }
  void EveryFrame(Seconds time) const { component->EveryFrame(time); }
  void EveryPhysicsStep(Seconds time) const { component->EveryPhysicsStep(time); }
  void AfterMoves(Seconds time) const { component->AfterMoves(time); }
  void DrawDebug() const { component->DrawDebug(); }
  void WhenShown() const { component->WhenShown(); }
  void WhenMet(Ref<Collider> other) const { component->WhenMet(other); }
  void WhileMet(Ref<Collider> other) const { component->WhileMet(other); }
  void WhenLeft(Ref<Collider> other) const { component->WhenLeft(other); }
  void HandleFingerDown(const Finger& finger) const { component->HandleFingerDown(finger); }
  void HandleFingerUpdate(const Finger& finger) const { component->HandleFingerUpdate(finger); }
  void HandleFingerUp(const Finger& finger) const { component->HandleFingerUp(finger); }
  void WhenHidden() const {
    TakeFinger(*component);
    component->WhenHidden();
  }
  void WhenDestroyed() const { component->WhenDestroyed(); }
  void TakeAfter(const Component& original) const { component->TakeAfter(original); }
};

inline int contactHearers = 0;  // how many components hear contacts

// ---- In each frame, in this order
void BeginNewComponents();
void CallEveryPhysicsStep(Seconds);
void CallEveryFrame(Seconds);
void CallAfterMoves(Seconds);
void ForgetGoneComponents();  // before they are freed

}  // namespace engine::inside
#endif
