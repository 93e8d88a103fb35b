// The pictures of levels in lists of levels, "CalmoGameComplete/AlpacaBath.jpg". Each shows what its play script leads
// to, or has reached at its line "picture" or "picture Alpaca". Those with a hint get a larger one, too.
#ifndef PLAY_TILE_PICTURES_H
#define PLAY_TILE_PICTURES_H

#include <string>

namespace play {

int MakeTilePicture(const std::string& level);  // the program's result
int MakeTilePictures();                         // of all levels that have changed since they got theirs

}  // namespace play
#endif
