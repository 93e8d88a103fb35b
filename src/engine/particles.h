// Hair that flies, sparkles, steam.
#ifndef ENGINE_PARTICLES_H
#define ENGINE_PARTICLES_H

#include "engine/component.h"

namespace engine {

// All effects on a thing and below it.
class Particles : public Component {
 public:
  Awaitable Play();                       // those that play go on
  void Stop();
};

}  // namespace engine
#endif
