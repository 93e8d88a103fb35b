// More string helpers beside those of foundation/str.h.
#ifndef STOCK_FOUNDATION_TEXT_EDITS_H
#define STOCK_FOUNDATION_TEXT_EDITS_H

#include <optional>
#include <regex>

#include "foundation/str.h"

namespace Str {

// Whether the value matches the pattern: "a*c" matches "abc"
bool Is(const std::string& pattern, const std::string& value);
std::string AsteriskWildcard(const std::string& pattern);  // converts the pattern to a regular expression
int SubstringCount(std::string_view text, std::string_view part, int start = 0, std::optional<int> length = {});
// The part after the first match; the whole text if there is none
std::string After(const std::string& text, std::string_view search);

std::vector<std::string> Split(const std::string& text, int length);     // splits into pieces of `length` bytes
std::vector<float> ParseNumbers(std::string_view text, char separator);  // "0.2,0.8"; throws if a part isn't a number

std::string ReplaceFirst(std::string_view match, std::string_view replacement, std::string text);
std::string ReplaceLast(std::string_view match, std::string_view replacement, std::string text);

std::string Repeat(const std::string& text, int count);  // 0 has the same effect as 1
std::string Reverse(std::string text);
std::string Shuffle(std::string text, std::optional<int> seed = {});
std::string Random(int length, std::optional<int> seed = {});  // random letters and digits

// Truncates a text of at least `length` bytes, at a separator if possible.
std::string Truncate(const std::string& text, int length, const std::string& separator = "",
                     const std::string& ending = "...");
std::string Truncate(const std::string& text, int length, const std::regex& separator,
                     const std::string& ending = "...");

}  // namespace Str

#endif
