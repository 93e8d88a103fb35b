// What the engine keeps about a component, and its one way to call the component's functions.
#ifndef ENGINE_OBJECTS_LIFE_H
#define ENGINE_OBJECTS_LIFE_H

#include "engine/objects/at_work.h"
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
  void BeforeFirstFrame() const { Call()->BeforeFirstFrame(); }
  void EveryFrame(Seconds time) const { Call()->EveryFrame(time); }
  void EveryPhysicsStep(Seconds time) const { Call()->EveryPhysicsStep(time); }
  void AfterMoves(Seconds time) const { Call()->AfterMoves(time); }
  void DrawDebug() const { Call()->DrawDebug(); }
  void WhenShown() const { Call()->WhenShown(); }
  void WhenMet(Ref<Collider> other) const { Call()->WhenMet(other); }
  void WhileMet(Ref<Collider> other) const { Call()->WhileMet(other); }
  void WhenParted(Ref<Collider> other) const { Call()->WhenParted(other); }
  void HandleFingerDown(const Finger& finger) const { Call()->HandleFingerDown(finger); }
  void HandleFingerUpdate(const Finger& finger) const { Call()->HandleFingerUpdate(finger); }
  void HandleFingerUp(const Finger& finger) const { Call()->HandleFingerUp(finger); }
  bool KeepsFinger() const { return Call()->KeepsFinger(); }
  void WhenHidden() const {
    TakeFinger(*component);
    Call()->WhenHidden();
  }
  void WhenDestroyed() const { Call()->WhenDestroyed(); }
  void CopyFrom(const Component& original) const { Call()->CopyFrom(original); }

 private:
  struct Called {
    AtWork atWork;
    Component* component;
    Component* operator->() const { return component; }
  };
  Called Call() const { return {{object, from.make}, component}; }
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
