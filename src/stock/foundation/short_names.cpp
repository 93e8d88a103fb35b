#include "stock/foundation/short_names.h"

#include "engine/geometry.h"
#include "stock/foundation/text_edits.h"

void EngineExtension::LookAt2D(Node node, Vec target) {
  Vec position = node.Position(), way{target.x - position.x, 0, target.y - position.z};
  if (Length(way) > 0) node.SetAngles(AnglesToward(way));
}

void EngineExtendtions::ResetTransform(Node node) {
  node.SetLocalPosition({0, 0, 0});
  node.SetLocalAngles({0, 0, 0});
  node.SetScale(1);
}

Node EngineExtendtions::AddEmptyChild(Node node, std::string_view name) {
  Node child = node.Create(name);
  child.SetObjectLayer(node.ObjectLayer());
  return child;
}

void EngineExtendtions::AddChild(Node parent, Ref<ScreenRect> child) {
  child.SetParent(parent);
  ResetTransform(child);
  Rect room = parent.Add<ScreenRect>()->LocalRect();
  child->SetSize(Vec(room.width, room.height));
  child.SetLocalPosition(room.Centre() - child->LocalRect().Centre());
}

Node EngineExtendtions::FindChildIf(Node node, std::string_view name) {
  Node child = name.empty() ? Node() : node.Child(name);
  return child ? child : AddEmptyChild(node, name);
}

Vec QZCommon::VectorExtensions::Parse(const std::vector<std::string>& values) {
  return Parse(values.at(0) + "," + values.at(1) + "," + values.at(2));
}
Vec QZCommon::VectorExtensions::Parse(std::string_view text) { return Parse(Str::ParseNumbers(text, ',')); }
std::string QZCommon::VectorExtensions::ToDotString(Vec v) {
  return Str::ToText(v.x) + "," + Str::ToText(v.y) + "," + Str::ToText(v.z);
}
