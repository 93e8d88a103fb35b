// Wiping away, and painting in.
#ifndef ENGINE_COVERAGE_H
#define ENGINE_COVERAGE_H

#include "engine/component.h"

namespace engine {

// A picture that brushes wipe away or paint in. A brush is a "Brush" of the scene, and works while it is shown.
class CoverageLayer : public Component {
 public:
  void WipeOff(Seconds later);            // all of it is there, and from then on brushes wipe it away
  void PaintIn(Seconds later);            // nothing of it is there, and from then on brushes paint it in
  void Finish();                          // the rest at once
  float AlphaRatio() const;               // how much of it is there, 0 to 1
};

}  // namespace engine
#endif
