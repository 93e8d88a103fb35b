// Writes what a level or a screen looks like.
#ifndef PLAY_PICTURE_H
#define PLAY_PICTURE_H

#include "play/options.h"

namespace engine::draw { struct Picture; }

namespace play {

int TakePicture(const Options&);                          // the program's result
bool Save(const draw::Picture&, const std::string& file);  // and says so

}  // namespace play
#endif
