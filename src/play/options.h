// The command line's options.
#ifndef PLAY_OPTIONS_H
#define PLAY_OPTIONS_H

#include <optional>

#include "engine/values.h"

namespace play {

using namespace engine;

struct Options {
  std::string command, name, file;
  std::string language;  // such as "de"; "": the device's language for players, English for all other commands
  Vec screen{1125, 2436};
  Seconds after = 0.5s;
  std::optional<unsigned> fingers;  // random seed of a second hand that plays beside the script
  bool showsGrid = false, showsColliders = false, showsNames = false;
};

// Parses the command line. If it is invalid, prints the reason and returns empty.
std::optional<Options> ReadOptions(std::vector<std::string> words);

}  // namespace play
#endif
