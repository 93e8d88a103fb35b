// Reads JSON files of the package by name: "PetConfig", "Dot/Level_3".
#ifndef DATA_LOCAL_DATA_H
#define DATA_LOCAL_DATA_H

#include "engine/store/record.h"

// Converts JSON text to a record, or returns the text itself if T is std::string. `name` is only for the log.
template <class T> std::optional<T> ReadAs(std::string_view text, std::string_view name) {
  if constexpr (std::same_as<T, std::string>) {
    return std::string(text);
  } else {
    std::string message;
    auto json = engine::Json::Parse(text, name, message);
    T record{};
    if (json && FromJson(*json, record)) return record;
    engine::LogWarning("Can't read " + (json ? std::string(name) : message));
    return std::nullopt;
  }
}

// Returns the text of a JSON file in the package. If there is no such file, logs a warning and returns empty.
std::optional<std::string> LoadLocalText(std::string_view fileName);
template <class T> std::optional<T> LoadLocalDatasSync(std::string_view fileName) {
  auto text = LoadLocalText(fileName);
  return text ? ReadAs<T>(*text, fileName) : std::nullopt;
}

#endif
