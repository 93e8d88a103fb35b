// An animal that notices the player.
#ifndef LEVELS_CARE_ATTENTIVE_H
#define LEVELS_CARE_ATTENTIVE_H

#include "game/level.h"

// It sits beside a Puppet with the motions of animal_motions.json. Its part "Gaze" follows the finger.
class Attentive : public Component {
 public:
  void Enjoy();  // it shuts its eyes and leans into the hand, over whatever else it does

 private:
  void EveryFrame(Seconds) override;
  Sequence LeanIn();

  Node gaze_ = Child("Gaze");
  Vec ahead_ = gaze_.LocalPosition();
  Sequence leaning_;
};

#endif
