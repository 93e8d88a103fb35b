// Wiping, painting and peeling, without a display.
#include <gtest/gtest.h>

#include <cmath>

#include "engine/assets/package.h"
#include "engine/assets/texture.h"
#include "engine/camera.h"
#include "engine/coverage.h"
#include "engine/objects/object.h"
#include "engine/paint/fold.h"
#include "engine/paint/opacity_map.h"
#include "engine/peel.h"
#include "engine/random.h"
#include "engine/run/frames_test.h"
#include "engine/store/json.h"
#include "engine/touch/fingers.h"

namespace {

using namespace engine;

// An opaque disc, 4 units wide
std::shared_ptr<const inside::Sprite> Disc() {
  static const auto disc = [] {
    constexpr int size = 400;
    Page page = {size, size, std::vector<std::uint8_t>(size * size * 4)};
    // The page starts out fully transparent. i runs through it row by row: i % size is the column
    // and i / size the row. For i = 80200 both are 200, the middle, so the distance is 0 and the
    // texel's four bytes become 255.
    for (int i = 0; i < size * size; i++)
      if (std::hypot(i % size - size / 2, i / size - size / 2) < size / 2) std::fill_n(&page.pixels[i * 4], 4, 255);
    auto texture = std::make_shared<inside::Texture>();
    texture->bytes = std::make_shared<const std::vector<std::uint8_t>>(Pack(page));
    inside::Sprite sprite{"Disc", texture, {0, 0, size, size}, {size / 2, size / 2}};
    return std::make_shared<inside::Sprite>(sprite);
  }();
  return disc;
}

// A stage with the disc at the origin as a layer, and a brush that waits 8 units to the left of
// the disc's edge, so that the frame in the constructor leaves the layer whole.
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

  // A stroke runs from the brush's place in the previous frame to its new one, so one call draws
  // one stroke, however far the brush jumps.
  void MoveBrush(Vec to) {
    tool.SetPosition(to);
    NextFrameOfGame();
  }
};

TEST_F(Painting, WipesAlongThePathOfTheBrush) {
  EXPECT_EQ(layer->AlphaRatio(), 1);
  MoveBrush({10, 0});  // wipes right across the disc in a single frame
  float left = layer->AlphaRatio();
  // The disc has a radius of 2 and so an area of 4π, about 12.57. A stroke 4 long and 0.8 wide
  // removes 3.2 of that, which leaves about 0.745. The tolerance is for the curved rim, which this
  // rectangle ignores.
  EXPECT_NEAR(left, 1 - 4 * 0.8 / (4 * M_PI), 0.03);
  MoveBrush({10, 0});
  EXPECT_EQ(layer->AlphaRatio(), left);
  layer->Finish();
  EXPECT_EQ(layer->AlphaCount(), 0);
}

// Rubbing all over a layer finishes it: what is left between the strokes vanishes by itself.
TEST_F(Painting, SmallRemainsVanishAfterRubbing) {
  for (bool isPaintedIn : {false, true}) {
    if (isPaintedIn) layer->BeginPainting();
    else layer->BeginWiping();
    // The rows lie at y = 2, 1, 0, -1 and -2, and x runs from -2.4 to 2.4 or, in odd rows, back
    // again, so the brush never jumps between rows. Strokes about 0.8 wide with 1 unit between
    // them leave strips about 0.2 wide, and these are the remains that must vanish.
    for (int row = 0; row <= 4; row++)
      for (int i = 0; i <= 30; i++) MoveBrush({(i - 15) * (row % 2 ? -0.16f : 0.16f), 2.f - row});
    EXPECT_EQ(layer->AlphaRatio(), isPaintedIn);
  }
}

TEST_F(Painting, WhatIsLeftReturnsTheLargestRemainingPatch) {
  const Rect all = layer->LargestRemainingPatch();
  EXPECT_NEAR(all.width, 4, 0.3);
  EXPECT_LT(Length(all.Centre()), 0.1);
  tool.SetPosition({-10, 1}), MoveBrush({10, 1});
  const Rect lower = layer->LargestRemainingPatch();
  EXPECT_NEAR(lower.y, -2, 0.2);
  EXPECT_NEAR(lower.y + lower.height, 0.4, 0.25) << "the patch above the stroke must not be included";
  layer->Finish();
  EXPECT_EQ(layer->LargestRemainingPatch(), Rect());
}

TEST_F(Painting, DisabledLayersAndHiddenBrushesHaveNoEffect) {
  layer->SetEnabled(false);
  MoveBrush({10, 0});
  EXPECT_EQ(layer->AlphaRatio(), 1);
  layer->SetEnabled(true);
  tool.Hide();
  MoveBrush({0, 0});
  tool.Show();  // the next stroke begins here, not where the brush was hidden
  MoveBrush({0, 0});
  // A single dab should remove 0.25 * 0.8 / 4 = 0.05 of the disc. If the stroke had begun at x =
  // 10 instead, it would have removed about 1.6 / 12.57 = 0.13, which is outside the tolerance.
  EXPECT_NEAR(layer->AlphaRatio(), 1 - 0.25 * 0.8 / 4, 0.03);

  layer->BeginWiping(0.2s);  // brushes have no effect during this delay
  MoveBrush({0, 0.1});
  EXPECT_EQ(layer->AlphaRatio(), 1);
}

