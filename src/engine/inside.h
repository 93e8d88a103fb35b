// Implementation of coroutines, callbacks and component fields. You don't need it to write a level.
#ifndef ENGINE_INSIDE_H
#define ENGINE_INSIDE_H

#include <any>
#include <coroutine>
#include <exception>

#include "engine/component.h"
#include "engine/store/enum_names.h"
#include "engine/touch/contacts.h"

namespace engine {

class Json;  // a value in a scene file or in the level table

namespace inside {

// ---- Coroutines

bool HasEnded(const Awaitable&);  // also true for an empty Awaitable
const std::any& AnswerOf(const Awaitable&);

struct Promise {
  explicit Promise(const Component* owner);
  template <class L, class... A>
  explicit Promise(const L& owner, const A&...) : Promise(static_cast<const Component*>(&owner)) {}

  std::suspend_never initial_suspend() noexcept { return {}; }
  struct Last {
    Promise& promise;
    bool await_ready() noexcept { return false; }
    void await_suspend(std::coroutine_handle<> here) noexcept { promise.End(here); }
    void await_resume() noexcept {}
  };
  Last final_suspend() noexcept { return {*this}; }
  void unhandled_exception();  // logs the exception, and stops the coroutines that await this one

  template <class T> struct Wait {
    Promise& promise;
    Awaitable until;
    bool isOurs;  // the awaited object is a temporary, which is stopped together with this coroutine
    bool await_ready() const { return HasEnded(until); }
    void await_suspend(std::coroutine_handle<> here) const { promise.Sleep(here, until, isOurs); }
    T await_resume() const {
      if constexpr (!std::is_void_v<T>) return std::any_cast<T>(AnswerOf(until));
    }
  };
  Wait<void> await_transform(Seconds time) { return {*this, After(time), true}; }
  Wait<void> await_transform(RealTime time) { return {*this, After(time), true}; }
  Wait<void> await_transform(FramePhase phase) { return {*this, After(phase), true}; }
  Wait<void> await_transform(Until until) { return {*this, After(std::move(until)), true}; }
  Wait<void> await_transform(Awaitable&& until) { return {*this, until, true}; }
  Wait<void> await_transform(const Awaitable& until) { return {*this, until, false}; }
  template <class T> Wait<T> await_transform(Answer<T>&& until) { return {*this, until, true}; }
  template <class T> Wait<T> await_transform(const Answer<T>& until) { return {*this, until, false}; }

  Awaitable After(Seconds) const;  // in game time, or in real time if the owner belongs to a screen
  Awaitable After(RealTime) const;
  Awaitable After(FramePhase) const;
  Awaitable After(Until) const;
  void Sleep(std::coroutine_handle<> here, const Awaitable& until, bool isOurs);
  void End(std::coroutine_handle<> here) noexcept;

  std::shared_ptr<Function> function;
  std::any answer;
  bool hasFailed = false;

