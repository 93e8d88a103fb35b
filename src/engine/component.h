// Base class of all components, such as levels, tools and screens.
#ifndef ENGINE_COMPONENT_H
#define ENGINE_COMPONENT_H

#include "engine/node.h"

namespace engine {

class Collider;
struct Finger;

namespace inside {
struct Found;
struct SceneValue;
struct Function;
struct ComponentState;
template <class D> struct Setting;
}  // namespace inside

// What happens to fingers that were already down when EnableTouchInput is called. By default they are reported as soon
// as they move. Touches that another component has used aren't reported: a stroke that has finished one step must not
// begin the next.
struct EarlyFingers {
  std::uint64_t afterCount = 0;  // only fingers that went down after FingersSoFar() returned this number
  // Also reports fingers that went down on a collider and haven't moved yet. Each touch then begins where the finger
  // went down. If the collider has moved since, the touch begins at the same spot of the collider, where that is now.
  bool restingOnColliders = false;
  bool takeUsed = false;  // reports used touches, too
};

class Component {
 public:
  Component();  // only the engine creates components
  virtual ~Component();
  Component(const Component&) = delete;

  const Node object;  // the node that the component is attached to

  // A disabled component gets none of the calls below; a disabled collider has no effect, and a disabled button does
  // nothing.
  void SetEnabled(bool);
  bool IsEnabled() const { return isEnabled_; }
  void EnableTouchInput(EarlyFingers = {});
  void DismissTouchInput();

 protected:
  // Fields are initialised with nodes of the picture, or with settings from the scene file and the level table:
  //   Node lid_ = Child("Lid");                     logs an error if there is no such node; lid_ is then empty
  //   Ref<Puppet> alpaca_ = Child("Alpaca");        adds a Puppet to the node if it has none
  //   Seconds pause_ = FromScene("pause", 0.5s);    0.5 s, unless the scene sets "pause"
  //   Vec start_ = FromScene("start");              logs an error if the scene doesn't set "start"
  inside::Found Child(std::string_view path) const;
  inside::SceneValue FromScene(const char* name) const;
  template <class D> inside::Setting<D> FromScene(const char* name, D otherwise) const;

  // Calls the function after a delay, unless the component is destroyed or the returned handle is stopped before that
  Awaitable After(Seconds, std::function<void()>) const;

  // Called by the engine while the component is enabled and its node is visible
  virtual void BeforeFirstFrame() {}
  virtual void EveryFrame(Seconds);
  virtual void EveryPhysicsStep(Seconds);
  virtual void AfterMoves(Seconds);  // in every frame, after tweens, puppets and particles have moved
  virtual void DrawDebug() {}        // while the debug view is on

  virtual void WhenShown() {}  // the node is visible again, or the component was enabled again
  virtual void WhenHidden() {}
  virtual void WhenDestroyed() {}  // coroutines and tweens need no clean-up: they stop by themselves

  // Called for a copy of a component, to take over values that have changed since the original was created.
  //   void CopyFrom(const Component& original) override { CopyFields(original, &Lamp::color_, &Lamp::isLit_); }
  virtual void CopyFrom(const Component&) {}
  template <class C, class... Fields> void CopyFields(const Component& original, Fields C::*... fields) {
    ((static_cast<C*>(this)->*fields = static_cast<const C&>(original).*fields), ...);
  }

  // Another collider has touched a collider of this node, or a collider that belongs to this node's body. Contacts are
  // reported even if neither node has a body.
  virtual void WhenMet(Ref<Collider>) {}
  virtual void WhileMet(Ref<Collider>) {}  // in every physics step while they touch
  virtual void WhenParted(Ref<Collider>) {}

  // Touches, once EnableTouchInput has been called. The component follows one finger at a time. If that finger is
  // resting when another one goes down, the component follows the new finger instead, unless the resting one has swiped
  // before and KeepsFinger() returns true. Each HandleFingerDown is followed by a HandleFingerUp, also when the
  // component changes to another finger, but not after IgnoreFinger().
  virtual void HandleFingerDown(const Finger&) {}
  virtual void HandleFingerUpdate(const Finger&) {}  // in every frame, moved or not
  virtual void HandleFingerUp(const Finger&) {}
  virtual bool KeepsFinger() const { return false; }
  // For use in these functions: ignores the current finger from now on, so the next one that goes down is reported at
  // once
  void IgnoreFinger();
  void UseFinger();  // for use in these functions: marks the current touch as used, see EarlyFingers
  // For use in these functions: follows another finger that is moving, and returns it. Empty if there is none.
  std::optional<Finger> FollowMovingFinger(const Finger& from);

 private:
  friend struct inside::ComponentState;
  std::uint32_t number_;  // unique id
  bool isEnabled_ = true;
  inside::ComponentState* state_;  // the engine's bookkeeping for this component
};

// Write COMPONENT(X); after a class X, so that scenes can attach it by name.
#define COMPONENT(Type) static const ::engine::inside::Registered registered##Type(#Type, ::engine::inside::New<Type>)

}  // namespace engine
#endif
