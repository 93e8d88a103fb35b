/*
 * Reads values one after another by moving a position through the text of an attribute. AreLeft
 * skips separators, and the readers call it before they look at a character. ReadTransform uses
 * one reader for the list of transforms and another for the numbers in each pair of brackets. The
 * text isn't copied, so it must outlive its reader.
 */
#include "engine/assets/svg_text.h"

#include <array>
#include <cctype>
#include <charconv>
#include <cmath>
#include <stdexcept>

namespace engine::inside {

bool SvgWords::AreLeft() {
  while (at_ < end_ && std::string_view(", \t\r\n").find(*at_) != std::string_view::npos) at_++;
  return at_ < end_;
}

char SvgWords::Letter() { return AreLeft() && std::isalpha(static_cast<unsigned char>(*at_)) ? *at_++ : 0; }

float SvgWords::Number() {
  float number = 0;
  // from_chars accepts a minus but no plus.
  if (AreLeft() && *at_ == '+') at_++;
  // Stops where the number can't go on: "3.5.5" gives 3.5, and the next call 0.5.
  auto [next, error] = std::from_chars(at_, end_, number);
  if (error != std::errc() || !std::isfinite(number)) throw std::runtime_error("a number is missing");
  at_ = next;
  return number;
}

Vec SvgWords::Point() {
  float x = Number();
  return {x, Number()};
}

bool SvgWords::Flag() {
  if (!AreLeft() || (*at_ != '0' && *at_ != '1')) throw std::runtime_error("a flag is missing");
  return *at_++ == '1';
}

std::string_view SvgWords::Until(char mark) {
  AreLeft();
  const char* begin = at_;
  // If the mark is missing, the text reaches to the end.
  at_ = std::find(at_, end_, mark);
  std::string_view text(begin, at_);
  if (at_ < end_) at_++;
  return text;
}

Affine ReadTransform(std::string_view text) {
  Affine all;
  for (SvgWords words(text); words.AreLeft();) {
    std::string_view kind = words.Until('(');
    kind = kind.substr(0, kind.find_last_not_of(" \t\r\n") + 1);
    std::array<float, 6> n = {};
    size_t count = 0;
    // Numbers left out stay 0, and at() throws on a seventh.
    for (SvgWords given(words.Until(')')); given.AreLeft(); count++) n.at(count) = given.Number();
    // The centre of a rotation: "rotate(30 10 5)" turns about (10, 5). With one number it is the
    // origin.
    const Affine about{.origin = {n[1], n[2]}};
    // Each transform is multiplied on the right, so the last one in the text acts on a point
    // first.
    if (kind == "matrix") all = all * Affine{.x = {n[0], n[1]}, .y = {n[2], n[3]}, .origin = {n[4], n[5]}};
    else if (kind == "translate") all = all * Affine{.origin = {n[0], n[1]}};
    else if (kind == "scale") all = all * Compose({}, {}, {n[0], count > 1 ? n[1] : n[0], 1});
    else if (kind == "rotate") all = all * about * Compose({}, {0, 0, n[0]}, {1, 1, 1}) * Inverse(about);
    else if (kind == "skewX") all = all * Affine{.y = {std::tan(n[0] * degree), 1}};
    else if (kind == "skewY") all = all * Affine{.x = {1, std::tan(n[0] * degree)}};
    else throw std::runtime_error("unknown transform");
  }
  return all;
}

}  // namespace engine::inside
