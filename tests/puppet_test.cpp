// Puppets, which are animated characters, and their clips.
#include <gtest/gtest.h>

#include "engine/assets/package.h"
#include "engine/log.h"
#include "engine/puppet.h"
#include "engine/puppets/puppets.h"
#include "engine/run/clock.h"
#include "engine/run/frames_test.h"

using namespace engine;

namespace {

// The puppet of tests/scenes/Capybara.json, which describes its clips.
struct Capybara : testing::Test {
  int errors = 0;
  Node scene;
  Ref<Puppet> puppet;

  Capybara() {
    // The listener is set before the package and the scene are loaded, so errors while loading
    // count as well. It captures this, so the destructor must remove it before the fixture is
    // gone.
    ListenToLog([this](LogLevel level, const std::string&) { return errors += level == LogLevel::Error, true; });
    inside::OpenPackage("resources");
    scene = Scene().CreateFrom("Capybara");
    puppet = scene.Child("Capybara").Get<Puppet>();
    Frames(1);
  }
  ~Capybara() override {
    scene.Destroy();
    ListenToLog(nullptr);
    EXPECT_EQ(errors, 0);
  }
};

TEST_F(Capybara, WalkInClipStartsFarAwayAndEndsInPlace) {
  Vec home = puppet.Position();
  Awaitable walk = puppet->Play("walk in");
  EXPECT_NEAR(puppet.Position().x, home.x - 7, 0.01);  // starts 7 units to the left, already in the same frame
  Frames(60);
  EXPECT_GT(puppet.Position().x, home.x - 7);
  EXPECT_LT(puppet.Position().x, home.x);
  EXPECT_NE(scene.Child("LegFrontNear").LocalAngles().z, 0);
  // The clip lasts 2.6 s, which is 156 frames at 60 per second. The 60 frames already played are
  // added to the rest.
  EXPECT_EQ(60 + FramesUntilEnd(walk), 156);
  EXPECT_NEAR(puppet.Position().x, home.x, 0.01);
}

TEST_F(Capybara, KeepsItsSizeWhenALevelSetsOneAxisDuringAClip) {
  const Vec scale = puppet.Scale();
  puppet->PlayOver(1, "hop");  // the scene has no such clip, so a default one plays, which changes the scale
  // A default clip lasts 60 frames, so the level's writes go on for 30 frames after its end. What
  // the clip did to the scale must not stay behind as a part of the level's own value.
  for (int i = 0; i < 90; i++) puppet.SetScale({.y = scale.y}), Frames(1);
  EXPECT_NEAR(Length(puppet.Scale() - scale), 0, 0.001);
}

TEST_F(Capybara, NewPuppetsTakeThePoseOfTheirClipAtOnce) {
  Ref<Puppet> other = scene.CreateCopy(puppet).Get<Puppet>();
  other->Play("wave");
  other->GoTo(0.4s);
  // Angles are read back as 0 to 360, so a turn of -118 degrees appears as 242. No frame has run
  // since GoTo, which must therefore pose the puppet by itself.
  EXPECT_NEAR(other.Child("LegFrontNear").LocalAngles().z, 360 - 118, 0.01);
}

TEST_F(Capybara, PartsHiddenAtTheStartOfAClipStillFollowIt) {
  Node leg = scene.Child("LegFrontNear");
  leg.Hide(), puppet->Play("wave"), leg.Show();
  puppet->GoTo(0.4s);
  EXPECT_NEAR(leg.LocalAngles().z, 360 - 118, 0.01);
}

TEST_F(Capybara, CopiesResetToTheDrawnPose) {
  puppet->Play("wave");
  Frames(40);
  // The copy is made in the middle of a wave, with its limbs already moved. Its Reset must return
  // to the drawn pose and not to the pose in which it was copied.
  Ref<Puppet> copy = scene.CreateCopy(puppet).Get<Puppet>();
  puppet->Reset();
  copy->Reset();
  EXPECT_EQ(copy.Child("LegFrontNear").LocalAngles(), puppet.Child("LegFrontNear").LocalAngles());
}

TEST_F(Capybara, ClipsKeepThePositionSetByTheLevel) {
  puppet.SetPosition({3, 1});
  puppet->Play("wave");
  Frames(40);
  // The level moves the puppet while a clip plays. Neither the rest of that clip nor the next one
  // may bring it back to x = 3.
  puppet.SetPosition({5, 1});
  FramesUntilEnd(puppet->Play("idle"));
  EXPECT_NEAR(Length(puppet.Position() - Vec(5, 1)), 0, 0.01);
}

TEST_F(Capybara, BreathesAndBlinksInEveryClip) {
  Node eyes = scene.Child("EyesOpen"), closed = scene.Child("EyesClosed"), body = scene.Child("Body");
  puppet->Play("a clip that nobody described", Looping);
  int blinks = 0;
  float smallest = body.Scale().y, largest = smallest;
  for (int i = 0; i < 420; i++) {
    Frames(1);
    EXPECT_NE(eyes.IsShown(), closed.IsShown());
    blinks += closed.IsShown();
    smallest = std::min(smallest, body.Scale().y);
    largest = std::max(largest, body.Scale().y);
  }
  // blinks counts the frames with closed eyes, not the blinks. In 420 frames, which are 7 s, two
  // blinks of 9 frames each are expected.
  EXPECT_NEAR(blinks, 2 * 9, 2);
  EXPECT_GT(largest - smallest, 0.01);
}

TEST_F(Capybara, UndefinedClipsPlayADefaultAnimation) {
  Awaitable clip = puppet->Play("no such clip");
  Frames(12);
  EXPECT_NE(puppet.Scale().y, 1);
  EXPECT_EQ(12 + FramesUntilEnd(clip), 60);
  EXPECT_EQ(puppet.Scale().y, 1);
}

TEST_F(Capybara, LevelsCanPauseSeekAndSpeedUpClips) {
  Node leg = scene.Child("LegFrontNear");
  Awaitable wave = puppet->Play("wave");
  puppet->SetSpeed(0);
  Frames(200);
  EXPECT_TRUE(wave.IsRunning());
  EXPECT_NEAR(leg.LocalAngles().z, 0, 0.01);
  puppet->GoTo(0.4s);
  EXPECT_NEAR(leg.LocalAngles().z, 360 - 118, 0.01);
  puppet->SetSpeed(2);
  // The clip lasts 2.2 s. After the jump to 0.4 s, 1.8 s or 108 frames remain, and double speed
  // halves them to 54.
  EXPECT_EQ(FramesUntilEnd(wave), 54);
}

TEST_F(Capybara, EachTrackHasItsOwnClipSpeed) {
  Awaitable walk = puppet->Play("walk in"), wave = puppet->PlayOver(1, "wave");
  // The first number is the speed and the second the track. The wave's 132 frames shrink to 66,
  // while the walk on the other track still needs its full 156.
  puppet->SetClipSpeed(2, 1);
  EXPECT_EQ(FramesUntilEnd(wave), 66);
  EXPECT_EQ(66 + FramesUntilEnd(walk), 156);
  EXPECT_EQ(FramesUntilEnd(puppet->PlayOver(1, "wave")), 132) << "the next clip must have its normal speed";

  walk = puppet->Play("walk in");
  puppet->GoTo(1s);
  puppet->SetSpeed(-1);
  EXPECT_EQ(FramesUntilEnd(walk), 60) << "a negative speed must play back to the start";
  EXPECT_EQ(puppet->Progress(), 0);
}

TEST_F(Capybara, WearsOneSkinAtATime) {
  for (std::string skin : {"Flower", "Tangerine"}) {
    puppet->SetSkin(skin);
    for (const char* part : {"Flower", "Tangerine"}) EXPECT_EQ(scene.Child(part).IsShown(), skin == part);
  }
}

TEST_F(Capybara, ReportsEventsAndTheEndOfEachLoop) {
  std::string heard;
  puppet->OnEvent({puppet.operator->(), [&](std::string event) { heard += event + " "; }});
  puppet->OnEnd({puppet.operator->(), [&](std::string clip) { heard += clip + ", "; }});
  puppet->Play("wave", Looping);
  // One loop of the wave takes 132 frames, so two loops fit exactly. In each, the event comes
  // before the report of the end.
  Frames(2 * 132);
  EXPECT_EQ(heard, "hello wave, hello wave, ");
}

TEST_F(Capybara, EventsGoToTheGameIfTheLevelHasNoHandler) {
  std::string heard;
  const auto before = std::exchange(inside::whenTold, [&](const std::string& event) { heard += event; });
  FramesUntilEnd(puppet->Play("wave"));
  // whenTold is global and the lambda refers to the local string, so the former handler must be
  // back before this test returns.
  inside::whenTold = before;
  EXPECT_EQ(heard, "hello");
}

TEST_F(Capybara, ReplacedClipsStopRunning) {
  Awaitable walk = puppet->Play("walk in");
  Awaitable wink = puppet->PlayOver(1, "wave");
  Frames(30);
  FramesUntilEnd(puppet->Play("idle"));
  EXPECT_FALSE(walk.IsRunning());
  EXPECT_FALSE(wink.IsRunning());  // has ended by itself meanwhile
  puppet->Reset();
  EXPECT_EQ(puppet->Clip(), "");
}

TEST_F(Capybara, ScenesCanInheritAndCombineClips) {
  Ref<Puppet> cub = scene.CreateFrom("CapybaraCub").Child("Capybara").Get<Puppet>();
  EXPECT_FLOAT_EQ(cub->Length("wave").count(), 3) << "the cub's own length must override the inherited one";
  EXPECT_FLOAT_EQ(puppet->Length("wave").count(), 2.2f);
  EXPECT_FLOAT_EQ(cub->Length("walk and wave").count(), 2.6f) << "as long as the first of the two clips";
  const float home = cub.Position().x;
  cub->Play("walk and wave");
  cub->GoTo(0.4s);
  EXPECT_LT(cub.Position().x, home - 3);
  EXPECT_TRUE(cub.Child("MouthOpen").IsShown());
}

TEST_F(Capybara, PausesWithTheGame) {
  Awaitable wave = puppet->Play("wave");
  Frames(30);
  Vec angles = scene.Child("LegFrontNear").LocalAngles();
  inside::clock.isOn = false;
  Frames(30);
  EXPECT_EQ(scene.Child("LegFrontNear").LocalAngles(), angles);
  inside::clock.isOn = true;
  // The 30 frames during the pause are not counted: 30 before it and the rest after it must add up
  // to the clip's usual 132.
  EXPECT_EQ(30 + FramesUntilEnd(wave), 132);
}

}  // namespace
