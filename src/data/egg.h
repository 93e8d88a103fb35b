// The egg that hatches. There is at most one, and it is the player's newest.
#ifndef DATA_EGG_H
#define DATA_EGG_H

#include <string_view>

namespace Egg {

bool HasBegun();    // an egg hatches; true until End()
bool IsHatching();  // the same, but always false while eggs need no time ("NoNeedHatch")

void Begin(std::string_view id);  // the pet must be in GameData's list already
void Shorten(int seconds);        // brings the end nearer
void End();                       // marks the pet as ready to come out

// ---- After the saved game was loaded
void MatchPets();                  // takes over the newest pet of the list if the last egg isn't that one
void Repair(std::string_view id);  // lets this pet's egg hatch at once if its start time is lost

}  // namespace Egg

#endif
