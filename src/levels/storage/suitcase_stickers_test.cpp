#include "levels/storage/suitcase_stickers.h"

#include "levels/toolkit/level_test.h"

namespace {

// They have no scene of their own, and borrow a level to be won.
struct SuitcaseStickers : InLevel {
  Node red = Thing("red sticker", {-3, -6}), blue = Thing("blue sticker", {3, -6});
  Ref<SuitcaseTearStickerController> rules;

  SuitcaseStickers() : InLevel("Calculator") {
    level.Child("Objects").Hide();
    Thing("Suitcase", {0, 0}).Get<BoxCollider>()->SetSize({6, 4});
    Node stickers = stage.Create("Stickers");
    red.SetParent(stickers), blue.SetParent(stickers);
    rules = stage.Add<SuitcaseTearStickerController>();
    rules->Init();
    Frames(1);
  }
  bool IsWonBy(Node sticker, Vec place) {
    Press(sticker.Position()), Flick(place);
    Frames(60);
    ExpectNear(sticker.Position(), place);
    return play::IsWon();
  }
};

TEST_F(SuitcaseStickers, AllMustLieWhollyOnTheSuitcaseAndApart) {
  EXPECT_FALSE(IsWonBy(red, {0, 0}));
  EXPECT_FALSE(rules->IsOnSuitCase(blue));
  EXPECT_FALSE(IsWonBy(blue, {2.8, 0}));
  EXPECT_TRUE(rules->IsOnSuitCase(blue));
  EXPECT_FALSE(IsWonBy(blue, {0.8, 0}));
  EXPECT_TRUE(IsWonBy(red, {-1, 0}));
}

}  // namespace
