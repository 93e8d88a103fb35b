// Saves images of levels and screens.
#ifndef PLAY_PICTURE_H
#define PLAY_PICTURE_H

#include "play/options.h"

namespace engine::draw {
struct Picture;
}

namespace play {

class Hand;

int TakePicture(const Options&);                                   // returns the program's exit code
bool SavePicture(const std::string& file, const Hand* = nullptr);  // the current frame, with the hand if there is one
bool Save(const draw::Picture&, const std::string& file);          // also prints the file's name

}  // namespace play
#endif
