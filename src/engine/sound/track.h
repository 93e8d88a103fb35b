// The data of a SoundPlayer that the thread of the sound device mixes.
#ifndef ENGINE_SOUND_TRACK_H
#define ENGINE_SOUND_TRACK_H

#include <mutex>

#include "engine/sound/recordings.h"

namespace engine::inside {

// A clip that is being played. Its gain changes gradually, so that no sound begins or ends with a click.
struct Voice {
  std::shared_ptr<Samples> samples;
  float volume = 1;
  bool isLooping = false;
  enum { Heard, Paused, Ending, Over } state = Heard;
  double at = 0;    // position in the clip, in pairs of samples
  float gain = -1;  // present volume; -1: the sound hasn't begun
};

struct Track {
  std::shared_ptr<Voice> clip;
  std::vector<std::shared_ptr<Voice>> others;
  float volume = 1, target = 1;  // `volume` moves gradually towards `target`
  float change = 1;              // change of `volume` per sample
  float pitch = 1;
  bool isEnabled = true;

  void Add(std::shared_ptr<Voice>);  // also removes voices that have ended
  void AddTo(std::vector<float>& sum);
};

inline bool isMixHeard = false;  // a device or a tool uses the mix; otherwise no sound is decoded
inline std::mutex mixing;        // must be locked to change a track
std::shared_ptr<Track> NewTrack();
void Mix(std::int16_t* to, int pairs);  // `pairs` samples for left and right each

}  // namespace engine::inside
#endif
