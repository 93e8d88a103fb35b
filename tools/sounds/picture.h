// Sounds for the eye: who makes them sees clicks, hum and shrill tones at once.
#ifndef SOUNDS_PICTURE_H
#define SOUNDS_PICTURE_H

#include <filesystem>
#include <string>
#include <vector>

#include "recipe.h"

namespace sounds {

// For each its wave, and below it the tones from 50 Hz to 16 kHz.
void Draw(const Book&, const std::filesystem::path& picture, const std::vector<std::string>& names);

}  // namespace sounds
#endif
