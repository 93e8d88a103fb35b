// Sounds: their timing, which doesn't need audio output; the mixed audio, which must have no clicks; and the build of
// recipes.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>

#include "engine/assets/drawing.h"
#include "engine/assets/package.h"
#include "engine/log.h"
#include "engine/objects/object.h"
#include "engine/run/frames_test.h"
#include "engine/run/posted.h"
#include "engine/sound/device.h"
#include "engine/sound/track.h"
#include "engine/store/files.h"
#include "engine/time.h"
#include "game/game_controller.h"
#include "game/sound_mgr.h"
#include "game/view.h"
#include "sounds/build.h"
#include "sounds/finish.h"
#include "stock/game/sound_end.h"

namespace {

namespace fs = std::filesystem;

// Works on a small package of its own, whose list gives each sound a name, a length in seconds and
// a file. The audio files themselves are never written, since timing needs only the lengths. The
// sound manager keeps its state between tests, so TearDown has to bring it to rest.
class Sounds : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    fs::path package = fs::path(testing::TempDir()) / "sound_test";
    fs::create_directories(package / "sounds");
    std::ofstream list(package / "sounds/list.txt");
    // At 60 frames per second, foam lasts 60 frames, switch 30 and sheep 180; the tests below
    // count on these numbers.
    list << "foam 1 foam.ogg\nfoam_b 1 foam_b.ogg\nfoam_c 1 foam_c.ogg\nsheep 3 sheep.ogg\nswitch 0.5 switch.ogg\n"
            "dryer 2 dryer.ogg\nshower 2 shower.ogg\ndomino 0.1 domino.ogg\ndomino1 0.1 domino1.ogg\n"
            "domino2 0.1 domino2.ogg\ndefault_bgm 60 default_bgm.ogg\nwatersort_bgm 60 watersort_bgm.ogg\n"
            "pet_bgm 60 pet_bgm.ogg\nwin_game_1 3 win_game_1.ogg\n";
    // Closing writes out the buffered text, so that the package is opened with a complete list.
    list.close();
    std::vector<std::uint8_t> screen = Pack(Drawing());
    // The temporary stream is closed at the end of this statement, before the package is opened.
    std::ofstream(package / "PetsView.scene").write(reinterpret_cast<char*>(screen.data()), std::ssize(screen));
    inside::OpenPackage(package);
    UseDataFolder(package / "data");
  }
  void TearDown() override {
    SoundMgr::StopSound();
    SoundMgr::ClearOnPlayOver();
    // A test may have left the clock paused, so it must run again before the frames below. These
    // 300 frames are longer than the longest effect in the list, which takes 180.
    SetClockRunning(true);
    Frames(300);
  }
};

TEST_F(Sounds, SameSoundIsNotRepeatedWhileItPlays) {
  EXPECT_EQ(60, FramesUntilEnd(PlaySound("foam")));
  EXPECT_EQ(1, FramesUntilEnd(PlaySound("foam"))) << "the sound is still current, so it isn't repeated";
  // The refused call before this one lasted a single frame, after which the sound may be played in
  // full again.
  EXPECT_EQ(60, FramesUntilEnd(PlaySound("foam")));
  Frames(1);
  PlaySound("foam");
  // The third argument allows repetition although the same sound started just before.
  EXPECT_EQ(60, FramesUntilEnd(PlaySound("foam", 1, true))) << "repetition was requested";
}

TEST_F(Sounds, EndOfAnEarlierSoundAllowsALaterOneToRepeat) {
  PlaySound("foam");
  Frames(30);
  PlaySound("sheep");
  Frames(30);
  // Foam has ended at frame 60, but sheep is still the current sound in this call, so it is
  // refused. One frame later it may start again, although its first playback has reached only
  // frame 31 of 180.
  EXPECT_EQ(1, FramesUntilEnd(PlaySound("sheep")));
  EXPECT_EQ(180, FramesUntilEnd(PlaySound("sheep")));
}

