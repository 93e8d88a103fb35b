// What each effect is made of, as effects.json in the resources describes it.
#ifndef ENGINE_DRAW_EFFECTS_H
#define ENGINE_DRAW_EFFECTS_H

#include <memory>

#include "engine/values.h"

namespace engine {
class Json;
}

namespace engine::inside {

struct Sprite;

// Each particle gets a value of its own.
struct Range {
  float from = 0, to = 0;
};
void Read(const Json&, Range&);  // 2, or [1, 3]

// Particles of one kind. An effect may have several kinds at once.
struct Spray {
  std::vector<std::shared_ptr<const Sprite>> pictures;  // each gets one of them, and one of the colours
  std::vector<Color> colors{{}};

  int count = 10;          // so many come
  Seconds during{0.1f};    // within this time,
  Seconds after{0};        // from then on
  bool isEndless = false;  // again and again
  Vec area;                // from anywhere in this rectangle around the thing

  Range life{1, 1};                 // seconds
  Range size{0.5f, 0.5f};           // units; of the picture's longer side
  Range speed;                      // units a second
  float towards = 0, spread = 360;  // degrees, seen from above the thing, and how far they may miss that
  float gravity = 0;                // units a second, each second
  float drag = 0;                   // the share of the speed that the air takes away in a second, e to the power of it
  Range sway;                       // units to and fro across the way
  float swaysPerSecond = 0.5f;
  Range angle{0, 360};                // at first
  Range turn;                         // degrees a second
  float flipsPerSecond = 0;           // like paper that tumbles
  bool isAlongWay = false;            // it points where it flies
  bool isFollowing = false;           // it moves along with the thing
  std::vector<float> grows{1};        // its size from birth to end, in even steps
  std::vector<float> fades{1, 1, 0};  // its alpha
};

using Effect = std::vector<Spray>;
const Effect* EffectNamed(std::string_view name);  // nothing if there is none

}  // namespace engine::inside
#endif
