// What a player makes heard. Tracks are mixed in a thread of the sound device.
#ifndef ENGINE_SOUND_TRACK_H
#define ENGINE_SOUND_TRACK_H

#include <mutex>

#include "engine/sound/recordings.h"

namespace engine::inside {

// A clip that is being heard. Its gain glides, so that nothing begins anew or ends with a click.
struct Voice {
  std::shared_ptr<Samples> samples;
  float volume = 1;
  bool isEndless = false;
  enum { Heard, Paused, Ending, Over } state = Heard;
  double at = 0;    // in pairs of samples
  float gain = -1;  // it hasn't begun
};

struct Track {
  std::shared_ptr<Voice> clip;
  std::vector<std::shared_ptr<Voice>> others;
  float volume = 1, target = 1;  // one glides to the other,
  float change = 1;              // by so much a sample
  float pitch = 1;
  bool isEnabled = true;

  void Add(std::shared_ptr<Voice>);  // and forgets those that have been heard
  void AddTo(std::vector<float>& sum);
};

inline bool isMixHeard = false;  // a device or a tool asks for it; else nothing is decoded
inline std::mutex mixing;        // held by whoever changes a track
std::shared_ptr<Track> NewTrack();
void Mix(std::int16_t* to, int pairs);  // left and right

}  // namespace engine::inside
#endif
