// Texts with numbers and names put in, and what a build says about itself.
#ifndef FOUNDATION_TEXTS_H
#define FOUNDATION_TEXTS_H

#include "engine/store/cipher.h"
#include "engine/store/formats.h"
#include "foundation/str.h"

namespace TextFormatter {

// A number or a text
struct Argument {
  std::string text;
  std::optional<double> number;
  template <class T> requires std::is_arithmetic_v<T> Argument(T value) : text(Str::ToText(value)), number(value) {}
  Argument(std::string_view value) : text(value) {}
  Argument(const std::string& value) : text(value) {}
  Argument(const char* value) : text(value) {}
};

// Format("{0} of {1}", 3, "12") is "3 of 12". {0,5} is five wide, and {0,-5}, too, with the text at its left end. As
// {0:D2} a 3 is "03", as {0:F1} it is "3.0".
std::string Format(std::string_view format, const std::vector<Argument>& arguments);
template <class... A> std::string Format(std::string_view format, const A&... arguments) {
  return Format(format, std::vector<Argument>{arguments...});
}

}  // namespace TextFormatter

namespace QZCommon {

namespace StringExtensions {
inline std::string WrapLines(std::string text) { return Str::Replace({"\\n"}, "\n", std::move(text)); }
}  // namespace StringExtensions

namespace MD5Extensions {
std::string GetASCIIBytes(std::string_view text);  // "?" for each letter that isn't one of ASCII
inline std::string CalculateMD5Hash(std::string_view text) { return engine::Md5(GetASCIIBytes(text)); }
}  // namespace MD5Extensions

struct BuildInfo {
  bool IsDebug = false, ForceShowDebugger = false;
  std::string Market, AppVersion;
  int AppCodeVersion = 0;
  std::string BundleId, BuildTime, NotifyType;
};

}  // namespace QZCommon

#endif
