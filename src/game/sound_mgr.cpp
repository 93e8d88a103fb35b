#include "game/sound_mgr.h"

#include "data/global.h"
#include "engine/puppets/puppets.h"
#include "engine/time.h"

namespace {

const std::vector<std::string> BGMs = {"default_bgm"};  // the first one is the default
constexpr Seconds musicFade = 0.3s, loopFade = 0.5s;
constexpr Seconds pushPlayPulse = 0.05s;  // shortest time between two domino sounds; closer ones would sound like one

// The fraction of the music's volume that is left while this sound plays. Only jingles lower it.
float MusicUnder(SoundName sound) {
  if (sound == "soundtrack") return 0;
  return sound == "win_game_1" || sound == "combo" || sound.Name().ends_with("_end") ? 0.35f : 1;
}

// The sound players and their state
struct Sounds : Component {
  SoundPlayer music_, effects_, loopPlayer_;
  SoundPlayer clicks_;          // separate, since leaving a level stops all effects, but not the click of the button
  SoundName currentSoundName_;  // the effect started last; ignored if requested again while it plays
  Awaitable loopFade_, musicChange_, tune_;
  std::weak_ptr<void> loop_;  // expires with the last handle of the looping effect
  int playCount_ = 0;
  float musicVolume_ = 1;  // when no jingle plays
  std::optional<Seconds> lastPushTime_;

  Sounds() {
    music_.SetEnabled(Global::IsActiveBgm);
    EnableEffects(Global::IsActiveSound);
  }

  void EnableEffects(bool isEnabled) {
    for (SoundPlayer* player : {&effects_, &clicks_}) player->SetEnabled(isEnabled);
    PauseLoopWithGame();
  }

  // Looping sounds belong to the game's action, so they pause with it.
  void PauseLoopWithGame() { loopPlayer_.SetEnabled(effects_.IsEnabled() && IsClockRunning()); }
  void EveryFrame(Seconds) override { PauseLoopWithGame(); }

  Awaitable PlayEffect(SoundName name, Seconds atLeast, float speed, bool again) {
    // currentSoundName_ is also set for a missing sound, or each call would log an error.
    bool isDropped = std::exchange(currentSoundName_, name) == name && !again;
    SoundClip clip = isDropped ? SoundClip() : Load(name);
    if (clip) {
      effects_.SetPitch(speed);
      if (effects_.IsEnabled() && MusicUnder(name) < 1) {
        tune_.Stop();
        tune_ = LowerMusicFor(clip.Length(), MusicUnder(name));
      }
      SoundMgr::onEffect(clip.Length());
      Run(Forget(std::max<Seconds>(clip.Length() + 0.01s, atLeast)));
    }
    return effects_.PlayOnce(clip);
  }

  void BeginLoop(SoundName name, float speed) {
    loopFade_.Stop();
    currentSoundName_ = name;
    loopPlayer_.SetClip(Load(name));
    loopPlayer_.SetVolume(1);
    loopPlayer_.SetPitch(speed);
    loopPlayer_.Play();
  }

  void PlayMusic(SoundClip clip) {
    if (clip != music_.CurrentClip()) music_.SetClip(clip);
    music_.Play();
  }

  // Lowers the music while a jingle plays. If an earlier jingle has lowered the music further, keeps that volume.
  Sequence LowerMusicFor(Seconds tune, float fraction) {
    music_.FadeTo(std::min(music_.Volume(), musicVolume_ * fraction), 0.15s);
    co_await RealTime{tune};
    RestoreMusic();
  }
  void RestoreMusic() { music_.FadeTo(musicVolume_, 0.8s); }

  static SoundClip Load(SoundName name) { return name == SoundName() ? SoundClip() : SoundClip(name.Name()); }

  // Clears currentSoundName_ after some time, even if another effect has started meanwhile. Uses real time, since
  // screens play sounds while the game is paused.
  Sequence Forget(Seconds time) {
    co_await RealTime{time};
    currentSoundName_ = {};
  }

  Sequence FadeLoop() {
    co_await loopPlayer_.FadeTo(0, loopFade * loopPlayer_.Volume());
    SoundMgr::StopSound();
  }

  Sequence ChangeMusic(std::string name, float volume) {
    co_await music_.FadeTo(0, musicFade);
    PlayMusic(SoundClip(name));
    music_.FadeTo(musicVolume_ = volume, musicFade);
  }
};
COMPONENT(Sounds);

Sounds& Instance() {
  static const Ref<Sounds> instance = Scene().Create("Sound").Add<Sounds>();
  return *instance.operator->();
}

}  // namespace

