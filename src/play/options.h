// What was asked for on the command line.
#ifndef PLAY_OPTIONS_H
#define PLAY_OPTIONS_H

#include <optional>

#include "engine/values.h"

namespace play {

using namespace engine;

struct Options {
  std::string command, name, file;
  std::string language;  // "de"; "": English, or for players that of their device
  Vec screen{1125, 2436};
  Seconds after = 0.5s;
  std::optional<unsigned> fingers;  // the seed of a second hand that plays beside the script
  bool showsGrid = false, showsColliders = false, showsNames = false;
};

std::optional<Options> ReadOptions(std::vector<std::string> words);  // nothing: it has told what is wrong

}  // namespace play
#endif
