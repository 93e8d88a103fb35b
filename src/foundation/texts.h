// Text formatting with numbered placeholders.
#ifndef FOUNDATION_TEXTS_H
#define FOUNDATION_TEXTS_H

#include "engine/store/formats.h"
#include "foundation/str.h"

namespace TextFormatter {

// A number or a text.
struct Argument {
  std::string text;
  std::optional<double> number;
  template <class T> requires std::is_arithmetic_v<T> Argument(T value) : text(Str::ToText(value)), number(value) {}
  Argument(std::string_view value) : text(value) {}
  Argument(const std::string& value) : text(value) {}
  Argument(const char* value) : text(value) {}
};

// Format("{0} of {1}", 3, "12") returns "3 of 12". {0,5} pads the text to width 5 at its left, {0,-5} at its right.
// {0:D2} writes 3 as "03", {0:F1} as "3.0".
std::string Format(std::string_view format, const std::vector<Argument>& arguments);
template <class... A> std::string Format(std::string_view format, const A&... arguments) {
  return Format(format, std::vector<Argument>{arguments...});
}

}  // namespace TextFormatter

namespace QZCommon::StringExtensions {

inline std::string WrapLines(std::string text) { return Str::Replace({"\\n"}, "\n", std::move(text)); }

}  // namespace QZCommon::StringExtensions

#endif
