// String helpers: search, split, pad, replace. Lengths count bytes, so use them for names and keys, not for texts that
// players read.
#ifndef FOUNDATION_STR_H
#define FOUNDATION_STR_H

#include <charconv>
#include <string>
#include <string_view>
#include <vector>

namespace Str {

inline bool IsBlank(std::string_view text) { return text.find_first_not_of(" \t\n\v\f\r") == text.npos; }
// Whether the text contains at least one of the needles
bool Contains(std::string_view text, const std::vector<std::string>& needles);

std::vector<std::string> SplitAt(std::string_view text, char separator);  // "a,,b" has three parts, and "" has one
template <class T> std::string ToText(T number) {                         // the shortest exact form: 3, 0.25
  char text[32];
  return {text, std::to_chars(text, std::end(text), number).ptr};
}

// Replaces every occurrence of each match, one match after the other.
std::string Replace(const std::vector<std::string>& matches, std::string_view replacement, std::string text);

enum class PadTypes { Both, Left, Right };
std::string Pad(const std::string& text, int length, std::string pad = " ", PadTypes type = PadTypes::Both);

}  // namespace Str

#endif
