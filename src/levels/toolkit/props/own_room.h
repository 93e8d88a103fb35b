// A room of its own for a level whose scene others play, too. The level table names it: "with": { "room": "Picnic" }.
#ifndef LEVELS_TOOLKIT_PROPS_OWN_ROOM_H
#define LEVELS_TOOLKIT_PROPS_OWN_ROOM_H

#include "game/level.h"

class OwnRoom {
 public:
  OwnRoom() = default;
  OwnRoom(Node level, const std::string& picture);
  void Cheer() const;  // somebody in it is glad about what the player has done

 private:
  Node room_;
};

#endif
