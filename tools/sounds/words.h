// What the words of recipes stand for.
#ifndef SOUNDS_WORDS_H
#define SOUNDS_WORDS_H

#include <functional>
#include <map>
#include <string>
#include <variant>

#include "sound.h"

namespace sounds {

using Instrument = std::function<Sound(const std::vector<float>& numbers)>;  // a recipe that is not made yet
using Value = std::variant<Curve, Sound, std::string, Instrument>;

struct Word {
  size_t needs;
  std::function<Value(std::vector<Value>)> make;
};
const std::map<std::string, Word, std::less<>>& Words();

}  // namespace sounds
#endif
