// calmo-toys PACKAGE FOLDER: makes the toys of the resource package from the .toy files in the folder.
#include <iostream>

#include "build.h"

int main(int count, char** words) {
  if (count != 3) return std::cerr << "calmo-toys PACKAGE FOLDER\n", 1;
  return toys::Build(words[1], words[2], std::cout, cache::Cache(TOOL_SUM, cache::UsualFolder())) ? 0 : 1;
}
