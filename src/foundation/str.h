// Texts: finding, cutting, padding, replacing. Lengths and places count bytes: it is for names and keys.
#ifndef FOUNDATION_STR_H
#define FOUNDATION_STR_H

#include <charconv>
#include <optional>
#include <regex>
#include <string>
#include <string_view>
#include <vector>

namespace Str {

enum class PadTypes { Both, Left, Right };

inline bool IsBlank(std::string_view text) { return text.find_first_not_of(" \t\n\v\f\r") == text.npos; }
bool Is(const std::string& pattern, const std::string& value);                  // "a*c" is "abc"
std::string AsteriskWildcard(const std::string& pattern);                       // the same as a regular expression
bool Contains(std::string_view text, const std::vector<std::string>& needles);  // any of them
int SubstringCount(std::string_view text, std::string_view part, int start = 0, std::optional<int> length = {});
std::string After(const std::string& text, std::string_view search);  // all of it if the search isn't there

std::vector<std::string> Split(const std::string& text, int length);      // into pieces of that length
std::vector<std::string> SplitAt(std::string_view text, char separator);  // "a,,b" has three parts, and "" has one
template <class T> std::string ToText(T number) {                         // 3, 0.25: as short as it can be said
  char text[32];
  return {text, std::to_chars(text, std::end(text), number).ptr};
}
std::vector<float> ParseNumbers(std::string_view text, char separator);  // "0.2,0.8"; throws if one is no number

// Every occurrence of each match, one match after the other.
std::string Replace(const std::vector<std::string>& matches, std::string_view replacement, std::string text);
std::string ReplaceFirst(std::string_view match, std::string_view replacement, std::string text);
std::string ReplaceLast(std::string_view match, std::string_view replacement, std::string text);

std::string Repeat(const std::string& text, int count);  // 0 times is once
std::string Reverse(std::string text);
std::string Shuffle(std::string text, std::optional<int> seed = {});
std::string Random(int length, std::optional<int> seed = {});  // letters and digits
std::string Pad(const std::string& text, int length, std::string pad = " ", PadTypes type = PadTypes::Both);

// Cuts a text that is as long as that or longer, where a separator stands, if one does.
std::string Truncate(const std::string& text, int length, const std::string& separator = "",
                     const std::string& ending = "...");
std::string Truncate(const std::string& text, int length, const std::regex& separator,
                     const std::string& ending = "...");

}  // namespace Str

#endif
