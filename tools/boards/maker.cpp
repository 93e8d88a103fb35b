/*
 * Feeds a source text to ReadLine line by line, then writes the files that Make returns into the
 * package; an exception ends the run with a message and exit code 1.
 */
#include "maker.h"

#include <iostream>
#include <sstream>

namespace boards {

int Maker::Main(int count, char** words) {
  if (count != 3) return std::cerr << words[0] << " PACKAGE FILE\n", 1;
  const std::filesystem::path package = words[1];
  std::string place = words[2];
  try {
    std::istringstream lines(cache::Read(words[2]));
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
      place = words[2] + (":" + std::to_string(++number));
      // Without a comment, find gives npos and substr takes the whole line.
      ReadLine(line.substr(0, line.find("//")));
    }
    place = words[2];
    for (const auto& [path, bytes] : Make()) cache::Write(package / path, bytes);
  } catch (const std::exception& error) {
    return std::cerr << place << ": " << error.what() << "\n", 1;
  }
  return 0;
}

float Maker::Number(std::istream& words) {
  float number = 0;
  if (!(words >> number)) throw std::runtime_error("expected a number");
  return number;
}

}  // namespace boards
