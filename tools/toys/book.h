// All toys, parts and colours defined in .toy files. Names are known in all files, also before their definition.
#ifndef TOYS_BOOK_H
#define TOYS_BOOK_H

#include "line.h"

namespace toys {

constexpr int mostTriangles = 12000, fineTriangles = 3000, plainTriangles = 900, roughTriangles = 100;

struct Recipe {
  std::string where;
  bool isToy = false;              // false: only a part that toys use
  int triangles = plainTriangles;  // triangle budget of the toy's plain mesh, the middle level of detail
  std::vector<Line> lines;
  std::string text;  // words, numbers and colour values of the recipe; comments and spacing don't change it
};

using Book = std::map<std::string, Recipe>;

// Parses the texts of .toy files, by their paths. Throws one error that lists all mistakes, one in each line.
Book ReadBook(const std::map<std::string, std::string>& files);

std::string WholeText(const Book&, const std::string& name);  // including its parts; toys with the same text are equal

}  // namespace toys
#endif
