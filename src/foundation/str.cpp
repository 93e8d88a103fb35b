/*
 * Byte-wise string helpers that share no state and return new values.
 */
#include "foundation/str.h"

#include <algorithm>

namespace Str {

bool Contains(std::string_view text, const std::vector<std::string>& needles) {
  return std::ranges::any_of(needles, [=](const std::string& needle) { return text.find(needle) != text.npos; });
}

std::vector<std::string> SplitAt(std::string_view text, char separator) {
  std::vector<std::string> parts;
  // `<=` yields the empty part after a final separator: "a," gives a part at 0, then one at 2,
  // which equals the size.
  for (size_t start = 0; start <= text.size(); start += parts.back().size() + 1)
    parts.emplace_back(text.substr(start, text.find(separator, start) - start));
  return parts;
}

// The search goes on behind each replacement, so replacing "a" by "aa" ends. Empty matches are
// skipped, as they would be found everywhere.
std::string Replace(const std::vector<std::string>& matches, std::string_view replacement, std::string text) {
  for (const std::string& match : matches)
    for (size_t at = 0; !match.empty() && (at = text.find(match, at)) != text.npos; at += replacement.size())
      text.replace(at, match.size(), replacement);
  return text;
}

std::string Pad(const std::string& text, int length, std::string pad, PadTypes type) {
  int need = length - int(text.size());
  if (need < 1) return text;
  if (pad.empty()) pad = " ";
  // With Both, an odd rest goes to the right: a need of 3 gives 1 on the left and 2 on the right.
  int left = type == PadTypes::Left ? need : type == PadTypes::Right ? 0 : need / 2;
  std::string enough;
  while (int(enough.size()) < need) enough += pad;
  return enough.substr(0, left) + text + enough.substr(0, need - left);
}

}  // namespace Str
