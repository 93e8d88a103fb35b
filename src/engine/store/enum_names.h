// Names of enumeration values for scenes, tables and saved data. They are the same as in the code:
//   NameOf(Ease::InQuad) is "InQuad", ValueNamed<Ease>("InQuad") is Ease::InQuad
#ifndef ENGINE_STORE_ENUM_NAMES_H
#define ENGINE_STORE_ENUM_NAMES_H

#include <optional>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

namespace inside {

class EnumNames {
 public:
  explicit EnumNames(std::string_view signature);
  std::string_view NameOf(int value) const;  // "" if the value has no name
  std::optional<int> ValueOf(std::string_view name) const;

 private:
  std::vector<std::string_view> names_;
};

template <auto... values> constexpr std::string_view Signature() { return __PRETTY_FUNCTION__; }
template <class E, int... values> std::string_view SignatureOf(std::integer_sequence<int, values...>) {
  return Signature<E(values)...>();
}
template <class E> const EnumNames& NamesOf() {
  constexpr int most = 300;
  static_assert(Signature<E(most)>().find(")300") != std::string_view::npos, "this enumeration has too many values");
  static const EnumNames names(SignatureOf<E>(std::make_integer_sequence<int, most>()));
  return names;
}

}  // namespace inside

template <class E> requires std::is_enum_v<E> std::string_view NameOf(E value) {
  return inside::NamesOf<E>().NameOf(int(value));
}

template <class E> requires std::is_enum_v<E> std::optional<E> ValueNamed(std::string_view name) {
  auto value = inside::NamesOf<E>().ValueOf(name);
  return value ? std::optional(E(*value)) : std::nullopt;
}

}  // namespace engine
#endif
