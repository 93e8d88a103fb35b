// The pictures of levels in lists of levels, "CalmoGameComplete/AlpacaBath.jpg". Each shows what its play script leads
// to, or has reached at its line "picture" or "picture Alpaca". Those with a hint get a larger one, too.
#ifndef PLAY_TILE_PICTURES_H
#define PLAY_TILE_PICTURES_H

#include <string>

namespace play {

// Both return the program's result. A level that is not won gets a picture of how far it came, and counts as failed.
int MakeTilePicture(const std::string& level);
int MakeTilePictures();  // of all whose picture, scene, script, rules or row of the level table have changed

}  // namespace play
#endif
