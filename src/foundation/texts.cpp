#include "foundation/texts.h"

namespace {

std::string Write(const TextFormatter::Argument& argument, std::string_view style) {
  int digits = style.size() > 1 ? std::stoi(std::string(style.substr(1))) : 2;
  if (argument.number && style.starts_with('D')) return engine::WithDigits(std::int64_t(*argument.number), digits);
  if (argument.number && style.starts_with('F')) return engine::WithDecimals(*argument.number, digits);
  return argument.text;
}

// Parses the number, or the word up to "}", at the start of `text`, and removes it from `text`.
template <class T> bool Take(std::string_view& text, T& number) {
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  text.remove_prefix(end - text.data());
  return error == std::errc();
}
bool Take(std::string_view& text, std::string_view& word) {
  word = text.substr(0, text.find('}'));
  text.remove_prefix(word.size());
  return !word.empty();
}
bool Skip(std::string_view& text, char sign) {
  if (!text.starts_with(sign)) return false;
  text.remove_prefix(1);
  return true;
}

}  // namespace

// Doesn't use a regular expression, which took most of the time when saved values were looked up.
std::string TextFormatter::Format(std::string_view format, const std::vector<Argument>& arguments) {
  std::string text;
  while (!format.empty()) {
    const char sign = format[0];
    format.remove_prefix(1);
    std::string_view rest = format, style;
    size_t place = 0;
    int width = 0;
    const bool isPlaceholder = sign == '{' && Take(rest, place) && (!Skip(rest, ',') || Take(rest, width)) &&
                               (!Skip(rest, ':') || Take(rest, style)) && Skip(rest, '}');
    if (isPlaceholder) {
      format = rest;
      text += Str::Pad(Write(arguments.at(place), style), std::abs(width), " ",
                       width < 0 ? Str::PadTypes::Right : Str::PadTypes::Left);
    } else {
      text += sign;
      if (sign == '{' || sign == '}') Skip(format, sign);  // "{{" and "}}" stand for a single brace.
    }
  }
  return text;
}
