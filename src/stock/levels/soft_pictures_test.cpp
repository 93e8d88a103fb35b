// Tests soft skin, the folding sheet and merged textures.
#include "engine/draw/sprite.h"
#include "levels/toolkit/stage_test.h"
#include "stock/levels/merged_textures.h"
#include "stock/levels/soft_mesh.h"

namespace {

const Color red{1, 0, 0}, green{0, 1, 0}, blue{0, 0, 1}, clear{0, 0, 0, 0};

struct SoftPictures : OnStage {
  SoftPictures() { draw::Open(draw::Display::Hidden); }

  // Returns an image of 2 x 2 world units.
  static draw::Picture Halves(Color left, Color right) {
    draw::Picture picture(200, 200);
    for (int i = 0; i < 200 * 200; i++) picture.Set(i % 200, i / 200, i % 200 < 100 ? left : right);
    return picture;
  }
  Node Sheet() {
    Node sheet = stage.Create("Sheet");
    sheet.SetSprite(Halves(red, red));
    return sheet;
  }
  // Returns the present position of the vertex that rests at `rest`.
  static Vec PointOf(Node sheet, Vec rest) {
    return sheet.Get<MeshFilter>()->Vertices()[size_t((rest.y + 1) * 8 * 17 + (rest.x + 1) * 8)];
  }
};

TEST_F(SoftPictures, SoftSkinDeformsWhenPressedAndSpringsBack) {
  auto skin = Sheet().Add<MeshChangeDemo>();
  skin->radius = 0.2f, skin->height = 1.2f, skin->distance = 0.5f;  // only the mouth is soft, from x -0.6 to 0.6
  skin->hitPoint = {0.25, 0};
  skin->swipeVelocities = {1, -2};
  Frames(12);
  Vec way = PointOf(skin, {0.5, 0}) - Vec(0.5, 0);
  EXPECT_GT(way.x, 0.1f);
  EXPECT_NEAR(way.y, -2 * way.x, 0.001f);
  ExpectNear(PointOf(skin, {0.25, 0.25}), {0.25, 0.25});  // above the mouth, so not soft
  ExpectNear(PointOf(skin, {-0.25, 0}), {-0.25, 0});      // just outside the press's radius

  skin->hitPoint = {};
  skin->SetActiveDelay();
  Frames(125);
  ExpectNear(PointOf(skin, {0.5, 0}), {0.5, 0});
  EXPECT_FALSE(skin->IsEnabled());
}

TEST_F(SoftPictures, ASheetFoldsUpBelowItsPivot) {
  Node sheet = Sheet();
  sheet.Create("Pivot");
  auto mask = sheet.Add<MaskMeshChange>();
  mask->Init();
  mask->SetCompletedCallback(Tell("far"));
  auto seenBelow = [] { return MainCamera()->TakePicture(90, 90, blue).At(45, 42); };
  mask->deltaPosition = {0, 0.1};
  Frames(2);
  EXPECT_EQ(recorded, "");
  EXPECT_EQ(seenBelow(), red);

  mask->deltaPosition = {0, 100};
  Frames(3);
  EXPECT_EQ(recorded, "far");
  EXPECT_LT(Length(PointOf(sheet, {0, -1}) - Vec(0, 0.985, 0.174)), 0.01f) << "the sheet folds by at most 170 degrees";
  EXPECT_EQ(PointOf(sheet, {1, 0.5}), Vec(1, 0.5));
  EXPECT_EQ(seenBelow(), blue);
}

TEST_F(SoftPictures, SecondTextureIsMergedIntoItsArea) {
  auto merge = stage.Add<MergeTextureDiffSizeScript>();
  merge->mainTex = merge->mainTex2 = inside::MakeSprite(Halves(blue, blue));
  merge->secondTex = merge->secondTex2 = inside::MakeSprite(Halves(red, green));
  auto look = [](draw::Texture texture) {
    draw::Picture seen = draw::Read(texture);
    return std::vector{seen.At(250, 1000), seen.At(262, 1000), seen.At(762, 520), seen.At(762, 504)};
  };
  merge->DoMergeFirstLayerTextureAction(256, 0, 512, 512, false, true);
  merge->DoMergeSecondLayerTextureAction(256, 0, 512, 512, true, false);
  merge->DoMergeFirstLayerTextureAction(0, 0, 0, 512, false, false);  // an empty area leaves the texture unchanged
  EXPECT_EQ(look(merge->finalTexture), std::vector({blue, red, green, blue}));
  EXPECT_EQ(look(merge->finalTexture2), std::vector({clear, green, red, clear}));

  auto eyebrow = stage.Add<CreateEyebrowMaskTextureScript>();
  eyebrow->mainTex = merge->mainTex;
  eyebrow->secondTex = inside::MakeSprite(Halves(clear, green));
  eyebrow->DoCreateEyebrowMaskTextureAction();
  EXPECT_EQ(look(eyebrow->finalTexture), std::vector({blue, blue, green, green}));
}

}  // namespace