TEST_F(Sounds, PlaySoundAndWaitBlocksRepetitionForAGivenTime) {
  SoundMgr::PlaySoundAndWait("switch", 2s);
  // The block lasts 120 frames, far longer than the 30 of the sound. The refused call takes frame
  // 119, and one more frame reaches the end of the block.
  Frames(118);
  EXPECT_EQ(1, FramesUntilEnd(PlaySound("switch")));
  Frames(1);
  // The given time is 6 frames, but the caller still waits for the 30 frames of the sound.
  EXPECT_EQ(30, FramesUntilEnd(SoundMgr::PlaySoundAndWait("switch", 0.1s)));
}

TEST_F(Sounds, OnPlayOverIsCalledOnce) {
  // The callbacks in this test capture nothing, so their counters are static. This one is set to 0
  // separately because a static keeps its value if the test is repeated in the same process.
  static int told = 0;
  told = 0;
  auto tell = [] { told++; };
  SoundMgr::SetOnPlayOver(tell);
  PlaySound("foam");
  Frames(10);
  PlaySound("foam");    // ignored, as "foam" is still playing
  PlaySound("switch");  // ends first, which calls `tell`
  // Switch began at frame 10 and ends at frame 40, so at frame 39 nothing may have been reported.
  // When foam ends at frame 60, the callback has already been used up.
  Frames(29);
  EXPECT_EQ(0, told);
  Frames(1);
  EXPECT_EQ(1, told);
  Frames(100);
  EXPECT_EQ(1, told);

  SoundMgr::CloseSound();
  SoundMgr::SetOnPlayOver(tell);
  PlaySound("foam");
  Frames(60);
  EXPECT_EQ(2, told) << "the callback must also run with sounds off";
  SoundMgr::OpenSound();
  Frames(1);

  SoundMgr::SetOnPlayOver(tell);
  static int complaints = 0;
  ListenToLog([](LogLevel, const std::string&) { return complaints++, false; });
  // Three attempts at a missing sound cause one complaint, and they leave the callback waiting for
  // the next real sound.
  for (int frame = 0; frame < 3; frame++) PlaySound("bath"), Frames(1);  // a sound that doesn't exist
  ListenToLog(nullptr);
  EXPECT_EQ(2, told);
  EXPECT_EQ(1, complaints);
  PlaySound("foam");
  Frames(60);
  EXPECT_EQ(3, told);

  SoundMgr::SetOnPlayOver(tell);
  PlaySound("foam", 1, true);
  // Clearing removes the callback but foam plays on, so its end must go unnoticed.
  SoundMgr::ClearOnPlayOver();
  Frames(100);
  EXPECT_EQ(3, told);
}

TEST_F(Sounds, LoopsPlayUntilAllTheirHandlesAreDestroyed) {
  const auto isHeard = [] { return SoundMgr::LoopSoundPlayer().IsPlaying(); };
  Lasting one = PlaySound("dryer", Looping);
  // Both handles belong to the same loop, so stopping one of them must not end it.
  Lasting same = PlaySound("dryer", Looping);
  one.Stop();
  EXPECT_TRUE(isHeard());
  Lasting other = PlaySound("shower", Looping);
  // This handle belongs to the earlier loop and has no power over the shower that replaced it.
  same.Stop();
  EXPECT_TRUE(isHeard()) << "the second loop must continue";
  SoundMgr::StopSoundGradual();
  Frames(15);
  // The fade takes 30 frames, so half the volume is left after 15.
  EXPECT_NEAR(0.5, SoundMgr::LoopSoundPlayer().Volume(), 0.01);
  // Starting the loop again during the fade cancels the fade and brings back the full volume. The
  // new handle keeps the loop alive when the older one is stopped.
  Lasting anew = PlaySound("shower", Looping);
  other.Stop();
  Frames(60);
  EXPECT_TRUE(isHeard());
  EXPECT_EQ(1, SoundMgr::LoopSoundPlayer().Volume());
  SoundMgr::StopSoundGradual();
  Frames(31);
  EXPECT_FALSE(isHeard());
}

