// Pupils that watch a tool or the finger, for faces without a model (face_model.h).
#ifndef LEVELS_CARE_GAZE_H
#define LEVELS_CARE_GAZE_H

#include "game/level.h"

// Attach it to the node of the pupils. If there is nothing to watch, they look straight ahead.
class Gaze : public Component {
 public:
  void Watch(Node node) { watched_ = node; }

 private:
  void EveryFrame(Seconds) override;
  std::optional<Vec> Sight() const;

  float reach_ = FromScene("reach", 0.15f);  // how far the pupils move from the middle
  bool watchesFinger_ = FromScene("watchesFinger", false);
  Vec ahead_ = object.LocalPosition();
  Node watched_;
};

#endif
