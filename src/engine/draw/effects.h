// The particle effects that effects.json defines.
#ifndef ENGINE_DRAW_EFFECTS_H
#define ENGINE_DRAW_EFFECTS_H

#include <memory>

#include "engine/values.h"

namespace engine {
class Json;
}

namespace engine::inside {

struct Sprite;

// Each particle gets a random value between `from` and `to`.
struct Range {
  float from = 0, to = 0;
};
void Read(const Json&, Range&);  // reads a number, or a list such as [1, 3]

// One kind of particles. An effect may emit several kinds at once.
struct Spray {
  // Each particle gets a random image, and a random one of `colors`.
  std::vector<std::shared_ptr<const Sprite>> pictures;
  std::vector<Color> colors{{}};

  int count = 10;          // number of particles
  Seconds during{0.1f};    // time within which they are emitted
  Seconds after{0};        // delay before the first one
  bool isEndless = false;  // emits `count` particles in each `during`, until it is stopped
  Vec area;                // particles start anywhere in a rectangle of this size around the node

  Range life{1, 1};        // in seconds
  Range size{0.5f, 0.5f};  // length of the image's longer side, in units
  Range speed;             // in units per second
  // Direction in degrees, counter-clockwise from the node's up, and the angle over which the particles scatter.
  float towards = 0, spread = 360;
  float gravity = 0;  // in units per second²
  float drag = 0;     // slows them down by the factor e^-drag per second
  Range sway;         // how far they swing to each side, in units
  float swaysPerSecond = 0.5f;
  Range angle{0, 360};                // at the start, in degrees
  Range turn;                         // in degrees per second
  float flipsPerSecond = 0;           // turns over like a falling piece of paper
  bool isAlongWay = false;            // points in the direction of flight
  bool isFollowing = false;           // moves along with the node
  std::vector<float> grows{1};        // size factors at even intervals during a particle's life
  std::vector<float> fades{1, 1, 0};  // alpha at even intervals during a particle's life
};

using Effect = std::vector<Spray>;
const Effect* EffectNamed(std::string_view name);  // null if there is none

}  // namespace engine::inside
#endif