TEST_F(Sounds, LoopsStopWithTheirLastHandleUnlessTheyFadeOut) {
  const SoundPlayer& player = SoundMgr::LoopSoundPlayer();
  Lasting dryer = PlaySound("dryer", Looping);
  // Without a fade, stopping the only handle silences the loop at once.
  dryer.Stop();
  EXPECT_FALSE(player.IsPlaying());

  dryer = PlaySound("dryer", Looping);
  PlaySound("sheep");
  SoundMgr::StopSoundGradual();
  // The fade has already begun, so losing the last handle must not cut it short.
  dryer.Stop();
  Frames(15);
  EXPECT_TRUE(player.IsPlaying());
  EXPECT_NEAR(0.5, player.Volume(), 0.01);
  EXPECT_EQ(2u, SoundsHeard().size());
  SoundMgr::StopSoundGradual();  // doesn't interrupt the fade
  // 15 + 16 = 31 frames after the first call everything is silent, including the sheep, which
  // would otherwise last 180 frames. A fade restarted by the second call would still be heard.
  Frames(16);
  EXPECT_TRUE(SoundsHeard().empty());
}

TEST_F(Sounds, SoundsHeardListsThePlayingSounds) {
  auto heard = [] {
    std::string names;
    for (const HeardSound& sound : SoundsHeard())
      names += std::string(sound.clip.Name()) + (sound.isLooping ? "* " : " ");
    return names;
  };
  Lasting dryer = PlaySound("dryer", Looping);
  PlaySound("switch");
  PlaySound("sheep");
  // One-time sounds come first in the order of their start, then the loop with its star, although
  // it was started before them.
  EXPECT_EQ(heard(), "switch sheep dryer* ");
  Frames(30);
  EXPECT_EQ(heard(), "sheep dryer* ");
  SoundMgr::CloseSound();
  EXPECT_EQ(heard(), "");
  SoundMgr::OpenSound();  // doesn't resume the old sounds
  EXPECT_EQ(heard(), "");
}

// Counts how often its coroutine got past the end of the sound. Repetition is allowed, so that two
// of these components can play foam at overlapping times.
struct Waiting : Component {
  int heard = 0;
  Sequence Play() {
    co_await PlaySound("foam", 1, true);
    heard++;
  }
};

TEST_F(Sounds, SoundsEndDuringAPauseButLevelsContinueAfterIt) {
  Ref<Waiting> level = Scene().Create("Level").Add<Waiting>(), screen = Scene().Create("Screen").Add<Waiting>();
  // This mark is the only difference between the two components. It lets the screen go on during
  // the pause while the level waits.
  inside::Object::Must(screen).isOnScreen = true;
  engine::Run(level->Play());
  Frames(10);
  engine::Run(screen->Play());
  SetClockRunning(false);
  // The two sounds need 50 and 60 more frames, so both have ended within these 70.
  Frames(70);
  EXPECT_TRUE(SoundsHeard().empty());
  EXPECT_EQ(screen->heard, 1);
  EXPECT_EQ(level->heard, 0);
  SetClockRunning(true);
  // The level learns of the end of its sound in the first frame after the pause.
  Frames(1);
  EXPECT_EQ(level->heard, 1);
  level.Destroy(), screen.Destroy();
}

TEST_F(Sounds, LoopsAreSilentWhileTheGameIsPaused) {
  // The handle must live through both rounds, or the loop would end instead of coming back after
  // the pause.
  const Lasting dryer = PlaySound("dryer", Looping);
  for (bool isRunning : {false, true}) {
    SetClockRunning(isRunning);
    Frames(1);
    EXPECT_EQ(SoundsHeard().size(), size_t(isRunning));
  }
}

TEST_F(Sounds, SameSoundStartedTwiceAtOnceIsHeardOnce) {
  SoundPlayer player;
  const SoundClip foam("foam");
  // A repeat 3 frames later counts as the same start, while one after 4 frames is a second sound,
  // as the end of this test shows.
  player.PlayOnce(foam);
  Frames(3);
  EXPECT_EQ(60, FramesUntilEnd(player.PlayOnce(foam)))
      << "a caller must wait for the whole length, though the sound isn't played twice";
  player.PlayOnce(foam);
  Frames(4);
  player.PlayOnce(foam);
  EXPECT_EQ(2u, SoundsHeard().size());
}

