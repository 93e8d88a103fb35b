#include "foundation/str.h"

#include "engine/store/cipher.h"
#include "engine/store/formats.h"
#include "foundation/arr.h"

namespace Str {

namespace {

std::string ReplaceAt(size_t at, size_t length, std::string_view replacement, std::string text) {
  return at == text.npos ? text : text.replace(at, length, replacement);
}

// `endOfWords` finds where the last whole word ends in what has room before the ending.
template <class F> std::string Cut(const std::string& text, int length, const std::string& ending, F endOfWords) {
  if (int(text.size()) < length) return text;
  const std::string fitting = text.substr(0, std::max(length - int(ending.size()), 0));
  return fitting.substr(0, endOfWords(fitting)) + ending;
}

}  // namespace

std::string AsteriskWildcard(const std::string& pattern) {
  static const std::regex special(R"([.^$|()\[\]{}*+?\\])");
  return Replace({R"(\*)"}, ".*?", std::regex_replace(pattern, special, R"(\$&)"));
}
bool Is(const std::string& pattern, const std::string& value) {
  return pattern == value || std::regex_match(value, std::regex(AsteriskWildcard(pattern)));
}

bool Contains(std::string_view text, const std::vector<std::string>& needles) {
  return std::ranges::any_of(needles, [=](const std::string& needle) { return text.find(needle) != text.npos; });
}

int SubstringCount(std::string_view text, std::string_view part, int start, std::optional<int> length) {
  UtilSet::NormalizationPosition(int(text.size()), start, length);
  text = text.substr(start, *length);
  int count = 0;
  for (size_t at = 0; !part.empty() && (at = text.find(part, at)) != text.npos; at += part.size()) count++;
  return count;
}

std::string After(const std::string& text, std::string_view search) {
  size_t at = text.find(search);
  return at == text.npos ? text : text.substr(at + search.size());
}

std::vector<std::string> Split(const std::string& text, int length) {
  Guard::Requires<std::out_of_range>(length >= 1, "length");
  std::vector<std::string> pieces;
  for (size_t at = 0; at < text.size(); at += length) pieces.push_back(text.substr(at, length));
  return pieces;
}

std::vector<std::string> SplitAt(std::string_view text, char separator) {
  std::vector<std::string> parts;
  for (size_t start = 0; start <= text.size(); start += parts.back().size() + 1)
    parts.emplace_back(text.substr(start, text.find(separator, start) - start));
  return parts;
}

std::vector<float> ParseNumbers(std::string_view text, char separator) {
  std::vector<float> numbers;
  for (const std::string& part : SplitAt(text, separator)) {
    auto number = engine::ParseNumber(part);
    Guard::Requires<std::invalid_argument>(number.has_value(), "This is no number: " + std::string(text));
    numbers.push_back(float(*number));
  }
  return numbers;
}

std::string Replace(const std::vector<std::string>& matches, std::string_view replacement, std::string text) {
  for (const std::string& match : matches)
    for (size_t at = 0; !match.empty() && (at = text.find(match, at)) != text.npos; at += replacement.size())
      text.replace(at, match.size(), replacement);
  return text;
}
std::string ReplaceFirst(std::string_view match, std::string_view replacement, std::string text) {
  return ReplaceAt(text.find(match), match.size(), replacement, text);
}
std::string ReplaceLast(std::string_view match, std::string_view replacement, std::string text) {
  return ReplaceAt(text.rfind(match), match.size(), replacement, text);
}

std::string Repeat(const std::string& text, int count) {
  Guard::Requires<std::out_of_range>(count >= 0, "count");
  std::string all = text;
  for (int i = 1; i < count; i++) all += text;
  return all;
}
std::string Reverse(std::string text) { return {text.rbegin(), text.rend()}; }
std::string Shuffle(std::string text, std::optional<int> seed) { return Util::Shuffle(text, SIZE_MAX, seed); }

std::string Random(int length, std::optional<int> seed) {
  Guard::Requires<std::out_of_range>(length >= 1, "length");
  constexpr std::string_view signs = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
  std::mt19937 random = UtilSet::MakeRandom(seed);
  std::uniform_int_distribution<size_t> any(0, signs.size() - 1);
  std::string text(length, ' ');
  for (char& sign : text) sign = signs[any(random)];
  return text;
}

std::string Pad(const std::string& text, int length, std::string pad, PadTypes type) {
  int need = length - int(text.size());
  if (need < 1) return text;
  if (pad.empty()) pad = " ";
  int left = type == PadTypes::Left ? need : type == PadTypes::Right ? 0 : need / 2;
  std::string enough = Repeat(pad, need);
  return enough.substr(0, left) + text + enough.substr(0, need - left);
}

std::string Truncate(const std::string& text, int length, const std::string& separator, const std::string& ending) {
  return Cut(text, length, ending, [&](const std::string& fitting) {
    bool isBetweenWords = separator.empty() || text.find(separator) == fitting.size();
    return isBetweenWords ? fitting.size() : fitting.rfind(separator);
  });
}

std::string Truncate(const std::string& text, int length, const std::regex& separator, const std::string& ending) {
  return Cut(text, length, ending, [&](const std::string& fitting) {
    size_t end = fitting.size();
    for (std::sregex_iterator match(fitting.begin(), fitting.end(), separator), last; match != last; ++match)
      end = match->position();
    return end;
  });
}

}  // namespace Str
