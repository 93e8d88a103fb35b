// What the scene's text says of a puppet's clips.
#ifndef ENGINE_PUPPETS_CLIP_H
#define ENGINE_PUPPETS_CLIP_H

#include <optional>
#include <string>
#include <vector>

#include "engine/values.h"

namespace engine {

class Component;
class Json;

namespace inside {

// How a part differs from the way it was drawn.
struct Pose {
  Vec move, turn, grow{1, 1, 1};
  float fade = 1;
  std::optional<bool> isSeen;  // nothing: as it is

  void Add(const Pose&);
  Pose Toward(const Pose&, float share) const;
  bool operator==(const Pose&) const = default;
};

struct Key {
  float at;  // in seconds
  Pose pose;
};

struct Motion {
  size_t part = 0;
  std::vector<Key> keys;
  float every = 0;              // it begins anew after so many seconds; 0: it happens once
  Ease ease = Ease::InOutSine;  // from key to key

  Pose At(float seconds) const;
};

struct Clip {
  std::string name;
  float lasts = 1;
  std::vector<Motion> motions;
  std::vector<std::pair<float, std::string>> events;  // in the order of their times
};

struct Clips {
  std::vector<std::string> parts{""};  // the first one is the puppet itself
  Clip always;                         // goes on whatever else it does
  std::vector<Clip> list;

  explicit Clips(const Component& puppet);
  const Clip& Named(std::string_view name) const;  // of those nobody described: "*", or a hop

 private:
  Clip Read(const Json&);
  void TakeOver(const Json& names, Clip&) const;
  void ReadPart(const Json&, size_t part, Clip&);
  Motion ReadMotion(const Json&, const std::string& word, float lasts, float every) const;
  size_t Part(const std::string& name);
};

}  // namespace inside
}  // namespace engine
#endif
