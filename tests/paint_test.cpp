// Wiping, painting and peeling, without a display.
#include <gtest/gtest.h>

#include <cmath>

#include "engine/assets/texture.h"
#include "engine/coverage.h"
#include "engine/objects/object.h"
#include "engine/paint/coat.h"
#include "engine/random.h"
#include "engine/run/frame.h"

namespace {

using namespace engine;

// An opaque disc, 4 units across
std::shared_ptr<const inside::Sprite> Disc() {
  static const auto disc = [] {
    constexpr int size = 400;
    auto texture = std::make_shared<inside::Texture>();
    texture->page = std::make_unique<Page>(Page{size, size, std::vector<std::uint8_t>(size * size * 4)});
    for (int i = 0; i < size * size; i++)
      if (std::hypot(i % size - size / 2, i / size - size / 2) < size / 2)
        std::fill_n(&texture->page->pixels[i * 4], 4, 255);
    inside::Sprite sprite{"Disc", texture, {0, 0, size, size}, {size / 2, size / 2}};
    return std::make_shared<inside::Sprite>(sprite);
  }();
  return disc;
}

struct Painting : testing::Test {
  Node stage = Scene().Create("Stage"), dirt = stage.Create("Dirt"), tool = stage.Create("Tool");
  Ref<CoverageLayer> layer;
  Ref<Brush> brush;

  Painting() {
    inside::Object::Of(dirt)->sprite = Disc();
    layer = dirt.Add<CoverageLayer>();
    tool.SetPosition({-10, 0});
    brush = tool.Add<Brush>();
    NextFrameOfGame();
  }
  ~Painting() override { stage.Destroy(); }

  void MoveBrush(Vec to) {
    tool.SetPosition(to);
    NextFrameOfGame();
  }
};

TEST_F(Painting, WipesAwayWhereTheBrushWas) {
  EXPECT_EQ(layer->AlphaRatio(), 1);
  MoveBrush({10, 0});  // in a single frame, right across
  float left = layer->AlphaRatio();
  EXPECT_NEAR(left, 1 - 4 * 0.8 / (4 * M_PI), 0.03);
  MoveBrush({10, 0});
  EXPECT_EQ(layer->AlphaRatio(), left);
  layer->Finish();
  EXPECT_EQ(layer->AlphaCount(), 0);
}

}  // namespace
