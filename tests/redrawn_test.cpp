// Only changed parts of the screen are redrawn. While busy scenes play, the screen must always look as if all of it had
// been redrawn.
#include <gtest/gtest.h>

#include "engine/draw/frame.h"
#include "engine/draw/scene.h"
#include "engine/run/frame.h"
#include "game/services.h"
#include "game/view.h"
#include "play/script.h"

namespace {

using namespace engine;

struct Redrawn : testing::TestWithParam<const char*> {
  static void SetUpTestSuite() { draw::Open(draw::Display::Hidden, {225, 487}); }
  ~Redrawn() override { GameController::ResetGameState(), ViewController::CloseAllView(); }
};

TEST_P(Redrawn, PartialRedrawsMatchAFullRedraw) {
  int frame = 0, partly = 0;
  play::Hand hand([&] {
    NextFrameOfGame();
    inside::DrawScene();
    partly += draw::Redrawn() > 0 && draw::Redrawn() < 0.5f;
    if (frame++ % 20 != 0) return;
    const draw::Picture seen = draw::Read();
    draw::DrawAllAnew();
    inside::DrawScene();
    ASSERT_EQ(draw::Redrawn(), 1);
    ASSERT_TRUE(draw::Read().pixels == seen.pixels) << "in frame " << frame;
  });
  EXPECT_EQ(play::Play(play::ReadScript(play::FindScript(GetParam())), hand), "");
  EXPECT_GT(partly, 20);
}
INSTANTIATE_TEST_SUITE_P(, Redrawn, testing::Values("HomeView_v2", "AlpacaBath"),
                         [](const auto& info) { return info.param; });

}  // namespace
