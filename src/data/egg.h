// The egg that is hatching. There is at most one, and it belongs to the player's newest pet.
#ifndef DATA_EGG_H
#define DATA_EGG_H

#include <string_view>

namespace Egg {

bool HasBegun();    // an egg is hatching; true from Begin() until End()
bool IsHatching();  // an egg is hatching; always false if the remote config lets eggs hatch at once (NoNeedHatch)

void Begin(std::string_view id);  // the pet must be in GameData's list already
void Shorten(int seconds);        // reduces the time until the egg hatches
void End();                       // marks the pet as ready to come out

// ---- After the saved game was loaded
void SyncWithPets();                          // corrects the saved id of the last egg if it isn't the newest pet's
void HatchIfTimeIsLost(std::string_view id);  // lets this pet's egg hatch at once if its start time is lost

}  // namespace Egg

#endif
