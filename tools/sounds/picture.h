// Draws sounds, which shows clicks, hum and shrill tones at a glance.
#ifndef SOUNDS_PICTURE_H
#define SOUNDS_PICTURE_H

#include <filesystem>
#include <string>
#include <vector>

#include "recipe.h"

namespace sounds {

// Writes a PNG file with the waveform of each sound, and its spectrum from 50 Hz to 16 kHz below it.
void Draw(const Book&, const std::filesystem::path& picture, const std::vector<std::string>& names);

}  // namespace sounds
#endif
