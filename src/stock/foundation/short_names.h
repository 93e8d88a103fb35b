// Shorthands for common node operations: set one coordinate, get or add a component, find or create a child.
#ifndef STOCK_FOUNDATION_SHORT_NAMES_H
#define STOCK_FOUNDATION_SHORT_NAMES_H

#include "foundation/engine_extension.h"

namespace EngineExtension {

inline void SetPositionX(Node thing, float x) { thing.SetPosition({.x = x}); }
inline void SetPositionY(Node thing, float y) { thing.SetPosition({.y = y}); }
inline void SetPositionZ(Node thing, float z) { thing.SetPosition({.z = z}); }
inline void SetLocalPositionX(Node thing, float x) { thing.SetLocalPosition({.x = x}); }
inline void SetLocalPositionY(Node thing, float y) { thing.SetLocalPosition({.y = y}); }
inline void SetLocalPositionZ(Node thing, float z) { thing.SetLocalPosition({.z = z}); }
inline void SetLocalScaleX(Node thing, float x) { thing.SetScale({.x = x}); }
inline void SetLocalScaleY(Node thing, float y) { thing.SetScale({.y = y}); }
inline void SetLocalScaleZ(Node thing, float z) { thing.SetScale({.z = z}); }

inline void AddPositionX(Node thing, float x) { SetPositionX(thing, thing.Position().x + x); }
inline void AddPositionY(Node thing, float y) { SetPositionY(thing, thing.Position().y + y); }
inline void AddPositionZ(Node thing, float z) { SetPositionZ(thing, thing.Position().z + z); }
inline void AddLocalPositionX(Node thing, float x) { SetLocalPositionX(thing, thing.LocalPosition().x + x); }
inline void AddLocalPositionZ(Node thing, float z) { SetLocalPositionZ(thing, thing.LocalPosition().z + z); }
inline void AddLocalScaleX(Node thing, float x) { SetLocalScaleX(thing, thing.Scale().x + x); }
inline void AddLocalScaleY(Node thing, float y) { SetLocalScaleY(thing, thing.Scale().y + y); }
inline void AddLocalScaleZ(Node thing, float z) { SetLocalScaleZ(thing, thing.Scale().z + z); }

template <class T> Ref<T> GetOrAddComponent(Node thing) { return thing.Add<T>(); }
inline bool InScene(Node thing) { return bool(thing); }
inline void SetLayerRecursively(Node thing, std::string_view layer) { thing.SetObjectLayer(layer); }

// For the ground plane: 2D x and y correspond to 3D x and z.
void LookAt2D(Node thing, Vec target);
inline Vec ToVector2(Vec v) { return {v.x, v.z}; }
inline Vec ToVector3(Vec v, float y = 0) { return {v.x, y, v.y}; }

}  // namespace EngineExtension

namespace EngineExtendtions {

void ResetTransform(Node thing);  // moves it to the parent's origin, without rotation and with scale 1
Node AddEmptyChild(Node thing, std::string_view name);  // the child gets its parent's object layer
void AddChild(Node parent, Ref<ScreenRect> child);      // resizes and moves the child so that it fills the parent
inline Node GetLastChild(Node thing) { return thing.Child(thing.ChildCount() - 1); }
Node FindChildIf(Node thing, std::string_view name);  // creates an empty child if there is none of that name
template <class T> Ref<T> GetComponentIf(Node thing) { return thing.Add<T>(); }
template <class T> Ref<T> FindChildComponentIf(Node thing, std::string_view name) {
  return FindChildIf(thing, name).Add<T>();
}

}  // namespace EngineExtendtions

namespace MonoExtensions {

template <class T> Ref<T> Must(Node thing) { return thing ? thing.Add<T>() : Ref<T>(); }
template <class T> void RemoveComponent(Node thing) {  // removes it at once, if there is one
  if (Ref<T> has = thing.Get<T>()) has.Remove();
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
