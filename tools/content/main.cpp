// calmo-content PACKAGE FOLDER...: builds the resource package from the pictures and tables in these folders.
#include <malloc.h>

#include <exception>
#include <iostream>

#include "build.h"

int main(int count, char** words) {
  if (count < 3) {
    std::cerr << "calmo-content PACKAGE FOLDER...\n";
    return 1;
  }
  // Keep freed memory in the process: for small pictures, returning it to the system each time takes longer than
  // drawing.
  mallopt(M_MMAP_THRESHOLD, 32 << 20);
  mallopt(M_TRIM_THRESHOLD, 1 << 30);
  try {
    const cache::Cache cache(TOOL_SUM, cache::UsualFolder());
    return content::Build(words[1], {words + 2, words + count}, std::cout, cache) ? 0 : 1;
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}
