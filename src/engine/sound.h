// Sounds, and the players that play them. Without a sound device nothing is heard, but sounds last just as long.
#ifndef ENGINE_SOUND_H
#define ENGINE_SOUND_H

#include "engine/sequence.h"

namespace engine {

namespace inside {
struct Recording;
struct Track;
}  // namespace inside

// A sound of the package. Its name is the last part of the path, without the extension: "Main/Sounds/foam.mp3" is
// "foam".
class SoundClip {
 public:
  SoundClip() = default;
  explicit SoundClip(std::string_view path);  // logs an error if there is no such sound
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
std::vector<HeardSound> SoundsHeard();  // all sounds that are playing now, whether there is a sound device or not

// Plays one clip in a loop, and any number of other clips once each at the same time.
class SoundPlayer {
 public:
  SoundPlayer();
  ~SoundPlayer();
  SoundPlayer(const SoundPlayer&) = delete;

  SoundClip CurrentClip() const { return clip_; }
  void SetClip(SoundClip);  // stops the current clip; Play starts the new one
  void Play();              // continues where it was paused
  void Pause();
  void Stop();  // also stops the clips that are played once
  bool IsPlaying() const { return isPlaying_; }

  // The returned Awaitable ends after the clip's Length(), whatever the pitch, and even if the clip couldn't be heard;
  // without a clip, in the next frame. If the game is paused at that time, coroutines of screens continue at once, and
  // those of the level when the game goes on.
  Awaitable PlayOnce(SoundClip, float volume = 1);

  float Volume() const;
  void SetVolume(float);
  Awaitable FadeTo(float volume, Seconds);  // also runs while the game is paused
  void SetPitch(float);                     // for all its clips; 2 is twice as fast
  // Disabled: all clips are silent, including those that PlayOnce starts meanwhile. Once the player is enabled again,
  // the looping clip can be heard again, but the others stay silent until their end.
  void SetEnabled(bool);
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

  std::shared_ptr<inside::Track> track_;  // what the audio thread mixes
  SoundClip clip_;
  Seconds begin_{};  // when the clip was started or continued
  std::vector<Once> once_;
  Fade fade_;
  Awaitable fading_;
  bool isPlaying_ = false, isEnabled_ = true;
};

}  // namespace engine
#endif
