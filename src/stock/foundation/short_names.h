// Shorthands for common node operations: set one coordinate, get or add a component, find or create a child.
#ifndef STOCK_FOUNDATION_SHORT_NAMES_H
#define STOCK_FOUNDATION_SHORT_NAMES_H

#include "foundation/engine_extension.h"

namespace EngineExtension {

inline void SetPositionX(Node node, float x) { node.SetPosition({.x = x}); }
inline void SetPositionY(Node node, float y) { node.SetPosition({.y = y}); }
inline void SetPositionZ(Node node, float z) { node.SetPosition({.z = z}); }
inline void SetLocalPositionX(Node node, float x) { node.SetLocalPosition({.x = x}); }
inline void SetLocalPositionY(Node node, float y) { node.SetLocalPosition({.y = y}); }
inline void SetLocalPositionZ(Node node, float z) { node.SetLocalPosition({.z = z}); }
inline void SetLocalScaleX(Node node, float x) { node.SetScale({.x = x}); }
inline void SetLocalScaleY(Node node, float y) { node.SetScale({.y = y}); }
inline void SetLocalScaleZ(Node node, float z) { node.SetScale({.z = z}); }

inline void AddPositionX(Node node, float x) { SetPositionX(node, node.Position().x + x); }
inline void AddPositionY(Node node, float y) { SetPositionY(node, node.Position().y + y); }
inline void AddPositionZ(Node node, float z) { SetPositionZ(node, node.Position().z + z); }
inline void AddLocalPositionX(Node node, float x) { SetLocalPositionX(node, node.LocalPosition().x + x); }
inline void AddLocalPositionZ(Node node, float z) { SetLocalPositionZ(node, node.LocalPosition().z + z); }
inline void AddLocalScaleX(Node node, float x) { SetLocalScaleX(node, node.Scale().x + x); }
inline void AddLocalScaleY(Node node, float y) { SetLocalScaleY(node, node.Scale().y + y); }
inline void AddLocalScaleZ(Node node, float z) { SetLocalScaleZ(node, node.Scale().z + z); }

template <class T> Ref<T> GetOrAddComponent(Node node) { return node.Add<T>(); }
inline bool InScene(Node node) { return bool(node); }
inline void SetLayerRecursively(Node node, std::string_view layer) { node.SetObjectLayer(layer); }

// For the ground plane: 2D x and y correspond to 3D x and z.
void LookAt2D(Node node, Vec target);
inline Vec ToVector2(Vec v) { return {v.x, v.z}; }
inline Vec ToVector3(Vec v, float y = 0) { return {v.x, y, v.y}; }

}  // namespace EngineExtension

namespace EngineExtendtions {

void ResetTransform(Node node);  // moves it to the parent's origin, without rotation and with scale 1
Node AddEmptyChild(Node node, std::string_view name);  // the child gets its parent's object layer
void AddChild(Node parent, Ref<ScreenRect> child);     // resizes and moves the child so that it fills the parent
inline Node GetLastChild(Node node) { return node.Child(node.ChildCount() - 1); }
Node FindChildIf(Node node, std::string_view name);  // creates an empty child if there is none of that name
template <class T> Ref<T> GetComponentIf(Node node) { return node.Add<T>(); }
template <class T> Ref<T> FindChildComponentIf(Node node, std::string_view name) {
  return FindChildIf(node, name).Add<T>();
}

}  // namespace EngineExtendtions

namespace MonoExtensions {

template <class T> Ref<T> Must(Node node) { return node ? node.Add<T>() : Ref<T>(); }
template <class T> void RemoveComponent(Node node) {  // removes it at once, if there is one
  if (Ref<T> has = node.Get<T>()) has.Remove();
}

}  // namespace MonoExtensions

namespace QZCommon::VectorExtensions {

// Makes a Vec from three numbers, or from a text like "1,2,3". Throws if there are fewer than three.
template <class T> requires std::is_arithmetic_v<T> Vec Parse(const std::vector<T>& values) {
  return {values.at(0), values.at(1), values.at(2)};
}
Vec Parse(const std::vector<std::string>& values);
Vec Parse(std::string_view text);
inline std::vector<float> ToFloatArray(Vec v) { return {v.x, v.y, v.z}; }
inline std::vector<int> ToIntArray(Vec v) { return {int(v.x), int(v.y), int(v.z)}; }
std::string ToDotString(Vec v);

}  // namespace QZCommon::VectorExtensions

#endif
