// Base class of the tools that generate a puzzle's level files from a short source: "calmo-X PACKAGE FILE". Such a
// tool's main is a single line, `return Reader().Main(count, words);`, and so is its CMakeLists.txt; see
// tools/dominoes.
#ifndef BOARDS_MAKER_H
#define BOARDS_MAKER_H

#include <cache/cache.h>

#include <istream>
#include <stdexcept>

namespace boards {

class Maker {
 public:
  virtual ~Maker() = default;

  // Errors thrown by ReadLine are printed with their file and line, those thrown by Make with the file. Both fail the
  // build.
  int Main(int count, char** words);

 protected:
  // Gets one source line without its "//" comment; also called for empty lines
  virtual void ReadLine(std::string line) = 0;
  virtual cache::Files Make() = 0;  // returns the files to write; called after the last line

  static float Number(std::istream& words);  // reads the next word, which must be a number
};

}  // namespace boards
#endif