TEST_F(Painting, CopiesKeepTheCoverageOfTheOriginal) {
  MoveBrush({10, 0});
  Ref<CoverageLayer> copy = stage.CreateCopy(dirt).Get<CoverageLayer>();
  EXPECT_EQ(copy->AlphaCount(), layer->AlphaCount());
  // The copy needs a coverage of its own: if both layers shared one, finishing the original would
  // empty the copy too.
  layer->Finish();
  EXPECT_GT(copy->AlphaCount(), 0);
}

TEST_F(Painting, BrushesCanStampAnImage) {
  inside::OpenPackage("resources");
  layer->BeginPainting();
  tool.SetPosition({0.5f, 0});
  tool.Hide();
  brush->SetStamp("Capybara/Tangerine");
  tool.Show();
  NextFrameOfGame();
  // Multiplying by the disc's area turns the ratio into square units. The stamp should cover as
  // much as a circle with a radius of 0.36, which is about 0.41.
  EXPECT_NEAR(layer->AlphaRatio() * 4 * M_PI, 0.36f * 0.36f * M_PI, 0.05f);
}

TEST(Carpet, IsSoapedRinsedAndWipedDry) {
  inside::OpenPackage("resources");
  Node scene = Scene().CreateFrom("Carpet");
  auto layer = [&](const char* name) { return scene.Child(name).Get<CoverageLayer>(); };
  Ref<CoverageLayer> dirt = layer("Dirt"), foam = layer("Foam"), water = layer("Water");
  auto rub = [&](const char* name) {  // rubs to and fro over the whole carpet
    Node brush = scene.Child(name);
    Rect carpet = dirt.Bounds();
    brush.Show();
    for (int row = 0; row <= int(carpet.height); row++)
      for (int i = 0; i <= 15; i++) {
        float across = carpet.width * float(row % 2 ? 15 - i : i) / 15;
        brush.SetPosition({carpet.x + across, carpet.y + float(row)});
        NextFrameOfGame();
      }
    brush.Hide();
  };
  rub("Bristles");
  EXPECT_EQ(foam->AlphaRatio(), 1);
  EXPECT_EQ(dirt->AlphaRatio(), 1);
  // The bristles have painted the foam in, so it must be switched to wiping before the jet can
  // remove it. The same holds for the water before the lip is used.
  foam->BeginWiping();
  rub("Jet");
  EXPECT_EQ(foam->AlphaRatio() + dirt->AlphaRatio(), 0);
  EXPECT_EQ(water->AlphaRatio(), 1);
  water->BeginWiping();
  rub("Lip");
  EXPECT_EQ(water->AlphaRatio(), 0);
  scene.Destroy();
}

// After any sequence of changes, Count() must be the number of visible texels.
TEST(Coat, CountMatchesTheTexels) {
  inside::Shape shape{.width = 90, .height = 60, .threshold = 100, .inside = 60}, stamp{.width = 9, .height = 9};
  for (int i = 0; i < 90 * 60; i++) shape.alpha.push_back(std::uint8_t(Random::Int(0, 256)));
  for (int i = 0; i < 81; i++) stamp.alpha.push_back(std::uint8_t(i * 3));
  inside::OpacityMap coat(shape);
  inside::TexelGrid at{{-4, 3}, {0.08f, 0.03f}, {0.03f, -0.08f}};
  auto somewhere = [] { return Random::InUnitCircle() * 6; };
  for (int i = 0; i < 400; i++) {
    // The direction changes every 50 rounds: rounds 0 to 49 remove, 50 to 99 add, and so on. This
    // way the count is tested both while it falls and while it rises.
    bool isThere = i / 50 % 2;
    inside::Stroke stroke{somewhere(), somewhere(), Random::Float(0, 2)};
    for (float* fraction : {&stroke.hardness, &stroke.press, &stroke.rub}) *fraction = Random::Float(0, 1);
    coat.Paint(stroke, at, isThere);
    coat.Print(stamp, {somewhere(), {0.1f, 0}, {0, -0.1f}}, at, isThere);
    coat.DissolveCrumbs(coat.Around(somewhere(), 3, at), Random::Int(1, 50), isThere);
    int count = 0;
    for (size_t t = 0; t < shape.alpha.size(); t++)
      count += shape.alpha[t] >= shape.inside && coat.Texels()[t] * shape.alpha[t] >= shape.threshold * 255;
    ASSERT_EQ(coat.Count(), count) << "after round " << i;
  }
}

