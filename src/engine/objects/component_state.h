// The engine's bookkeeping for a component, through which it calls the component's functions.
#ifndef ENGINE_OBJECTS_COMPONENT_STATE_H
#define ENGINE_OBJECTS_COMPONENT_STATE_H

#include "engine/objects/at_work.h"
#include "engine/touch/listeners.h"

namespace engine::inside {

struct ComponentState {
  Component* component = nullptr;
  Object* object = nullptr;
  PendingComponent from;  // how the component was created; a copy is created in the same way
  bool isGone = false;
  bool hasBegun = false;             // BeforeFirstFrame has been called
  bool hearsContacts = false;        // the component overrides WhenMet, WhileMet or WhenParted
  std::vector<Function*> functions;  // its coroutines that haven't ended

  static ComponentState& Of(const Component* component) { return *component->state_; }
  static std::uint32_t NumberOf(const Component* component) { return component->number_; }
  bool IsAwake() const { return !isGone && component->isEnabled_ && object->isShown; }

  // Functions of the component. They may only be called while IsAwake(), except for WhenParted, HandleFingerUp,
  // KeepsFinger, WhenHidden, WhenDestroyed and CopyFrom.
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

inline int contactListeners = 0;  // number of components with hearsContacts

// ---- Called in each frame, in this order
void BeginNewComponents();
void CallEveryPhysicsStep(Seconds);
void CallEveryFrame(Seconds);
void CallAfterMoves(Seconds);
void ForgetGoneComponents();  // before destroyed components are freed

}  // namespace engine::inside
#endif