TEST_F(Sounds, VariantsOfASoundTakeTurns) {
  std::set<std::string> heard;
  const inside::Recording& foam = *inside::FindRecording("foam");
  std::string last;
  // The chances include both ends of the range: 1 must not lead past the last variant, and equal
  // chances in a row must still give different ones.
  for (float chance : {0.f, 0.99f, 0.5f, 1.f, 0.f, 0.f, 0.6f, 0.4f}) {
    const std::string& next = inside::AnotherOf(foam, chance).name;
    EXPECT_NE(last, next);
    heard.insert(last = next);
  }
  EXPECT_EQ(3u, heard.size());
}

TEST_F(Sounds, MusicIsQuieterDuringAnotherTune) {
  const SoundPlayer& music = SoundMgr::BGMPlayer();
  PlaySound("win_game_1");
  Frames(10);
  EXPECT_NEAR(0.35, music.Volume(), 0.01);
  // The tune lasts 180 frames, so the music must stay low up to its very end and may rise only
  // during the next 50 frames.
  Frames(170);
  EXPECT_NEAR(0.35, music.Volume(), 0.01);
  Frames(50);
  EXPECT_EQ(1, music.Volume());
}

TEST_F(Sounds, MusicReturnsToFullVolumeWhenTheOtherTuneIsStopped) {
  PlaySound("win_game_1");
  Frames(10);
  // Stopped at frame 10 of 180, the tune must release the music at once instead of at its planned
  // end.
  SoundMgr::StopSound();
  Frames(50);
  EXPECT_EQ(1, SoundMgr::BGMPlayer().Volume());
}

TEST_F(Sounds, TheSameMusicGoesOnAfterAPause) {
  SoundMgr::PlayLevelBGM("watersort_bgm");
  SoundMgr::PauseBGM();
  EXPECT_FALSE(SoundMgr::BGMPlayer().IsPlaying());
  SoundMgr::ContinueBGM();
  EXPECT_TRUE(SoundMgr::BGMPlayer().IsPlaying());
  EXPECT_EQ("watersort_bgm", SoundMgr::BGMPlayer().CurrentClip().Name());
}

TEST_F(Sounds, MusicFadesIntoAnotherTrack) {
  const SoundPlayer& music = SoundMgr::BGMPlayer();
  SoundMgr::PlayLevelBGM("watersort_bgm");
  // The second argument is the volume for the new track. The old track is still current after 9
  // frames, the new one after 39, and it stays at 0.5 until another volume is requested.
  SoundMgr::onChangeBGM(0, 0.5f);
  Frames(9);
  EXPECT_EQ("watersort_bgm", music.CurrentClip().Name());
  EXPECT_NEAR(0.5, music.Volume(), 0.01);
  Frames(30);
  EXPECT_EQ("default_bgm", music.CurrentClip().Name());
  EXPECT_TRUE(music.IsPlaying());
  EXPECT_EQ(0.5, music.Volume());
  SoundMgr::ChangeBGMVolume(1);
  Frames(20);
  EXPECT_EQ(1, music.Volume());
}

// ---- Mixed audio

// There is no audio device: the test calls the mixer itself.
class MixedAudio : public testing::Test {
 protected:
  // These tests need real recordings, so they open the game's own resources instead of the small
  // package above. The flag is global, which is why it is reset when the suite ends.
  static void SetUpTestSuite() {
    inside::isMixHeard = true;
    inside::OpenPackage("resources");
  }
  static void TearDownTestSuite() { inside::isMixHeard = false; }
};

