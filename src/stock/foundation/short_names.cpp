#include "stock/foundation/short_names.h"

#include "engine/geometry.h"
#include "stock/foundation/text_edits.h"

void EngineExtension::LookAt2D(Node thing, Vec target) {
  Vec position = thing.Position(), way{target.x - position.x, 0, target.y - position.z};
  if (Length(way) > 0) thing.SetAngles(AnglesToward(way));
}

void EngineExtendtions::ResetTransform(Node thing) {
  thing.SetLocalPosition({0, 0, 0});
  thing.SetLocalAngles({0, 0, 0});
  thing.SetScale(1);
}

Node EngineExtendtions::AddEmptyChild(Node thing, std::string_view name) {
  Node child = thing.Create(name);
  child.SetObjectLayer(thing.ObjectLayer());
  return child;
}

void EngineExtendtions::AddChild(Node parent, Ref<ScreenRect> child) {
  child.SetParent(parent);
  ResetTransform(child);
  Rect room = parent.Add<ScreenRect>()->Inside();
  child->SetSize(Vec(room.width, room.height));
  child.SetLocalPosition(room.Centre() - child->Inside().Centre());
}

Node EngineExtendtions::FindChildIf(Node thing, std::string_view name) {
  Node child = name.empty() ? Node() : thing.Child(name);
  return child ? child : AddEmptyChild(thing, name);
}

Vec QZCommon::VectorExtensions::Parse(const std::vector<std::string>& values) {
  return Parse(values.at(0) + "," + values.at(1) + "," + values.at(2));
}
Vec QZCommon::VectorExtensions::Parse(std::string_view text) { return Parse(Str::ParseNumbers(text, ',')); }
std::string QZCommon::VectorExtensions::ToDotString(Vec v) {
  return Str::ToText(v.x) + "," + Str::ToText(v.y) + "," + Str::ToText(v.z);
}
