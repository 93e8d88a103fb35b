// Texts: more of what foundation/str.h does.
#ifndef STOCK_FOUNDATION_TEXT_EDITS_H
#define STOCK_FOUNDATION_TEXT_EDITS_H

#include <optional>
#include <regex>

#include "foundation/str.h"

namespace Str {

bool Is(const std::string& pattern, const std::string& value);  // "a*c" is "abc"
std::string AsteriskWildcard(const std::string& pattern);       // the same as a regular expression
int SubstringCount(std::string_view text, std::string_view part, int start = 0, std::optional<int> length = {});
std::string After(const std::string& text, std::string_view search);  // all of it if the search isn't there

std::vector<std::string> Split(const std::string& text, int length);     // into pieces of that length
std::vector<float> ParseNumbers(std::string_view text, char separator);  // "0.2,0.8"; throws if one is no number

std::string ReplaceFirst(std::string_view match, std::string_view replacement, std::string text);
std::string ReplaceLast(std::string_view match, std::string_view replacement, std::string text);

std::string Repeat(const std::string& text, int count);  // 0 times is once
std::string Reverse(std::string text);
std::string Shuffle(std::string text, std::optional<int> seed = {});
std::string Random(int length, std::optional<int> seed = {});  // letters and digits

// Cuts a text that is as long as that or longer, where a separator stands, if one does.
std::string Truncate(const std::string& text, int length, const std::string& separator = "",
                     const std::string& ending = "...");
std::string Truncate(const std::string& text, int length, const std::regex& separator,
                     const std::string& ending = "...");

}  // namespace Str

#endif
