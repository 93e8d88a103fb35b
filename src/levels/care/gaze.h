// Pupils that watch a tool or the finger, for a face that has no model with regions.
#ifndef LEVELS_CARE_GAZE_H
#define LEVELS_CARE_GAZE_H

#include "game/level.h"

// It sits on the pupils. While there is nothing to watch, they look at the player.
class Gaze : public Component {
 public:
  void Watch(Node thing) { watched_ = thing; }

 private:
  void EveryFrame(Seconds) override;
  std::optional<Vec> Sight() const;

  float reach_ = FromScene("reach", 0.15f);  // how far they go
  bool watchesFinger_ = FromScene("watchesFinger", false);
  Vec ahead_ = object.LocalPosition();
  Node watched_;
};

#endif
