/*
 * Turns the words of the command line into Options in one pass from left to right. Words with a
 * dash set flags or take the next word as their value; the others fill command, name and file. The
 * first mistake ends the pass with a message, and the caller gets an empty result instead of
 * half-read options.
 */
#include "play/options.h"

#include <algorithm>
#include <cstdio>
#include <iostream>

namespace play {

namespace {

// Returns false so that a caller can report and fail in one expression.
bool Complain(const std::string& what) {
  std::cerr << what << "\nSee \"./play --help\".\n";
  return false;
}

struct Reader {
  std::vector<std::string> words;
  Options options;

  bool Read() {
    for (size_t i = 0; i < words.size(); i++) {
      const std::string& word = words[i];
      if (word == "--grid") options.showsGrid = true;
      else if (word == "--names") options.showsNames = true;
      else if (word == "--colliders") options.showsColliders = true;
      else if (word == "--after" || word == "--screen" || word == "--language" || word == "--fingers") {
        // Steps on to the value, so the loop doesn't read it again as an argument. The size is
        // checked first, because the option may be the last word.
        if (++i == words.size() || !ReadValue(word, words[i])) return Complain(word + " needs " + WhatItNeeds(word));
      } else if (word.starts_with('-')) {
        return Complain("Unknown option " + word + ".");
      } else if (!ReadName(word)) {
        return Complain("Unexpected argument " + word + ".");
      }
    }
    // The empty entry stands for a command line without a command.
    static constexpr std::string_view needNoName[] = {"", "tiles", "times", "loudness", "toy", "through", "poster"};
    bool needsName = std::ranges::count(needNoName, options.command) == 0;
    return !needsName || !options.name.empty() ||
           Complain("\"" + options.command + "\" needs the name of a level or a screen.");
  }

  static std::string WhatItNeeds(const std::string& option) {
    return option == "--screen"     ? "a size, like 1080x1920."
           : option == "--language" ? "a language, like de."
           : option == "--after"    ? "a number of seconds, like 2.5."
                                    : "a whole number.";
  }

  bool ReadValue(const std::string& option, const std::string& value) {
    if (option == "--language") return !(options.language = value).empty();
    float x = 0, y = 0;
    int end = 0, size = int(value.size());
    // %n stores how many characters were read; comparing it with the size refuses trailing text,
    // as in "12abc". Nine digits at most fit into 32 bits, and a tenth makes the comparison fail.
    if (option == "--fingers")
      return std::sscanf(value.c_str(), "%9u%n", &options.fingers.emplace(), &end) == 1 && end == size;
    if (option == "--after") {
      bool isRight = std::sscanf(value.c_str(), "%f%n", &x, &end) == 1 && end == size && x >= 0;
      options.after = Seconds(x);
      return isRight;
    }
    bool isRight = std::sscanf(value.c_str(), "%fx%f%n", &x, &y, &end) == 2 && end == size;
    options.screen = {x, y};
    // The shorter side counts for the lower limit, the longer one for the upper: 1080x1920 passes,
    // 50x1000 doesn't.
    return isRight && std::min(x, y) >= 100 && std::max(x, y) <= 10000;
  }

  bool ReadName(const std::string& word) {
    static constexpr std::string_view commands[] = {"picture", "watch",    "sheet", "test", "through",
                                                    "times",   "loudness", "tiles", "toy",  "poster"};
    bool isFile = word.ends_with(".png") || word.ends_with(".jpg") || word.ends_with(".wav");
    bool isCommand = std::ranges::count(commands, word) > 0;
    // A command word is a command just while command and name are empty, so "picture tiles" takes
    // "tiles" as the name. A word with a file ending goes to file even before the name is known;
    // after the name, other words go there too.
    std::string& next = isCommand && options.command.empty() && options.name.empty() ? options.command
                        : options.name.empty() && !isFile                            ? options.name
                                                                                     : options.file;
    // The slot is filled already, so this word is one too many.
    if (!next.empty()) return false;
    next = word;
    return true;
  }
};

}  // namespace

std::optional<Options> ReadOptions(std::vector<std::string> words) {
  Reader reader{.words = std::move(words)};
  if (!reader.Read()) return {};
  return reader.options;
}

}  // namespace play
