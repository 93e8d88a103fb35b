// More types for EngineSetting, the store of saved preferences.
#ifndef STOCK_DATA_KEPT_OBJECTS_H
#define STOCK_DATA_KEPT_OBJECTS_H

#include "data/engine_setting.h"
#include "engine/store/cipher.h"
#include "engine/store/record.h"

namespace EngineSetting {

inline void SetBool(std::string_view key, bool value) { SetInt(key, value); }

// Stores records as JSON in Base64. If `otherwise` is empty, GetObject reads nothing and returns an empty value.
template <class T> std::optional<T> GetObject(std::string_view key, const std::optional<T>& otherwise) {
  auto text = otherwise ? FromBase64(GetString(key)) : std::nullopt;
  std::string message;
  auto json = text ? Json::Parse(*text, key, message) : std::nullopt;
  T object{};
  return json && FromJson(*json, object) ? std::optional(std::move(object)) : otherwise;
}
template <class T> void SetObject(std::string_view key, const T& object) {
  SetString(key, ToBase64(Json(ToJson(object)).ToText()));
}

}  // namespace EngineSetting

#endif
