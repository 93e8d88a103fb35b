// An animal that notices the player.
#ifndef LEVELS_CARE_ATTENTIVE_H
#define LEVELS_CARE_ATTENTIVE_H

#include "game/level.h"

// It sits beside a Puppet with the motions of animal_motions.json. There its "Pupils" get a Gaze, too.
class Attentive : public Component {
 public:
  void Enjoy();  // it shuts its eyes and leans into the hand, over whatever else it does

 private:
  Sequence LeanIn();

  Sequence leaning_;
};

#endif
