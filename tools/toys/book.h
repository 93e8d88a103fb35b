// All toys, parts and colours, as their files tell them. A name holds in all files, above and below where it is given.
#ifndef TOYS_BOOK_H
#define TOYS_BOOK_H

#include "line.h"

namespace toys {

constexpr int mostTriangles = 12000, fineTriangles = 3000, plainTriangles = 900, roughTriangles = 100;

struct Recipe {
  std::string where;
  bool isToy = false;              // or else it is only a part of others
  int triangles = plainTriangles;  // of its plain mesh
  std::vector<Line> lines;
  std::string text;  // its words and the values of its colours, without comments and layout
};

using Book = std::map<std::string, Recipe>;

// Of the texts of files, by their paths. Throws all its complaints at once, one to a line.
Book ReadBook(const std::map<std::string, std::string>& files);

std::string WholeText(const Book&, const std::string& name);  // with its parts: the same text makes the same toy

}  // namespace toys
#endif
