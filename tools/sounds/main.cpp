// calmo-sounds PACKAGE FOLDER: makes the sounds of the resource package from the recipes in the folder.
// calmo-sounds FOLDER PICTURE.png NAME...: draws the waveforms and spectra of these sounds.
// calmo-sounds FOLDER: lists the sounds that are easily confused.
#include <exception>
#include <iostream>

#include "alike.h"
#include "build.h"
#include "picture.h"

int main(int count, char** words) {
  try {
    const cache::Cache cache(TOOL_SUM, cache::UsualFolder());
    if (count == 3) return sounds::Build(words[1], words[2], std::cout, cache) ? 0 : 1;
    if (count > 3) return sounds::Draw(sounds::ReadAll(words[1]), words[2], {words + 3, words + count}), 0;
    if (count == 2) return sounds::PrintSimilarPairs(sounds::ReadAll(words[1]), std::cout), 0;
    std::cerr << "calmo-sounds PACKAGE FOLDER\ncalmo-sounds FOLDER PICTURE.png NAME...\ncalmo-sounds FOLDER\n";
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
  }
  return 1;
}