 protected:
  std::shared_ptr<Process> Begun() const;
};

template <class T> struct PromiseOf : Promise {
  using Promise::Promise;
  Answer<T> get_return_object() { return Answer<T>(Begun()); }
  void return_value(T value) { answer = std::move(value); }
};
template <> struct PromiseOf<void> : Promise {
  using Promise::Promise;
  Sequence get_return_object() { return Sequence(Begun()); }
  void return_void() {}
};

template <class L> concept OfComponent = std::derived_from<std::remove_cvref_t<L>, Component>;
template <class A>
concept Value = !std::is_reference_v<A> && !std::is_pointer_v<A> && !std::same_as<A, std::string_view>;

std::shared_ptr<Process> Begin();
void End(const std::shared_ptr<Process>&, std::any answer);

// ---- Callbacks

std::function<bool()> IsAlive(const Component*);

// ---- Results of Child and FromScene: they convert to the type of the field

struct Found : Node {
  template <class T> operator Ref<T>() const { return *this ? Add<T>() : Ref<T>(); }
};

const Json* SettingOf(const Component&, const char* name);  // null if neither the scene nor the level table sets it
void Read(const Json&, bool&);
void Read(const Json&, int&);
void Read(const Json&, float&);
void Read(const Json&, std::string&);
void Read(const Json&, Vec&);    // [1, 2] or [1, 2, 3]
void Read(const Json&, Rect&);   // [x, y, width, height]
void Read(const Json&, Color&);  // "#D44A57"
void LogNotA(const char* what, const Json&);
inline void Read(const Json& from, Seconds& to) {
  float seconds = 0;
  Read(from, seconds);
  to = Seconds(seconds);
}

// Reads an enumeration value by its name: "InQuad"
template <class E> requires std::is_enum_v<E> void Read(const Json& from, E& to) {
  std::string name;
  Read(from, name);
  if (auto value = ValueNamed<E>(name)) to = *value;
  else LogNotA("one of the known names", from);
}
size_t Count(const Json&);
const Json& At(const Json&, size_t);
template <class T> void Read(const Json& from, std::vector<T>& to) {
  to.resize(Count(from));
  for (size_t i = 0; i < to.size(); i++) Read(At(from, i), to[i]);
}
template <class T> requires requires { T::Named(""); } void Read(const Json& from, T& to) {
  std::string name;
  Read(from, name);
  to = T::Named(name);
}

struct SceneValue {
  const Component* of;
  const char* name;
  template <class T> operator T() const {
    T value{};
    if (const Json* said = SettingOf(*of, name)) Read(*said, value);
    else LogError("The scene doesn't set \"" + std::string(name) + "\" of " + of->object.Name());
    return value;
  }
};
template <class D> struct Setting {
  const Component* of;
  const char* name;
  D otherwise;
  template <class T> operator T() const {
    T value = static_cast<T>(otherwise);
    if (const Json* said = SettingOf(*of, name)) Read(*said, value);
    return value;
  }
};

// A component class that scenes can attach by name. COMPONENT(X) links it into a hash table before main runs, without
// allocating memory.
struct Registered {
  Registered(const char* name, Component* (*make)());
  const std::string_view name;
  Component* (*const make)();
  const Registered* next;  // in the same hash bucket
};

}  // namespace inside

// A value that a coroutine awaits, and that other code supplies later. If Ask() is called again before Give(), the
// first answer never comes.
//   PendingAnswer<bool> choice_;   return choice_.Ask();   ...   choice_.Give(true);
template <class T> class PendingAnswer {
 public:
  Answer<T> Ask() { return Answer<T>(process_ = inside::Begin()); }
  void Give(T value) {
    if (process_) inside::End(std::exchange(process_, nullptr), std::move(value));
  }

 private:
  std::shared_ptr<inside::Process> process_;
};

template <class... A>
template <class F> requires std::invocable<F, A...> Callback<A...>::Callback(const Component* owner, F f)
    : f_(Keep([isAlive = inside::IsAlive(owner), f = std::move(f)](A... values) mutable {
        if (isAlive()) (void)f(values...);
      })) {}

template <class... A>
template <class C, class B, class R> requires std::derived_from<C, B>
Callback<A...>::Callback(C* owner, R (B::*f)(A...))
    : Callback(owner, [owner, f](A... values) { (void)(owner->*f)(values...); }) {}

inline inside::SceneValue Component::FromScene(const char* name) const { return {this, name}; }
template <class D> inside::Setting<D> Component::FromScene(const char* name, D otherwise) const {
  return {this, name, otherwise};
}

template <class T> Ref<T> Node::Get() const {
  for (Component* component : Components())
    if (T* found = dynamic_cast<T*>(component)) return found;
  return nullptr;
}
template <class T> Ref<T> Node::Add() const {
  if (Ref<T> has = Get<T>()) return has;
  return static_cast<T*>(Add(inside::New<T>));
}
template <class T> Ref<T> Node::GetInParents() const {
  for (Node node = *this; node; node = node.Parent())
    if (Ref<T> has = node.Get<T>()) return has;
  return nullptr;
}
template <class T> std::vector<Ref<T>> Node::All() const {
  std::vector<Ref<T>> all;
  for (Component* component : Components())
    if (T* found = dynamic_cast<T*>(component)) all.push_back(found);
  for (Node child : Children())
    for (Ref<T> below : child.All<T>()) all.push_back(below);
  return all;
}
template <class T> T* Ref<T>::operator->() const {
  MustHave(component_);
  return component_;
}
template <class T> void Ref<T>::Remove() const { RemoveComponent(component_); }

}  // namespace engine

template <class T, class L, class... A> struct std::coroutine_traits<engine::Answer<T>, L, A...> {
  static_assert(engine::inside::OfComponent<L>, "only member functions of a component can be coroutines");
  static_assert((engine::inside::Value<A> && ...), "a coroutine outlives its call: pass arguments by value");
  using promise_type = engine::inside::PromiseOf<T>;
};
#endif
