// The game's version. Increase it for every release. Versions are compared as text.
#ifndef DATA_VERSION_H
#define DATA_VERSION_H

#include <string_view>

constexpr std::string_view productName = "Calmo";
constexpr std::string_view appVersion = "1.0.0";
constexpr int buildNumber = 1;

#endif
