// Tells by their drawings which things have a face: the game answers who taps a character.
#ifndef CONTENT_FACES_H
#define CONTENT_FACES_H

#include <filesystem>
#include <vector>

#include "picture.h"

namespace content {

// All eyes are drawn in one colour, or shared under a name that says what they are.
bool HasFace(const Piece&);

// Writes Faces.txt into the package, unless that is newer than all pictures in these folders and than the tool itself.
// It has a line for each picture that shows faces: its name, then the names of the things that have one. "Cat/" stands
// for the shapes of the cat that lie in front of its parts.
void WriteFaces(const std::filesystem::path& package, const std::vector<std::filesystem::path>& folders,
                const std::filesystem::path& tool);

}  // namespace content
#endif
