// A room of its own for a level whose scene others play, too. The level table names it: "with": { "room": "Picnic" }.
// Its "Onlooker" also cheers when a finger touches it, until all is done, and each of its "Friends" hops. A clip of the
// onlooker "tells" the names of sounds.
#ifndef LEVELS_TOOLKIT_PROPS_OWN_ROOM_H
#define LEVELS_TOOLKIT_PROPS_OWN_ROOM_H

#include "game/level.h"

class OwnRoom {
 public:
  OwnRoom() = default;
  OwnRoom(Node level, const std::string& picture);
  void Cheer() const { Play("cheers"); }      // somebody in it is glad about what the player has done
  void Rejoice() const { Play("rejoices"); }  // and more so when all is done
  void Eat() const { Play("eats"); }          // what has been brought to the mouth
  Vec Mouth() const { return room_.Child("Sparkles").Position(); }

  // Its "Company" is a puppet whose clips "1" to "5" change it for good, each on top of those before: with everything
  // that is done, another one wakes up, or a smile grows.
  bool HasCompany() const { return bool(company_); }
  void JoinIn(int number) const;
  Vec MouthOf(int number) const;  // where the part of that number is, if there is one

 private:
  void Play(std::string_view clip) const;
  Node room_, onlooker_, company_;
};

#endif
