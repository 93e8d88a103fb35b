// calmo-content PACKAGE FOLDER...: makes the resource package from the pictures and tables in these folders.
#include <exception>
#include <iostream>

#include "build.h"

int main(int count, char** words) {
  if (count < 3) {
    std::cerr << "calmo-content PACKAGE FOLDER...\n";
    return 1;
  }
  try {
    return content::Build(words[1], {words + 2, words + count}, std::cout) ? 0 : 1;
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}
