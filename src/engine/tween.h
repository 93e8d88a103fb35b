// Changes over time: a move, a fade, a number that counts up.
#ifndef ENGINE_TWEEN_H
#define ENGINE_TWEEN_H

#include "engine/sequence.h"

namespace engine {

// What MoveTo and its like return. Its options may follow at once or later:
//   m_Cloud.MoveTo({.x = 5}, 2s).Delay(0.5s).ThereAndBack();
class Tween : public Awaitable {
 public:
  using Awaitable::Awaitable;
};

}  // namespace engine
#endif
