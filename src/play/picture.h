// Writes what a level or a screen looks like.
#ifndef PLAY_PICTURE_H
#define PLAY_PICTURE_H

#include "play/options.h"

namespace engine::draw {
struct Picture;
}

namespace play {

class Hand;

int TakePicture(const Options&);                                   // the program's result
bool SavePicture(const std::string& file, const Hand* = nullptr);  // of what is to be seen now
bool Save(const draw::Picture&, const std::string& file);          // and says so

}  // namespace play
#endif
