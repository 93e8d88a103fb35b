#include "foundation/str.h"

namespace Str {

std::string Replace(const std::vector<std::string>& matches, std::string_view replacement, std::string text) {
  for (const std::string& match : matches)
    for (size_t at = 0; !match.empty() && (at = text.find(match, at)) != text.npos; at += replacement.size())
      text.replace(at, match.size(), replacement);
  return text;
}

}  // namespace Str
