/*
 * Builds the table that gives each word of a recipe its number of arguments and a function on
 * Values. Calling reads both from the signature of a plain C++ function; at each call, As converts
 * the Values to the parameter types or throws a message for the recipe's author. The operators are
 * small functions in this file, and some of them choose their meaning by the type of their first
 * operand.
 */
#include "words.h"

#include <algorithm>
#include <utility>

#include "notes.h"
#include "synth.h"

namespace sounds {

namespace {

// Moves the content out, so a value should be read only once, except as a float, which is copied.
template <class T> T As(Value& value) {
  if constexpr (std::is_same_v<T, Value>) {
    return std::move(value);
  } else if constexpr (std::is_same_v<T, float>) {
    // A number has no type of its own: it is a curve with a single point. A curve with two points
    // is refused here.
    auto* curve = std::get_if<Curve>(&value);
    if (curve && curve->points.size() == 1) return curve->points[0];
    throw std::runtime_error("expected a single number");
  } else {
    if (auto* right = std::get_if<T>(&value)) return std::move(*right);
    throw std::runtime_error(std::is_same_v<T, Curve>         ? "expected a number"
                             : std::is_same_v<T, Sound>       ? "expected a sound"
                             : std::is_same_v<T, std::string> ? "expected a string"
                                                              : "expected the name of a recipe");
  }
}

template <class Result, class... Types> Word Calling(Result (*function)(Types...)) {
  // The caller must pass at least `needs` values, as given[i] has no range check.
  return {sizeof...(Types), [function](std::vector<Value> given) {
            return [&]<size_t... i>(std::index_sequence<i...>) {
              return Value(function(As<std::decay_t<Types>>(given[i])...));
            }(std::index_sequence_for<Types...>());
          }};
}

// The result has as many points as the longer curve, and both are read at the same fraction of
// their length: with 3 points, at 0, 0.5 and 1. The operands keep their order, which matters for
// Minus and Divide.
template <class Operation> Curve Combine(const Curve& a, const Curve& b, Operation operation) {
  Curve all = a.points.size() < b.points.size() ? b : a;
  for (size_t i = 0; i < all.points.size(); i++) {
    // The max prevents 0 / 0 if both curves have a single point; the fraction is then 0.
    float fraction = float(i) / float(std::max<size_t>(all.points.size() - 1, 1));
    all.points[i] = operation(a.At(fraction), b.At(fraction));
  }
  return all;
}

Value Plus(Value a, Value b) {
  if (auto* text = std::get_if<std::string>(&a)) return *text + " " + As<std::string>(b);
  // The first operand decides, and As demands a matching second one: a curve plus a sound throws
  // "expected a number".
  if (std::holds_alternative<Curve>(a)) return Combine(As<Curve>(a), As<Curve>(b), std::plus());
  Sound sum = As<Sound>(a);
  Add(sum, As<Sound>(b));
  return sum;
}

Value Times(Value a, Value b) {
  if (std::holds_alternative<Curve>(a)) return Combine(As<Curve>(a), As<Curve>(b), std::multiplies());
  // A sound has to come first: after a curve, the line above accepts only another curve.
  return Shape(As<Sound>(a), As<Curve>(b));
}

Curve Minus(Curve a, Curve b) { return Combine(a, b, std::minus()); }
Curve Divide(Curve a, Curve b) { return Combine(a, b, std::divides()); }

Curve Then(Curve a, Curve b) {
  a.points.insert(a.points.end(), b.points.begin(), b.points.end());
  return a;
}

Sound At(Sound sound, float seconds) {
  Sound late;
  Add(late, sound, Samples(seconds));
  return late;
}

}  // namespace

const std::map<std::string, Word, std::less<>>& Words() {
  static const std::map<std::string, Word, std::less<>> words = {
      {"+", Calling(Plus)},          {"-", Calling(Minus)},
      {"*", Calling(Times)},         {"/", Calling(Divide)},
      {">", Calling(Then)},          {"@", Calling(At)},

      {"ping", Calling(Ping)},       {"tone", Calling(Tone)},
      {"buzz", Calling(Buzz)},       {"pluck", Calling(Pluck)},
      {"noise", Calling(Noise)},     {"crackle", Calling(Crackle)},

      {"low", Calling(LowPass)},     {"high", Calling(HighPass)},
      {"band", Calling(BandPass)},   {"full", Calling(Normalize)},

      {"shape", Calling(Shape)},     {"fade", Calling(Fade)},
      {"decay", Calling(Decay)},     {"until", Calling(Until)},
      {"tremble", Calling(Tremble)}, {"wander", Calling(Wander)},
      {"repeat", Calling(Repeat)},

      {"pan", Calling(Pan)},         {"sides", Calling(Sides)},
      {"room", Calling(Reverb)},     {"middle", Calling(Middle)},
      {"wrap", Calling(Wrap)},       {"seamless", Calling(Seamless)},
      {"level", Calling(Level)},

      {"play", Calling(Play)},       {"arpeggio", Calling(Arpeggio)},
      {"scatter", Calling(Scatter)},
  };
  return words;
}

}  // namespace sounds