TEST_F(MixedAudio, MusicBeginsPausesFadesAndEndsWithoutClicks) {
  float highest = 0, last = 0;
  // Mixes the given time and returns the largest jump between neighbouring samples of the left
  // channel. `last` lives outside the lambda, so a jump between two calls is found as well.
  const auto largestStep = [&](float seconds) {
    std::vector<std::int16_t> pairs(2 * size_t(seconds * inside::samplesPerSecond));
    inside::Mix(pairs.data(), int(pairs.size() / 2));
    float largest = 0;
    for (size_t i = 0; i < pairs.size(); i += 2) {
      largest = std::max(largest, std::abs(pairs[i] / 32768.f - last));
      last = pairs[i] / 32768.f;
      highest = std::max(highest, last);
    }
    return largest;
  };
  SoundPlayer player;
  player.SetClip(SoundClip("default_bgm"));
  player.Play();
  // Recordings are decoded in the background. Without this wait the first measurement could be
  // mere silence.
  FinishBackgroundWork();
  // Three undisturbed seconds show how steep the music itself is; a click would be clearly
  // steeper.
  const float usual = largestStep(3);
  ASSERT_GT(highest, 0.02f);

  float largest = 0;
  for (int i = 0; i < 20; i++) {
    player.Pause();
    largest = std::max(largest, largestStep(0.05f));
    player.Play();
    largest = std::max(largest, largestStep(0.13f));
    // Even rounds disable the player and later lower its volume to 0.3; odd rounds leave it
    // enabled and set the volume to 1.
    player.SetEnabled(i % 2);
    largest = std::max(largest, largestStep(0.05f));
    player.SetEnabled(true);
    player.SetVolume(i % 2 ? 1 : 0.3f);
    largest = std::max(largest, largestStep(0.11f));
  }
  player.Stop();
  // Gives the final fade time to finish, so that the last sample must be exactly 0.
  largest = std::max(largest, largestStep(0.45f));
  EXPECT_LT(largest, usual * 1.5f);
  EXPECT_EQ(0, last);
}

// The number of samples in one wave of the 200 Hz test tone.
constexpr size_t wave = inside::samplesPerSecond / 200;

// Runs a recipe through the real build and decodes the resulting file, so that loss or shifts in
// either step would be found too. For 2 seconds the recipe is "even = tone(200, 2) * 2 | wrap(2)".
std::shared_ptr<inside::Samples> EvenTone(int seconds) {
  const fs::path folder = fs::path(testing::TempDir()) / "tones";
  fs::create_directories(folder);
  const std::string length = std::to_string(seconds);
  std::ofstream(folder / "some.sound") << "even = tone(200, " + length + ") * 2 | wrap(" + length + ")\n";
  std::ostringstream told;
  EXPECT_TRUE(sounds::Build(folder, folder, told, cache::Cache("tool", folder / "cache"))) << told.str();
  const std::string file = cache::Read(folder / "sounds/even.ogg");
  auto samples = std::make_shared<inside::Samples>();
  samples->Read({file.begin(), file.end()}, Seconds(float(seconds)));
  // The file is read right here and not by a background task, so the samples are marked as ready
  // by hand.
  samples->isReady = true;
  return samples;
}

// All waves of the tone are equal, so that any gap or jump is found. Short sounds are decoded at once, long ones while
// they play.
TEST_F(MixedAudio, LoopsAreSeamless) {
  for (int seconds : {2, 20}) {
    const auto tone = EvenTone(seconds);
    ASSERT_EQ(size_t(seconds) * inside::samplesPerSecond, tone->Length());
    EXPECT_EQ(seconds == 20, tone->IsLong());
    std::vector<float> last(wave);
    // Two and a half rounds cross the seam between end and beginning twice.
    for (size_t i = 0; i < tone->Length() * 5 / 2; i++) {
      const float value = tone->At(i % tone->Length())[0];
      // `last` holds one wave as a ring, so each sample is compared with the one a wave earlier;
      // the first wave has no predecessor. A difference of 500 is about 1.5 % of full scale. The
      // assertion stops at the first mismatch instead of reporting thousands.
      if (i >= wave) ASSERT_NEAR(last[i % wave], value, 500) << "after " << i << " samples of " << tone->Length();
      last[i % wave] = value;
    }
  }
}

