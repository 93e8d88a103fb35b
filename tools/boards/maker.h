// A tool that makes the level files of a puzzle from a short source: "calmo-X PACKAGE FILE". Its main is one line,
// `return Reader().Main(count, words);`, and its CMakeLists.txt another; see tools/dominoes.
#ifndef BOARDS_MAKER_H
#define BOARDS_MAKER_H

#include <cache/cache.h>

#include <istream>
#include <stdexcept>

namespace boards {

class Maker {
 public:
  virtual ~Maker() = default;

  // What is thrown meanwhile is told with its file and line, and stops the build.
  int Main(int count, char** words);

 protected:
  virtual void ReadLine(std::string line) = 0;  // without what follows "//"; empty lines come, too
  virtual cache::Files Make() = 0;              // when all are read

  static float Number(std::istream& words);  // the next of them, which must be one
};

}  // namespace boards
#endif
