// Sparks and their like end in time; lines, labels and pictures of the scene are what they should be.
#include <gtest/gtest.h>

#include "engine/assets/package.h"
#include "engine/camera.h"
#include "engine/draw/gpu.h"
#include "engine/draw/scene.h"
#include "engine/inside.h"
#include "engine/particles.h"
#include "engine/run/frame.h"

namespace {

using namespace engine;

int FramesUntilEnd(const Awaitable& awaited) {
  int frames = 0;
  for (; awaited.IsRunning() && frames < 1000; frames++) NextFrameOfGame();
  return frames;
}

struct Flying : testing::Test {
  Node thing = Scene().Create("Thing");
  Ref<Particles> particles = thing.Add<Particles>();
  ~Flying() override { thing.Destroy(); }
};

TEST_F(Flying, EndsWithTheLastOne) {
  particles->SetEffect("hair");  // they come within 0.3 s, and fly for up to a second
  int heard = 0;
  Callback<> end(particles.operator->(), [&heard] { heard++; });
  particles->OnEnd(end);
  Awaitable playing = particles->Play();
  EXPECT_TRUE(particles->IsPlaying());
  int frames = FramesUntilEnd(playing);
  EXPECT_GT(frames, 18 + 36);
  EXPECT_LE(frames, 18 + 60 + 5);
  EXPECT_FALSE(particles->IsPlaying());
  EXPECT_EQ(heard, 1);
}

TEST(Pictures, MadeWhileTheGameRunsStandInTheScene) {
  draw::Open(draw::Display::Hidden, {1125, 2436});
  draw::Picture red(100, 100);
  for (int y = 0; y < 100; y++)
    for (int x = 0; x < 100; x++) red.Set(x, y, {1, 0, 0});
  Node photo = Scene().Create("Photo");
  photo.SetSprite(red);
  inside::DrawScene();
  draw::Picture seen = draw::Read();
  EXPECT_EQ(seen.At(1125 / 2 + 60, 1218 - 60), Color(1, 0, 0));
  EXPECT_NEAR(seen.At(1125 / 2 + 80, 1218).r, MainCamera()->Background().r, 0.01);
  photo.Destroy();
}

}  // namespace

int main(int count, char** words) {
  testing::InitGoogleTest(&count, words);
  inside::OpenPackage(count > 1 ? words[1] : "resources");
  return RUN_ALL_TESTS();
}