TEST_F(MixedAudio, LoudMixesAreTurnedDownInsteadOfClipped) {
  const auto track = inside::NewTrack();
  // A volume of 10 drives the tone far beyond the range of 16 bits.
  track->Add(std::make_shared<inside::Voice>(EvenTone(2), 10.f));
  std::vector<std::int16_t> pairs(200 * wave);
  // Each call overwrites the same half second, so only the third one is examined, when the volume
  // has had time to settle.
  for (int i = 0; i < 3; i++) inside::Mix(pairs.data(), 100 * wave);
  const int highest = *std::ranges::max_element(pairs);
  EXPECT_GT(highest, 20000);
  // A sine wave is above 0.98 of its peak for acos(0.98) / pi = 0.064 of the time. Clipping would
  // flatten the peaks and raise this share.
  const auto atTop = std::ranges::count_if(pairs, [=](int value) { return value > 0.98 * highest; });
  EXPECT_LT(double(atTop) / double(pairs.size()), 0.08)
      << "an unclipped sine wave is near its peak for 6 % of the time";
}

TEST_F(MixedAudio, AnEffectSoundsTheSameEachTime) {
  SoundPlayer player;
  std::vector<std::int16_t> first(2 * inside::samplesPerSecond / 10), again(first.size());
  for (auto* pairs : {&first, &again}) {
    std::vector<std::int16_t> before(inside::samplesPerSecond);  // long enough for earlier sounds to fade out
    inside::Mix(before.data(), int(before.size() / 2));
    player.PlayOnce(SoundClip("domino"));
    // The effect must be decoded before mixing starts, or its beginning could be missing in one of
    // the two rounds.
    FinishBackgroundWork();
    inside::Mix(pairs->data(), int(pairs->size() / 2));
    player.Stop();
  }
  EXPECT_EQ(first, again);
  // Two silent recordings would be equal too, so the effect must really be heard.
  EXPECT_GT(*std::ranges::max_element(first), 100);
}

// Measures one decoded sound on its left channel, scaled to -1..1. It is treated as a loop, whose
// first sample follows its last.
void ExpectPleasant(const std::string& name, float length, inside::Samples& samples) {
  const size_t count = samples.Length();
  sounds::Wave wave(count);  // left channel
  for (size_t i = 0; i < count; i++) wave[i] = samples.At(i)[0] / 32768;
  double sum = 0, power = 0, steps = 0;
  for (size_t i = 0; i < count; i++) {
    sum += wave[i];
    power += wave[i] * wave[i];
    const float step = wave[i] - wave[i ? i - 1 : count - 1];
    steps += step * step;
  }
  EXPECT_NEAR(length, float(count) / inside::samplesPerSecond, 0.001) << name;
  // The average must be near 0, so that the wave isn't shifted to one side.
  EXPECT_NEAR(0, sum / double(count), 0.002) << name;
  // The ratio grows with the pitch. For a pure sine it is 2 * sin(pi * pitch / samples per
  // second), which passes 0.55 at about 0.09 of the sampling rate.
  EXPECT_LT(std::sqrt(steps / power), 0.55) << name << " is shrill";
  // The jump at the seam may be four times the typical step between samples, but at least 0.02, so
  // that very smooth sounds aren't judged too strictly.
  EXPECT_LT(std::abs(wave[0] - wave[count - 1]), std::max(0.02, 4 * std::sqrt(steps / double(count))))
      << name << " clicks where its end meets its beginning";

  // Limits in decibels: music must be quieter than sound effects.
  sounds::Sound heard = std::move(wave);
  // Anything longer than 15 seconds counts as music, which selects the lower limits below and is
  // measured as endless.
  const bool isMusic = heard.isEndless = length > 15;
  const float loudness = sounds::Loudness(heard);
  EXPECT_LT(loudness, isMusic ? -25 : -18) << name << " is louder than all others";
  EXPECT_GT(loudness, isMusic ? -29 : -26) << name << " is too quiet";
  EXPECT_LT(sounds::Peak(heard), 0.95) << name << " is clipped";
}

