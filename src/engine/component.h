// What things do: the base of levels, tools and screens.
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
struct Life;
template <class D> struct Setting;
}  // namespace inside

// Those that went down before a component listens. They come as soon as it does, if they move, or else once they do.
// Touches that another component has used don't come: a stroke that finishes one step must not begin the next.
struct EarlyFingers {
  std::uint64_t afterCount = 0;  // but only those that have gone down after so many
  bool takeThings = false;  // all the way from what they went down on, moving or not; else from where they are by then
  bool takeUsed = false;    // used touches come, too
};

class Component {
 public:
  Component();  // made by the engine
  virtual ~Component();
  Component(const Component&) = delete;

  const Node object;  // the thing it sits on

  void SetEnabled(bool);  // off: its functions below rest; a collider isn't felt, a button does nothing
  bool IsEnabled() const { return isEnabled_; }
  void EnableTouchInput(EarlyFingers = {});
  void DismissTouchInput();

 protected:
  // Every field says where it comes from: the picture, or the scene's text and the level table.
  //   Node lid_ = Child("Lid");                       if there is none, an error is logged, and it is an empty thing
  //   Ref<Puppet> alpaca_ = Child("Alpaca");          a Puppet is added if it has none
  //   Seconds pause_ = FromScene("pause", 0.5s);    unless something else is said there
  //   Vec start_ = FromScene("start");              if nothing is said there, an error is logged
  inside::Found Child(std::string_view path) const;
  inside::SceneValue FromScene(const char* name) const;
  template <class D> inside::Setting<D> FromScene(const char* name, D otherwise) const;

  // Does it later, unless it is gone or stopped by then
  Awaitable After(Seconds, std::function<void()>) const;

  // Called by the engine while the thing is shown
  virtual void BeforeFirstFrame() {}
  virtual void EveryFrame(Seconds);
  virtual void EveryPhysicsStep(Seconds);
  virtual void AfterMoves(Seconds);  // in every frame, when all that moves has moved
  virtual void DrawDebug() {}        // while the debug view is on

  virtual void WhenShown() {}  // again: it was hidden, or off
  virtual void WhenHidden() {}
  virtual void WhenDestroyed() {}  // what it has begun ends by itself

  // Its thing is a copy. What the original has been told since it was made, this one takes over:
  //   void CopyFrom(const Component& original) override { CopyFields(original, &Lamp::color_, &Lamp::isLit_); }
  virtual void CopyFrom(const Component&) {}
  template <class C, class... Fields> void CopyFields(const Component& original, Fields C::*... fields) {
    ((static_cast<C*>(this)->*fields = static_cast<const C&>(original).*fields), ...);
  }

  // Another collider has met one of its own thing, or one that belongs to its body. None is needed.
  virtual void WhenMet(Ref<Collider>) {}
  virtual void WhileMet(Ref<Collider>) {}  // at every physics step
  virtual void WhenParted(Ref<Collider>) {}

  // The same, from EnableTouchInput on. They follow one finger at a time, and always hear of its lifting. One that only
  // rests there gives way to the next that goes down, unless it has moved and they HoldOn to what it carries.
  virtual void HandleFingerDown(const Finger&) {}
  virtual void HandleFingerUpdate(const Finger&) {}  // in every frame, moved or not
  virtual void HandleFingerUp(const Finger&) {}
  virtual bool KeepsFinger() const { return false; }
  void IgnoreFinger();  // for them: this one has done all it can, and the next is heard at once
  void UseFinger();     // marks the touch that they follow as used: see EarlyFingers
  // Also for them: they follow another that is on the move, if there is one. Brings that.
  std::optional<Finger> FollowMovingFinger(const Finger& from);

 private:
  friend struct inside::Life;
  std::uint32_t number_;  // no two have the same
  bool isEnabled_ = true;
  inside::Life* life_;  // what the engine keeps about it
};

// After a class, it makes the class known to scenes.
#define COMPONENT(Type) static const ::engine::inside::Registered registered##Type(#Type, ::engine::inside::New<Type>)

}  // namespace engine
#endif