namespace SoundMgr {

SoundName SoundName::Named(std::string_view name) {
  SoundName sound;
  auto found = std::ranges::find(soundNames, name);
  if (found == std::end(soundNames)) LogError("Unknown sound \"" + std::string(name) + "\"");
  else sound.number = unsigned(found - std::begin(soundNames));
  return sound;
}

void Init() {
  Instance();
  SetClickSound([] { Instance().clicks_.PlayOnce(Sounds::Load("click_button")); });
  engine::inside::whenTold = [](const std::string& sound) { PlaySound(SoundName::Named(sound), 1, true); };
}

// ---- Effects

Awaitable PlaySound(SoundName name, float speed, bool again) { return Instance().PlayEffect(name, {}, speed, again); }
Awaitable PlaySoundAndWait(SoundName name, Seconds waitTime, float speed) {
  return Instance().PlayEffect(name, waitTime, speed, false);
}

Lasting PlaySound(SoundName name, Endless, float speed) {
  Sounds& sounds = Instance();
  bool isHeard = StateOfLoop() == LoopState::Held && sounds.loopPlayer_.CurrentClip().Name() == name.Name();
  std::shared_ptr<void> loop = isHeard ? sounds.loop_.lock() : nullptr;
  if (!loop) {
    sounds.BeginLoop(name, speed);
    loop = std::make_shared<int>();
    sounds.loop_ = loop;
  }
  return Lasting([loop]() mutable {
    bool isCurrent = loop == Instance().loop_.lock();
    loop = nullptr;
    if (isCurrent && StateOfLoop() == LoopState::Orphaned) StopLoopSound();
  });
}

LoopState StateOfLoop() {
  const Sounds& sounds = Instance();
  if (!sounds.loopPlayer_.IsPlaying()) return LoopState::Silent;
  if (sounds.loopFade_.IsRunning()) return LoopState::Fading;
  return sounds.loop_.expired() ? LoopState::Orphaned : LoopState::Held;
}

void StopSound() {
  StopSoundPlayer();
  StopLoopSound();
}

void StopSoundPlayer() {
  Sounds& sounds = Instance();
  sounds.currentSoundName_ = {};
  sounds.effects_.Stop();
  if (!sounds.tune_.IsRunning()) return;
  sounds.tune_.Stop();
  sounds.RestoreMusic();
}

void StopLoopSound() {
  Sounds& sounds = Instance();
  if (sounds.loopPlayer_.CurrentClip().Name() == sounds.currentSoundName_.Name()) sounds.currentSoundName_ = {};
  sounds.loopFade_.Stop();
  sounds.loopPlayer_.Pause();
  sounds.loopPlayer_.SetVolume(1);
}

void StopSoundGradual() {
  Instance().currentSoundName_ = {};
  Instance().loopFade_ = Instance().FadeLoop();
}

void PlayDominoPushSounds() {
  Sounds& sounds = Instance();
  if (sounds.lastPushTime_ && GameTime() - *sounds.lastPushTime_ <= pushPlayPulse) return;
  constexpr SoundName pushes[] = {"domino", "domino1", "domino2"};
  sounds.effects_.PlayOnce(Sounds::Load(pushes[sounds.playCount_++ % 3]), 0.9f);
  sounds.lastPushTime_ = GameTime();
}
void ResetDominoPlayCount() { Instance().playCount_ = 0; }

// ---- Music

SoundPlayer& BGMPlayer() { return Instance().music_; }
SoundPlayer& LoopSoundPlayer() { return Instance().loopPlayer_; }

void PlayBGM() { Instance().PlayMusic(SoundClip(BGMs[0])); }
void PlayLevelBGM(SoundName name) {
  if (BGMPlayer().CurrentClip().Name() == name.Name()) return;
  if (SoundClip clip = Sounds::Load(name)) Instance().PlayMusic(clip);
}

void ContinueBGM() { BGMPlayer().Play(); }
void PauseBGM() { BGMPlayer().Pause(); }

void ChangeBGMVolume(float volume) {
  if (!BGMPlayer().CurrentClip()) PlayBGM();
  BGMPlayer().FadeTo(Instance().musicVolume_ = volume, musicFade);
}

void onChangeBGM(int id, float volume) {
  Log("Change BGM:" + std::to_string(id));
  Sounds& sounds = Instance();
  sounds.musicChange_.Stop();
  if (id >= 0 && id < int(BGMs.size())) sounds.musicChange_ = sounds.ChangeMusic(BGMs[id], volume);
}

// ---- The player's sound settings

void OpenBgm() { BGMPlayer().SetEnabled(true); }
void CloseBgm() { BGMPlayer().SetEnabled(false); }

void OpenSound() {
  Instance().EnableEffects(true);
  StopSound();
}
void CloseSound() { Instance().EnableEffects(false); }

}  // namespace SoundMgr
