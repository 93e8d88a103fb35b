// The functions and operators that recipes can use.
#ifndef SOUNDS_WORDS_H
#define SOUNDS_WORDS_H

#include <functional>
#include <map>
#include <string>
#include <variant>

#include "sound.h"

namespace sounds {

// A recipe with parameters, such as a pitch
using Instrument = std::function<Sound(const std::vector<float>& numbers)>;
using Value = std::variant<Curve, Sound, std::string, Instrument>;

struct Word {
  size_t needs;
  std::function<Value(std::vector<Value>)> make;
};
const std::map<std::string, Word, std::less<>>& Words();

}  // namespace sounds
#endif
