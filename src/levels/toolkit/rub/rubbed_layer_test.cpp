// A carpet is soaped, rinsed and wiped dry.
#include <gtest/gtest.h>

#include "engine/assets/package.h"
#include "engine/run/frame.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

struct Carpet : BaseController {
  Ref<RubbedLayer> m_Foam = Child("Foam"), m_Water = Child("Water"), m_Dirt = Child("Dirt");
  Ref<Brush> m_Bristles = Child("Bristles"), m_Jet = Child("Jet"), m_Lip = Child("Lip");
  std::string done;

  Sequence Play() override {
    m_Bristles.Show();
    co_await m_Foam->RubbedIn(0.95, "spread_foam");
    done += "soaped ";
    m_Bristles.Hide();
    m_Jet.Show();
    Awaitable rinsing = m_Foam->RubbedOff(0.05, "none"), washing = m_Dirt->RubbedOff(0.05, "none");
    co_await m_Water->RubbedIn(0.95, "none");
    co_await rinsing;
    co_await washing;
    done += "rinsed ";
    m_Jet.Hide();
    m_Lip.Show();
    co_await m_Water->RubbedOff(0, "wipe_surface");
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
    for (Node brush : {Node(carpet->m_Bristles), Node(carpet->m_Jet), Node(carpet->m_Lip)}) brush.SetPosition(tip);
    NextFrameOfGame();
  }
  EXPECT_EQ(carpet->done, "soaped rinsed dry");
  EXPECT_LT(frames, 30 * 60);
  scene.Destroy();
}

}  // namespace
