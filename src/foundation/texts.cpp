#include "foundation/texts.h"

namespace {

std::string Write(const TextFormatter::Argument& argument, std::string_view style) {
  int digits = style.size() > 1 ? std::stoi(std::string(style.substr(1))) : 2;
  if (argument.number && style.starts_with('D')) return engine::WithDigits(std::int64_t(*argument.number), digits);
  if (argument.number && style.starts_with('F')) return engine::WithDecimals(*argument.number, digits);
  return argument.text;
}

}  // namespace

std::string TextFormatter::Format(std::string_view format, const std::vector<Argument>& arguments) {
  static const std::regex placeholder(R"(\{\{|\}\}|\{(\d+)(?:,(-?\d+))?(?::(\w+))?\})");
  std::string text;
  const char* at = format.data();
  const char* end = at + format.size();
  for (std::cmatch match; std::regex_search(at, end, match, placeholder); at = match[0].second) {
    text.append(at, match[0].first);
    if (!match[1].matched) {
      text += *match[0].first;
      continue;
    }
    int width = match[2].matched ? std::stoi(match[2]) : 0;
    std::string value = Write(arguments.at(std::stoul(match[1])), match[3].str());
    text += Str::Pad(value, std::abs(width), " ", width < 0 ? Str::PadTypes::Right : Str::PadTypes::Left);
  }
  return text.append(at, end);
}

// A letter beyond the first 65536 counts twice.
std::string QZCommon::MD5Extensions::GetASCIIBytes(std::string_view text) {
  std::string bytes;
  for (unsigned char byte : text) {
    if (byte < 0x80) bytes += char(byte);
    else if (byte >= 0xC0) bytes += byte >= 0xF0 ? "??" : "?";
  }
  return bytes;
}
