#include "engine/store/enum_names.h"

#include <algorithm>
#include <cctype>

namespace engine::inside {

// The signature is what clang writes for __PRETTY_FUNCTION__: "... [values = <engine::Ease::OutQuad,
// engine::Ease::Linear, (engine::Ease)2>]". A value in parentheses has no name.
EnumNames::EnumNames(std::string_view signature) {
  signature.remove_prefix(signature.find("<") + 1);
  while (!signature.empty()) {
    std::string_view value = signature.substr(0, signature.find_first_of(",>"));
    signature.remove_prefix(std::min(signature.size(), value.size() + 2));
    std::string_view name = value.substr(value.rfind(':') + 1);  // "(anonymous namespace)::" may come before the name
    names_.push_back(name.find(')') == name.npos ? name : "");
  }
}

std::string_view EnumNames::NameOf(int value) const {
  return value >= 0 && value < int(names_.size()) ? names_[value] : "";
}

std::optional<int> EnumNames::ValueOf(std::string_view name) const {
  auto found = std::ranges::find(names_, name);
  return name.empty() || found == names_.end() ? std::nullopt : std::optional(int(found - names_.begin()));
}

}  // namespace engine::inside