// The callbacks write one letter each into heard: p for press, r for release, b for springing back
// and o for coming off. A test can thus compare both the events and their order with a short
// string.
struct Peeling : testing::Test {
  Node stage = Scene().Create("Stage"), sticker = stage.Create("Sticker");
  Ref<Peel> peel;
  std::string heard;

  Peeling() {
    inside::Object::Of(sticker)->sprite = Disc();
    peel = sticker.Add<Peel>();
    auto hear = [this](char what) { return Callback<>(peel.operator->(), [this, what] { heard += what; }); };
    peel->OnPress(hear('p')), peel->OnRelease({peel.operator->(), [this](bool) { heard += 'r'; }});
    peel->OnSpringBack(hear('b')), peel->OnComeOff(hear('o'));
    Frames(1);
  }
  ~Peeling() override { stage.Destroy(); }

  void Drag(Vec from, Vec to) {
    PressFinger(0, MainCamera()->ToScreen(from));
    Frames(1);
    MoveFinger(0, MainCamera()->ToScreen(to));
    Frames(1);
    LiftFinger(0);
    Frames(1);
  }
};

TEST_F(Peeling, StickersSpringBackUnlessPulledFarEnough) {
  int order = sticker.Order();
  Drag({0, 0}, {4.7, 0});  // too short: a sticker comes off at 1.2 times its width, which is 4.8 units
  EXPECT_GT(sticker.Order(), order);
  EXPECT_EQ(heard, "pr");
  Frames(30);
  EXPECT_EQ(heard, "prb");
  EXPECT_EQ(sticker.Order(), order);

  heard.clear();
  Drag({0, 0}, {3, 0});
  Drag({0, 0}, {3, -4.9});  // grabbed again before it lies flat
  Frames(120);
  // The first drag is only 3 units long, but the second is about 5.7, more than the 4.8 needed.
  // There is no b between them, since the sticker was grabbed before it had sprung back.
  EXPECT_EQ(heard, "prpro");
  EXPECT_FALSE(sticker.IsShown());
}

TEST_F(Peeling, BarredCornersCannotBeLifted) {
  std::string error;
  static const Json words = *Json::Parse(R"({ "barred": ["LeftTop"] })", "Sticker.json", error);
  peel.Remove();
  peel = static_cast<Peel*>(inside::Object::Make(*inside::Object::Of(sticker), {inside::New<Peel>, &words}));
  Frames(1);
  // Pulling to the lower right would lift the left top corner, which is barred. The drag is about
  // 7.1 units long, so it fails because of the corner and not because it is too short.
  Drag({0, 0}, {5, -5});
  Frames(60);
  EXPECT_FALSE(peel->IsOff());
  Drag({0, 0}, {-5, -5});
  EXPECT_TRUE(peel->IsOff());
}

TEST_F(Peeling, DragsStartFromAFlatStickerAfterAHint) {
  // The hint folds the sticker much further than the drag of about 0.7 units that follows. If the
  // drag went on from the hint's fold, the sticker could come off instead of springing back.
  peel->ShowFolded({-6, -6});
  Drag({0, 0}, {-0.5, -0.5});
  Frames(60);
  EXPECT_EQ(heard, "prb");
}

TEST_F(Peeling, LiftsTheCornerThatIsTapped) {
  Drag({1, 1}, {1, 1});
  Frames(60);
  EXPECT_EQ(heard, "prb");
  Drag({1, 1}, {1, 1});
  Frames(10);
  Drag({0, 0}, {-3.2, 0});  // enough, as the tap has already lifted the corner by 1.8 of the 4.8 units
  EXPECT_TRUE(peel->IsOff());
}

TEST_F(Peeling, FingersSlidingOntoAStickerGrabIt) {
  Drag({-4, 0}, {0, 0});
  EXPECT_EQ(heard, "pr");
}

TEST(Fold, FoldingMovesTheCornerToItsTarget) {
  // The crease lies halfway between (0, 2) and (1, 1), on the line y = x + 1. It cuts the sheet at
  // (0, 1) and (1, 2), so the flap is a triangle, and the part that stays has five corners.
  inside::Fold fold{.corner = {0, 2}, .carriedTo = {1, 1}};
  draw::Shape sheet = {{{0, 0}, {}}, {{2, 0}, {}}, {{2, 2}, {}}, {{0, 2}, {}}};
  inside::Folded folded = inside::FoldSheet(sheet, fold);
  EXPECT_EQ(folded.lying.size(), 5);
  ASSERT_EQ(folded.flap.size(), 3);
  auto isThere = [](const draw::Vertex& corner) { return Length(corner.position - Vec(1, 1)) < 1e-5f; };
  EXPECT_TRUE(std::ranges::any_of(folded.flap, isThere));
  EXPECT_TRUE(inside::FoldSheet(sheet, {{0, 2}, {0, 2}}).flap.empty());
}

}  // namespace
