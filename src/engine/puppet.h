// A drawn character.
#ifndef ENGINE_PUPPET_H
#define ENGINE_PUPPET_H

#include "engine/component.h"

namespace engine {

// Clips nobody described get a default motion.
class Puppet : public Component {
 public:
  Awaitable Play(std::string_view clip);  // at once in its first pose; the clip before it never ends
  void Play(std::string_view clip, Endless);
  void SetSpeed(float);                   // 0 holds it
};

}  // namespace engine
#endif
