// The animation clips of a Puppet, as the scene describes them.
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

// The difference between a part and its drawn pose.
struct Pose {
  Vec move, turn, grow{1, 1, 1};
  float fade = 1;
  std::optional<bool> isSeen;  // empty: unchanged

  void Add(const Pose&);
  Pose Toward(const Pose&, float progress) const;
  bool operator==(const Pose&) const = default;
};

struct Key {
  float at;  // in seconds
  Pose pose;
};

struct Motion {
  size_t part = 0;
  std::vector<Key> keys;
  float every = 0;              // repeats after this many seconds; 0: runs once
  Ease ease = Ease::InOutSine;  // between two keys

  Pose At(float seconds) const;
};

struct Clip {
  std::string name;
  float lasts = 1;
  std::vector<Motion> motions;
  std::vector<std::pair<float, std::string>> events;  // sorted by their times in seconds
};

struct Clips {
  std::vector<std::string> parts{""};  // names of the animated nodes; "" is the puppet itself
  Clip always;                         // runs all the time, together with any other clip
  std::vector<Clip> list;

  explicit Clips(const Component& puppet);
  // Returns the clip "*" if there is no clip with this name, or a small hop if there is no clip "*" either
  const Clip& Named(std::string_view name) const;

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
