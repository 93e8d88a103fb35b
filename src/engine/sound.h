// Sounds, and the players through which they are heard. Without a device all is silent and takes the same time.
#ifndef ENGINE_SOUND_H
#define ENGINE_SOUND_H

#include "engine/sequence.h"

namespace engine {

namespace inside {
struct Recording;
struct Track;
}  // namespace inside

// A sound of the package. The last part of its path is its name: "Main/Sounds/foam.mp3" is "foam".
class SoundClip {
 public:
  SoundClip() = default;
  explicit SoundClip(std::string_view path);  // if there is none, an error is logged
  explicit operator bool() const { return recording_; }
  bool operator==(const SoundClip&) const = default;
  std::string_view Name() const;
  Seconds Length() const;

 private:
  friend class SoundPlayer;
  const inside::Recording* recording_ = nullptr;
};

struct HeardSound {
  SoundClip clip;
  bool isLooping = false;
  Seconds begin{};  // since the start of the game
  bool operator==(const HeardSound&) const = default;
};
std::vector<HeardSound> SoundsHeard();  // now, through all players; also without a device

// Plays a clip round and round, and any number of others once, beside it.
class SoundPlayer {
 public:
  SoundPlayer();
  ~SoundPlayer();
  SoundPlayer(const SoundPlayer&) = delete;

  SoundClip CurrentClip() const { return clip_; }
  void SetClip(SoundClip);  // it begins with the next Play
  void Play();              // goes on where it was paused
  void Pause();
  void Stop();  // also those that are played once
  bool IsPlaying() const { return isPlaying_; }

  // Ends when the clip has been heard, or would have been; in the next frame if there is none. If the game is paused by
  // then, coroutines of a level go on with the game, and those of screens at once.
  Awaitable PlayOnce(SoundClip, float volume = 1);

  float Volume() const;
  void SetVolume(float);
  Awaitable FadeTo(float volume, Seconds);  // goes on while the game stands still
  void SetPitch(float);                     // of all that it plays: 2 is twice as fast
  void SetEnabled(bool);                    // off: silent, whatever it is asked; its clip is heard again afterwards
  bool IsEnabled() const { return isEnabled_; }

 private:
  friend std::vector<HeardSound> SoundsHeard();

  struct Once {
    HeardSound sound;
    Awaitable playing;
  };
  struct Fade {
    float from = 1, to = 1;
    Seconds begin{}, time{};
  };

  std::shared_ptr<inside::Track> track_;  // what is heard
  SoundClip clip_;
  Seconds begin_{};  // of the clip, or when it went on
  std::vector<Once> once_;
  Fade fade_;
  Awaitable fading_;
  bool isPlaying_ = false, isEnabled_ = true;
};

}  // namespace engine
#endif
