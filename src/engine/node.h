// Nodes: the objects that a scene consists of.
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
enum class Layer { Bottom, Default, Mid, UI, Top, Tool };  // draw order, from back to front

// A handle to an object in the scene, such as a named group of the picture. Converted to bool, a node is false if it is
// empty or its object is destroyed. Such a node has no parent, children or components; most other calls log an error,
// and abort the callback or coroutine that made them.
class Node {
 public:
  explicit operator bool() const;
  bool operator==(const Node&) const = default;

  // Position, rotation in degrees, and scale: reads, sets or animates them. The scale and all "Local" values are
  // relative to the parent.
  // clang-format off
  Vec Position() const;      void SetPosition(Axes) const;      Tween MoveTo(Axes, Seconds, Ease = {}) const;
  Vec LocalPosition() const; void SetLocalPosition(Axes) const; Tween LocalMoveTo(Axes, Seconds, Ease = {}) const;
  Vec Angles() const;        void SetAngles(Axes) const;        Tween RotateTo(Axes, Seconds, Ease = {}) const;
  Vec LocalAngles() const;   void SetLocalAngles(Axes) const;   Tween LocalRotateTo(Axes, Seconds, Ease = {}) const;
  Vec Scale() const;         void SetScale(Axes) const;         Tween ScaleTo(Axes, Seconds, Ease = {}) const;
                             void SetScale(float) const;        Tween ScaleTo(float, Seconds, Ease = {}) const;
  // clang-format on
  void StopTweens() const;  // stops all tweens that change this node: also rotations, fades and the like
  Vec WorldScale() const;   // includes the scales of all parents
  Vec ToLocal(Vec worldPoint) const;
  Vec ToWorld(Vec localPoint) const;
  Vec DirectionToLocal(Vec worldDirection) const;  // converts a vector: the node's position doesn't matter
  Vec DirectionToWorld(Vec localDirection) const;  // {0, 1} returns where the node's upper side points

  // Appearance
  void Show() const;
  // Hides the node and its descendants, so they can't be touched; running tweens and coroutines go on
  void Hide() const;
  void Show(bool isShown) const { isShown ? Show() : Hide(); }
  bool IsShown() const;
  Vec SpriteSize() const;  // size of the image itself, before any scaling
  Rect Bounds() const;     // bounds of the image in world space
  void SetSprite(std::string_view path) const;
  void SetSprite(const draw::Picture&) const;  // an image created while the game runs
  void SetColor(Color) const;
  Tween ColorTo(Color, Seconds, Ease = {}) const;
  void SetAlpha(float) const;  // also affects all its children
  Tween FadeTo(float alpha, Seconds, Ease = {}) const;
  // Shows only what lies inside the image of the `shape` node or, if that node has no image, inside its collider. The
  // shape node may be hidden. After several calls, only what lies inside all the shapes is visible. Masks don't affect
  // the node's children.
  void MaskInside(Node shape) const;
  void MaskOutside(Node shape) const;  // shows only what lies outside this shape
  void RemoveMasks() const;
  engine::Layer Layer() const;
  void SetLayer(engine::Layer) const;
  int Order() const;         // draw order within the layer, from back to front
  void SetOrder(int) const;  // the node's descendants are drawn together with it, as one block

  // Name, parent and children
  std::string Name() const;
  void SetName(std::string_view) const;
  bool NameContains(std::string_view word) const;
  Node Parent() const;
  void SetParent(Node) const;          // keeps its position, rotation and size in the world
  void SetParentLocally(Node) const;   // keeps its position, rotation and scale relative to the parent
  std::vector<Node> Children() const;  // only the direct ones
  int ChildCount() const;
  Node Child(int index) const;
  Node Child(std::string_view path) const;  // searches all descendants; use "Cabinet/Up" if several are called "Up"
  int Index() const;                        // position among the children of its parent
  void SetIndex(int) const;
  Node Create(std::string_view name) const;       // adds an empty child
  Node CreateCopy(Node original) const;           // adds a copy of that node as a child
  Node CreateFrom(std::string_view scene) const;  // adds a whole scene as a child
  void Destroy(Seconds delay = {}) const;

  // Labels: a tag, and an object layer, which hit tests, physics and cameras can ignore
  std::string Tag() const;
  void SetTag(std::string_view) const;
  std::string ObjectLayer() const;
  void SetObjectLayer(std::string_view) const;  // also sets it for all descendants

  // Components
  template <class T> Ref<T> Get() const;               // empty if the node has no T
  template <class T> Ref<T> Add() const;               // the existing T, or a new one
  template <class T> Ref<T> GetInParents() const;      // the T of this node, or of the nearest parent that has one
  template <class T> std::vector<Ref<T>> All() const;  // every T of the node and its descendants, including hidden ones

 protected:
  void MustHave(const Component*) const;
  void RemoveComponent(Component*) const;

 private:
  friend struct inside::Object;
  const std::vector<Component*>& Components() const;
  Component* Add(Component* (*make)()) const;

  inside::Object* object_ = nullptr;
  std::uint32_t generation_ = 0;
};

Node Scene();  // the root of all nodes

// A handle to a node and to one of its components. The dot calls functions of the node, the arrow those of the
// component.
//   shaver_.Hide();   shaver_->PutBack();
template <class T> class Ref : public Node {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* component) : Node(component->object), component_(component) {}
  T* operator->() const;
  void Remove() const;  // removes the component, not the node

 private:
  T* component_ = nullptr;
};

}  // namespace engine
#endif
