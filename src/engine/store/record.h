// Reads and writes structs as JSON. RECORD names the members, in the order in which they are written:
//
//   struct Pet {
//     std::string name;
//     float scale = 1;
//     std::vector<Food> meals;
//     RECORD(name, scale, meals)
//   };
//
//   Pet pet;
//   FromJson(json, pet);      members that the JSON doesn't contain keep their value
//   json = ToJson(pet);
//
// Members can be numbers, texts, enumerations, Vec, Color, other records, and Json for values of any type; also lists,
// maps and optionals of these. Seconds can only be read. For other types, write a FromJson and a ToJson.
#ifndef ENGINE_STORE_RECORD_H
#define ENGINE_STORE_RECORD_H

#include "engine/store/enum_names.h"
#include "engine/store/json.h"
#include "engine/values.h"

#define RECORD(...)                                              \
  void GiveMembers(auto&& to) { to(#__VA_ARGS__, __VA_ARGS__); } \
  void GiveMembers(auto&& to) const { to(#__VA_ARGS__, __VA_ARGS__); }

namespace engine {

// Returns false if the value has another type; numbers and texts then stay unchanged. In a record, a wrong type logs an
// error.
bool FromJson(const Json& from, bool& to);
bool FromJson(const Json& from, int& to);
bool FromJson(const Json& from, std::int64_t& to);
bool FromJson(const Json& from, float& to);
bool FromJson(const Json& from, double& to);
bool FromJson(const Json& from, std::string& to);
bool FromJson(const Json& from, Seconds& to);
bool FromJson(const Json& from, Vec& to);    // {x, y, z} or [x, y, z]
bool FromJson(const Json& from, Color& to);  // {r, g, b, a} or "#D44A57"
bool FromJson(const Json& from, Json& to);

Json ToJson(Vec);
Json ToJson(Color);

namespace inside {

template <class T> concept Record = requires(T value) { value.GiveMembers([](auto&&...) {}); };
template <class T> concept Map = requires { typename T::mapped_type; };
template <class T> concept Optional = requires(T value) { value.has_value(); };

std::string_view NextName(std::string_view& names);
void LogWrongKind(const Json&, std::string_view name);

}  // namespace inside

template <class T> bool FromJson(const Json& from, T& to) {
  if constexpr (inside::Record<T>) {
    to.GiveMembers([&from](std::string_view names, auto&... members) {
      auto read = [&from](std::string_view name, auto& member) {
        const Json* said = from.Find(name);
        if (said && !FromJson(*said, member)) inside::LogWrongKind(*said, name);
      };
      (read(inside::NextName(names), members), ...);
    });
    return from.IsObject();
  } else if constexpr (std::is_enum_v<T>) {
    auto value = from.Text() ? ValueNamed<T>(*from.Text()) : std::nullopt;
    if (value) to = *value;
    return value.has_value();
  } else if constexpr (inside::Optional<T>) {
    typename T::value_type value{};
    bool isRight = from.IsNull() || FromJson(from, value);
    if (from.IsNull()) to.reset();
    else if (isRight) to = std::move(value);
    return isRight;
  } else if constexpr (inside::Map<T>) {
    if (!from.IsObject()) return false;
    to.clear();
    bool isRight = true;
    for (const Json::Member& member : from.AllMembers()) {
      member.value.MarkRead();
      isRight &= FromJson(member.value, to[member.name]);
    }
    return isRight;
  } else {
    if (!from.IsList()) return false;
    to.clear();
    bool isRight = true;
    for (const Json& item : from.Items()) {
      typename T::value_type value{};
      isRight &= FromJson(item, value);
      to.push_back(std::move(value));
    }
    return isRight;
  }
}

template <class T> Json ToJson(const T& from) {
  if constexpr (std::convertible_to<const T&, Json>) {
    return from;
  } else if constexpr (inside::Record<T>) {
    Json to = Json::Object();
    from.GiveMembers([&to](std::string_view names, const auto&... members) {
      ((to[inside::NextName(names)] = ToJson(members)), ...);
    });
    return to;
  } else if constexpr (std::is_enum_v<T>) {
    return NameOf(from);
  } else if constexpr (inside::Optional<T>) {
    return from ? ToJson(*from) : Json();
  } else if constexpr (inside::Map<T>) {
    Json to = Json::Object();
    for (const auto& [name, value] : from) to[name] = ToJson(value);
    return to;
  } else {
    Json to = Json::List();
    for (const auto& item : from) to.Add(ToJson(item));
    return to;
  }
}

}  // namespace engine
#endif
