// A hand that points at a tube, and bobs up and down until it is hidden.
#ifndef LEVELS_SORTING_TUBE_FINGER_H
#define LEVELS_SORTING_TUBE_FINGER_H

#include "engine/engine.h"

class TubeFinger : public Component {
 public:
  void PointAt(Node tube);
  void Hide();

 private:
  Sequence Bob(Vec place);
  Sequence bobbing_;
};

#endif
