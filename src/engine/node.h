// The things of a scene.
#ifndef ENGINE_NODE_H
#define ENGINE_NODE_H

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/tween.h"

namespace engine {

namespace draw {
struct Picture;
}
namespace inside {
struct Object;
}
template <class T> class Ref;
enum class Layer { Bottom, Default, Mid, UI, Top, Tool };  // back to front

// A thing of the scene: a named group of its picture, or a copy of one. A small handle, false once the thing is gone.
// A gone thing has no family and no components. Whatever else is asked of it is an error: it is logged, and ends the
// function that asked.
class Node {
 public:
  explicit operator bool() const;
  bool operator==(const Node&) const = default;

  // Its place, its angles and its size: now, at once, over time. "Local" ones are seen from its parent.
  // clang-format off
  Vec Position() const;      void SetPosition(Axes) const;      Tween MoveTo(Axes, Seconds, Ease = {}) const;
  Vec LocalPosition() const; void SetLocalPosition(Axes) const; Tween LocalMoveTo(Axes, Seconds, Ease = {}) const;
  Vec Angles() const;        void SetAngles(Axes) const;        Tween RotateTo(Axes, Seconds, Ease = {}) const;
  Vec LocalAngles() const;   void SetLocalAngles(Axes) const;   Tween LocalRotateTo(Axes, Seconds, Ease = {}) const;
  Vec Scale() const;         void SetScale(Axes) const;         Tween ScaleTo(Axes, Seconds, Ease = {}) const;
                             void SetScale(float) const;        Tween ScaleTo(float, Seconds, Ease = {}) const;
  // clang-format on
  void StopTweens() const;  // and turning, growing, fading
  Vec WorldScale() const;   // as large as all above it make it
  Vec ToLocal(Vec worldPoint) const;
  Vec ToWorld(Vec localPoint) const;
  Vec DirectionToLocal(Vec worldDirection) const;  // wherever it begins
  Vec DirectionToWorld(Vec localDirection) const;  // {0, 1}: what is up for the thing

  // Its picture
  void Show() const;
  void Hide() const;  // neither seen nor touched; whatever has begun goes on
  void Show(bool isShown) const { isShown ? Show() : Hide(); }
  bool IsShown() const;
  Vec SpriteSize() const;  // of the picture itself, before any scale
  Rect Bounds() const;     // around the picture as it stands in the world
  void SetSprite(std::string_view path) const;
  void SetSprite(const draw::Picture&) const;  // one made while the game runs
  void SetColor(Color) const;
  Tween ColorTo(Color, Seconds, Ease = {}) const;
  void SetAlpha(float) const;  // of it and all below it
  Tween FadeTo(float alpha, Seconds, Ease = {}) const;
  void MaskInside(Node shape) const;   // only what lies within that shape is seen, within all if it gets
  void MaskOutside(Node shape) const;  // several; or only what lies around it. The shape is that of its
  void RemoveMasks() const;            // picture, else of its collider, and it needn't be seen itself
  engine::Layer Layer() const;
  void SetLayer(engine::Layer) const;
  int Order() const;         // within the layer, from back to front
  void SetOrder(int) const;  // all below it comes along

  // Its family
  std::string Name() const;
  void SetName(std::string_view) const;
  bool NameContains(std::string_view word) const;
  Node Parent() const;
  void SetParent(Node) const;          // it stays where it is seen
  void SetParentLocally(Node) const;   // it stands there as it stood in its old one
  std::vector<Node> Children() const;  // the direct ones
  int ChildCount() const;
  Node Child(int index) const;
  Node Child(std::string_view path) const;  // at any depth; "Cabinet/Up" where two are called "Up"
  int Index() const;                        // among its parent's children
  void SetIndex(int) const;
  Node Create(std::string_view name) const;       // a new child: an empty one,
  Node CreateCopy(Node original) const;           // one like another,
  Node CreateFrom(std::string_view scene) const;  // or a whole scene
  void Destroy(Seconds delay = {}) const;

  // Words for whoever looks for it: a tag, and the group that picks, bodies and cameras may leave out
  std::string Tag() const;
  void SetTag(std::string_view) const;
  std::string ObjectLayer() const;
  void SetObjectLayer(std::string_view) const;  // all below it comes along

  // Its components
  template <class T> Ref<T> Get() const;               // nothing if it has no T
  template <class T> Ref<T> Add() const;               // a new one if it has no T
  template <class T> Ref<T> GetInParents() const;      // its own, or that of the nearest thing it is part of
  template <class T> std::vector<Ref<T>> All() const;  // its own and those of all below it, also of hidden things

 protected:
  void MustHave(const Component*) const;
  void RemoveComponent(Component*) const;

 private:
  friend struct inside::Object;
  const std::vector<Component*>& Components() const;
  Component* Add(Component* (*make)()) const;

  inside::Object* object_ = nullptr;
  std::uint32_t life_ = 0;
};

Node Scene();  // everything is below this

// A thing and its component: the dot speaks to the thing, the arrow to the component.
//   shaver_.Hide();   shaver_->PutAway();
template <class T> class Ref : public Node {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* component) : Node(component->object), component_(component) {}
  T* operator->() const;
  void Remove() const;  // the component alone; the thing stays

 private:
  T* component_ = nullptr;
};

}  // namespace engine
#endif
