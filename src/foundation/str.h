// Texts: finding, cutting, padding, replacing. Lengths and places count bytes, so names and keys are what it is for.
#ifndef FOUNDATION_STR_H
#define FOUNDATION_STR_H

#include <string>
#include <string_view>
#include <vector>

namespace Str {

// Every occurrence of each match, one match after the other.
std::string Replace(const std::vector<std::string>& matches, std::string_view replacement, std::string text);

}  // namespace Str

#endif
