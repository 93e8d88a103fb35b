#include "engine/store/record.h"

#include <limits>

namespace engine {

namespace {

// Reads {x: 1, y: 2} or [1, 2]. Numbers that are missing keep their value.
bool ReadNumbers(const Json& from, std::initializer_list<std::pair<const char*, float*>> to) {
  size_t place = 0;
  bool isRight = from.IsObject() || (from.IsList() && from.Items().size() <= to.size());
  for (auto [name, number] : to) {
    const Json* said = from.IsObject() ? from.Find(name) : place < from.Items().size() ? &from.Items()[place] : nullptr;
    if (said && isRight) isRight = FromJson(*said, *number);
    place++;
  }
  return isRight;
}

Json WriteNumbers(std::initializer_list<std::pair<const char*, float>> from) {
  Json to = Json::Object();
  for (auto [name, number] : from) to[name] = number;
  return to;
}

void MarkAllRead(const Json& tree) {
  tree.MarkRead();
  for (const Json& item : tree.Items()) MarkAllRead(item);
  for (const Json::Member& member : tree.AllMembers()) MarkAllRead(member.value);
}

template <class T> bool Take(const std::optional<T>& said, T& to) {
  if (said) to = *said;
  return said.has_value();
}

}  // namespace

bool FromJson(const Json& from, bool& to) { return Take(from.Bool(), to); }
bool FromJson(const Json& from, std::int64_t& to) { return Take(from.Int(), to); }
bool FromJson(const Json& from, double& to) { return Take(from.Double(), to); }

bool FromJson(const Json& from, int& to) {
  auto whole = from.Int();
  bool fits = whole && *whole >= std::numeric_limits<int>::min() && *whole <= std::numeric_limits<int>::max();
  if (fits) to = int(*whole);
  return fits;
}

bool FromJson(const Json& from, float& to) {
  auto real = from.Double();
  if (real) to = float(*real);
  return real.has_value();
}

bool FromJson(const Json& from, std::string& to) {
  if (from.Text()) to = *from.Text();
  return from.Text() != nullptr;
}

bool FromJson(const Json& from, Seconds& to) {
  auto real = from.Double();
  if (real) to = Seconds(float(*real));
  return real.has_value();
}

bool FromJson(const Json& from, Vec& to) { return ReadNumbers(from, {{"x", &to.x}, {"y", &to.y}, {"z", &to.z}}); }

bool FromJson(const Json& from, Color& to) {
  if (from.Text()) to = Color(from.Text()->c_str());
  return from.Text() || ReadNumbers(from, {{"r", &to.r}, {"g", &to.g}, {"b", &to.b}, {"a", &to.a}});
}

bool FromJson(const Json& from, Json& to) {
  MarkAllRead(from);
  to = from;
  return true;
}

Json ToJson(Vec v) { return WriteNumbers({{"x", v.x}, {"y", v.y}, {"z", v.z}}); }
Json ToJson(Color c) { return WriteNumbers({{"r", c.r}, {"g", c.g}, {"b", c.b}, {"a", c.a}}); }

std::string_view inside::NextName(std::string_view& names) {
  std::string_view name = names.substr(0, names.find(','));
  names.remove_prefix(std::min(names.size(), name.size() + 2));
  return name;
}

void inside::LogWrongKind(const Json& said, std::string_view name) {
  if (!said.IsNull()) LogError(said.Where() + ": \"" + std::string(name) + "\" has the wrong type");
}

}  // namespace engine
