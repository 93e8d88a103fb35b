// Texts: finding, cutting, padding, replacing. Lengths and places count bytes: it is for names and keys.
#ifndef FOUNDATION_STR_H
#define FOUNDATION_STR_H

#include <charconv>
#include <string>
#include <string_view>
#include <vector>

namespace Str {

inline bool IsBlank(std::string_view text) { return text.find_first_not_of(" \t\n\v\f\r") == text.npos; }
bool Contains(std::string_view text, const std::vector<std::string>& needles);  // any of them

std::vector<std::string> SplitAt(std::string_view text, char separator);  // "a,,b" has three parts, and "" has one
template <class T> std::string ToText(T number) {                         // 3, 0.25: as short as it can be said
  char text[32];
  return {text, std::to_chars(text, std::end(text), number).ptr};
}

// Every occurrence of each match, one match after the other.
std::string Replace(const std::vector<std::string>& matches, std::string_view replacement, std::string text);

enum class PadTypes { Both, Left, Right };
std::string Pad(const std::string& text, int length, std::string pad = " ", PadTypes type = PadTypes::Both);

}  // namespace Str

#endif
