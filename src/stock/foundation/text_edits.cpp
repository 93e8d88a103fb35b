#include "stock/foundation/text_edits.h"

#include "engine/store/formats.h"
#include "stock/foundation/lists.h"

namespace Str {

namespace {

std::string ReplaceAt(size_t at, size_t length, std::string_view replacement, std::string text) {
  return at == text.npos ? text : text.replace(at, length, replacement);
}

// Truncates the text and appends `ending`. `endOfWords` returns where to cut the part that fits.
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

std::vector<float> ParseNumbers(std::string_view text, char separator) {
  std::vector<float> numbers;
  for (const std::string& part : SplitAt(text, separator)) {
    auto number = engine::ParseNumber(part);
    Guard::Requires<std::invalid_argument>(number.has_value(), "This is no number: " + std::string(text));
    numbers.push_back(float(*number));
  }
  return numbers;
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
