// A carpet is soaped, rinsed and wiped dry.
#include <gtest/gtest.h>

#include "engine/assets/package.h"
#include "engine/run/frame.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

struct Carpet : BaseController {
  Ref<RubbedLayer> foam_ = Child("Foam"), water_ = Child("Water"), dirt_ = Child("Dirt");
  Ref<Brush> bristles_ = Child("Bristles"), jet_ = Child("Jet"), lip_ = Child("Lip");
  std::string done;

  Sequence Play() override {
    bristles_.Show();
    co_await foam_->RubbedIn(0.95, "spread_foam");
    done += "soaped ";
    bristles_.Hide();
    jet_.Show();
    Awaitable rinsing = foam_->RubbedOff(0.05, "none"), washing = dirt_->RubbedOff(0.05, "none");
    co_await water_->RubbedIn(0.95, "none");
    co_await rinsing;
    co_await washing;
    done += "rinsed ";
    jet_.Hide();
    lip_.Show();
    co_await water_->RubbedOff(0, "wipe_surface");
    done += "dry";
  }
};

TEST(RubbedLayer, WashesACarpet) {
  inside::OpenPackage("resources");
  Node scene = Scene().CreateFrom("Carpet");
  Ref<Carpet> carpet = scene.Add<Carpet>();
  Sequence washing = carpet->Play();
  NextFrameOfGame();

  // Somebody rubs up and down with all three, in rows that only just touch.
  Rect rug = scene.Child("Rug").Bounds();
  int frames = 0;
  for (; washing.IsRunning() && frames < 60 * 60; frames++) {
    float way = float(frames % 400) / 400, height = float(frames % 50) / 25;
    Vec tip(rug.x + rug.width * way, rug.y + rug.height * std::abs(1 - height));
    for (Node brush : {Node(carpet->bristles_), Node(carpet->jet_), Node(carpet->lip_)}) brush.SetPosition(tip);
    NextFrameOfGame();
  }
  EXPECT_EQ(carpet->done, "soaped rinsed dry");
  EXPECT_LT(frames, 30 * 60);
  scene.Destroy();
}

}  // namespace