TEST_F(MixedAudio, EverySoundExistsAndMeetsTheQualityLimits) {
  // The first entry of the table is skipped. Each sound in the list is then struck off, so
  // whatever remains has no recording.
  std::set<std::string_view> missing(std::begin(soundNames) + 1, std::end(soundNames));
  std::istringstream list(inside::ReadText("sounds/list.txt"));
  std::vector<std::function<void()>> checks;
  std::string name, file;
  for (float length; list >> name >> length >> file;) {
    const auto samples = inside::SamplesOf({name, file, Seconds(length), {}});
    // The samples are still being decoded here, so the check is only stored. It captures by value
    // because the name and length change with each round, and the shared pointer keeps the samples
    // alive.
    checks.push_back([=] { ExpectPleasant(name, length, *samples); });
    missing.erase(name);
  }
  EXPECT_TRUE(missing.empty()) << *missing.begin();
  FinishBackgroundWork();
  for (auto& check : checks) InBackground(std::move(check));
  // The checks run in the background as well and must finish before the test does, so that their
  // failures are counted here.
  FinishBackgroundWork();
}

TEST_F(MixedAudio, BrokenFilesAreReportedAndSilent) {
  std::vector<std::string> errors;
  ListenToLog([&](LogLevel, const std::string& text) { return errors.push_back(text), false; });
  const auto samples = inside::SamplesOf({"list", "list.txt", 1s, {}});  // a text file instead of a sound
  FinishBackgroundWork();
  ListenToLog(nullptr);
  EXPECT_EQ(errors, std::vector<std::string>{"Can't read the sound sounds/list.txt"});
  // An unreadable file still becomes ready, with no samples, so that nothing waits for it in vain.
  EXPECT_TRUE(samples->isReady && samples->Length() == 0);

  std::vector<std::uint8_t> file = inside::ReadBytes("sounds/default_bgm.ogg");
  file[file.size() / 50] ^= 1;  // damages the part that is decoded
  inside::Samples broken;
  broken.Read(file, 10s);
  // Damage must give no samples at all, not the part decoded before it.
  EXPECT_EQ(0u, broken.Length());
}

// ---- Sound recipes

TEST(Recipes, OnlySoundsWithChangedRecipesAreRebuilt) {
  const fs::path folder = fs::path(testing::TempDir()) / "recipes", package = folder / "package";
  // A cache left by an earlier run would change what the first build reports.
  fs::remove_all(folder);
  fs::create_directories(folder);
  // Returns the report up to its first comma, with "wrong " in front if the build failed. A build
  // with nothing to do reports nothing.
  const auto build = [&](const std::string& recipes) {
    std::ofstream(folder / "some.sound") << recipes;
    std::ostringstream told;
    bool isRight = sounds::Build(package, folder, told, cache::Cache("tool", folder / "cache"));
    std::string text = told.str();
    return (isRight ? "" : "wrong ") + text.substr(0, text.find(','));
  };
  const std::string two = "beep(pitch) = ping(pitch, 0.2)\nhigh_one = beep(C5)\nlow_one = ping(100>50, 0.3)\n";
  EXPECT_EQ("sounds: 2 of 2", build(two));
  EXPECT_EQ("", build(two));
  // Only high_one uses beep, so the shorter ping changes that sound alone. The helper has a
  // parameter and isn't counted as a sound.
  EXPECT_EQ("sounds: 1 of 2", build("beep(pitch) = ping(pitch, 0.1)\n" + two.substr(two.find('\n') + 1)));
  EXPECT_EQ("wrong " + (folder / "some.sound").string() + ":4: unknown word \"bep\"\nsounds: 2 of 2",
            build(two + "third = bep(C5)\n"));
  EXPECT_TRUE(fs::exists(package / "sounds/low_one.ogg"));
  // A sound whose recipe has disappeared must also disappear from the package.
  build("low_one = ping(100>50, 0.3)\n");
  EXPECT_FALSE(fs::exists(package / "sounds/high_one.ogg"));

  // Encoding a sound twice never gives the same bytes, so equal bytes show that the files come from the cache.
  const auto made = [&] {
    return cache::Read(package / "sounds/low_one.ogg") + cache::Read(package / "sounds/list.txt");
  };
  const std::string first = made();
  // The cache folder lies outside the package, so it survives this and can supply the same bytes
  // again.
  fs::remove_all(package);
  build("low_one = ping(100>50, 0.3)\n");
  EXPECT_EQ(made(), first);
}

}  // namespace
