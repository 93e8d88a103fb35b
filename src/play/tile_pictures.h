// The pictures of levels in lists, such as "CalmoGameComplete/AlpacaBath.jpg". Each shows how the level looks when its
// play script has won, or at the script's line "picture" or "picture Alpaca". Levels with a hint also get a larger
// picture for the hint.
#ifndef PLAY_TILE_PICTURES_H
#define PLAY_TILE_PICTURES_H

#include <string>

namespace play {

// Both return the program's exit code. A level that isn't won gets a picture of how far the script came, and counts as
// failed.
int MakeTilePicture(const std::string& level);
// Updates the pictures of all levels whose drawing, scene, script, rules or row of the level table have changed
int MakeTilePictures();

}  // namespace play
#endif
