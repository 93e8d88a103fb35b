// Sounds take their time also where nobody hears them; and what is heard has no clicks in it.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/assets/package.h"
#include "engine/log.h"
#include "engine/run/frame.h"
#include "engine/sound/track.h"
#include "engine/time.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "game/view.h"

namespace {

std::string category = "CalmoGame";
GameCategoryEnum kind = GameCategoryEnum::CalmoGame;
Node petsView;

}  // namespace

// Where the player is, for the music
GameCategoryEnum GameController::CurrentGameCategory() { return kind; }
std::string GameController::CurrentCategoryId() { return category; }
Node ViewController::FindView(std::string_view) { return petsView; }

namespace {

struct Owner : Component {};
COMPONENT(Owner);

class Sounds : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    auto package = std::filesystem::path(testing::TempDir()) / "sound_test";
    std::filesystem::create_directories(package / "sounds");
    std::ofstream list(package / "sounds/list.txt");
    list << "foam 1 foam.ogg\nsheep 3 sheep.ogg\nswitch 0.5 switch.ogg\ndryer 2 dryer.ogg\nshower 2 shower.ogg\n"
            "domino 0.1 domino.ogg\ndomino1 0.1 domino1.ogg\ndomino2 0.1 domino2.ogg\n"
            "default_bgm 60 default_bgm.ogg\nwatersort_bgm 60 watersort_bgm.ogg\npet_bgm 60 pet_bgm.ogg\n";
    list.close();
    inside::OpenPackage(package);
  }
  void TearDown() override {
    SoundMgr::StopSound();
    SoundMgr::ClearOnPlayOver();
    SetTimeScale(1);
    Frames(300);
  }

  static void Frames(int count) {
    for (int i = 0; i < count; i++) NextFrameOfGame();
  }
  static int FramesUntilEnd(const Awaitable& sound) {
    for (int frame = 0; frame < 1000; frame++, NextFrameOfGame())
      if (!sound.IsRunning()) return frame;
    return -1;
  }
};

TEST_F(Sounds, TakeTheirTimeAndAreNotRepeatedMeanwhile) {
  EXPECT_EQ(60, FramesUntilEnd(PlaySound("foam")));
  EXPECT_EQ(1, FramesUntilEnd(PlaySound("foam"))) << "it is still current: dropped";
  EXPECT_EQ(60, FramesUntilEnd(PlaySound("foam")));
  Frames(1);
  PlaySound("foam");
  EXPECT_EQ(60, FramesUntilEnd(PlaySound("foam", 1, true))) << "asked for again";
}

TEST_F(Sounds, AnEarlierOneLetsALaterOneBeginAgain) {
  PlaySound("foam");
  Frames(30);
  PlaySound("sheep");
  Frames(30);
  EXPECT_EQ(1, FramesUntilEnd(PlaySound("sheep")));
  EXPECT_EQ(180, FramesUntilEnd(PlaySound("sheep")));
}

TEST_F(Sounds, MayStayCurrentForLonger) {
  SoundMgr::PlaySoundAndWait("switch", 2s);
  Frames(118);
  EXPECT_EQ(1, FramesUntilEnd(PlaySound("switch")));
  Frames(1);
  EXPECT_EQ(30, FramesUntilEnd(SoundMgr::PlaySoundAndWait("switch", 0.1s)));
}

TEST_F(Sounds, TellOnceWhenPlayed) {
  static int told = 0;
  told = 0;
  auto tell = [] { told++; };
  SoundMgr::SetOnPlayOver(tell);
  PlaySound("foam");
  Frames(10);
  PlaySound("foam");     // dropped
  PlaySound("switch");   // another one
  Frames(49);
  EXPECT_EQ(0, told);
  Frames(1);
  EXPECT_EQ(1, told);
  Frames(100);
  EXPECT_EQ(1, told);

  SoundMgr::CloseSound();
  SoundMgr::SetOnPlayOver(tell);
  PlaySound("foam");
  Frames(60);
  EXPECT_EQ(2, told) << "also with sounds off";
  SoundMgr::OpenSound();

  SoundMgr::SetOnPlayOver(tell);
  ListenToLog([](LogLevel, const std::string&) { return false; });
  PlaySound("bath");     // missing
  ListenToLog(nullptr);
  Frames(1);
  EXPECT_EQ(3, told);

  SoundMgr::SetOnPlayOver(tell);
  PlaySound("foam");
  SoundMgr::ClearOnPlayOver();
  Frames(100);
  EXPECT_EQ(3, told);
}

TEST_F(Sounds, LoopUntilNobodyKeepsThem) {
  const auto isHeard = [] { return SoundMgr::LoopSoundPlayer().IsPlaying(); };
  Lasting one = PlaySound("dryer", Looping);
  Lasting same = PlaySound("dryer", Looping);
  one.Stop();
  EXPECT_TRUE(isHeard());
  Lasting other = PlaySound("shower", Looping);
  same.Stop();
  EXPECT_TRUE(isHeard()) << "the other one has taken its place";
  SoundMgr::StopSoundGradual();
  Frames(15);
  EXPECT_NEAR(0.5, SoundMgr::LoopSoundPlayer().Volume(), 0.01);
  Lasting anew = PlaySound("shower", Looping);
  other.Stop();
  Frames(60);
  EXPECT_TRUE(isHeard());
  EXPECT_EQ(1, SoundMgr::LoopSoundPlayer().Volume());
  SoundMgr::StopSoundGradual();
  Frames(31);
  EXPECT_FALSE(isHeard());
}

TEST_F(Sounds, MusicFollowsThePlayer) {
  const auto music = [] { return std::string(SoundMgr::BGMPlayer().CurrentClip().Name()); };
  SoundMgr::PlayBGM();
  EXPECT_EQ("default_bgm", music());
  SoundMgr::PlayLevelBGM("watersort_bgm");
  SoundMgr::PauseBGM();
  EXPECT_FALSE(SoundMgr::BGMPlayer().IsPlaying());
  kind = GameCategoryEnum::Domino;
  SoundMgr::ContinueBGM();
  EXPECT_EQ("watersort_bgm", music()) << "dominoes have none of their own";
  EXPECT_TRUE(SoundMgr::BGMPlayer().IsPlaying());
  petsView = Scene().Create("PetsView");
  SoundMgr::ContinueBGM();
  EXPECT_EQ("pet_bgm", music());
  petsView = {};
  kind = GameCategoryEnum::CalmoGame;
  SoundMgr::ContinueBGM();
  EXPECT_EQ("default_bgm", music());
}

}  // namespace
