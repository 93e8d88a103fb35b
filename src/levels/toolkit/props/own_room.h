// A background of its own for a level that shares its scene with others. The level table names it:
//   "with": { "room": "Picnic" }
#ifndef LEVELS_TOOLKIT_PROPS_OWN_ROOM_H
#define LEVELS_TOOLKIT_PROPS_OWN_ROOM_H

#include "game/level.h"

class OwnRoom {
 public:
  OwnRoom() = default;
  OwnRoom(Node level, const std::string& picture);
  void Cheer() const;  // a character in the room cheers, as the player has done something well

 private:
  Node room_;
};

#endif
