// An animal that enjoys being touched.
#ifndef LEVELS_CARE_ATTENTIVE_H
#define LEVELS_CARE_ATTENTIVE_H

#include "game/level.h"

// Attach it to a Puppet. The scene's file must contain "like": "animal_motions", which adds the clip for Enjoy, and
// makes the animal's pupils watch the finger.
class Attentive : public Component {
 public:
  void Enjoy();  // shuts its eyes and sways its head, while its current clip goes on

 private:
  Sequence LeanIn();

  Sequence leaning_;
};

#endif
