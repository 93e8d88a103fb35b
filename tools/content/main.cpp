// calmo-content PACKAGE FOLDER...: makes the resource package from the pictures and tables in these folders.
#include <malloc.h>

#include <exception>
#include <iostream>

#include "build.h"

int main(int count, char** words) {
  if (count < 3) {
    std::cerr << "calmo-content PACKAGE FOLDER...\n";
    return 1;
  }
  mallopt(M_MMAP_THRESHOLD, 32 << 20);  // pictures come and go: giving their memory back each time takes longer than
  mallopt(M_TRIM_THRESHOLD, 1 << 30);   // drawing small ones
  try {
    const cache::Cache cache(TOOL_SUM, cache::UsualFolder());
    return content::Build(words[1], {words + 2, words + count}, std::cout, cache) ? 0 : 1;
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}
