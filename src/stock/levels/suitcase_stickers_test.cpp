#include "stock/levels/suitcase_stickers.h"

#include <set>

#include "engine/objects/object.h"
#include "engine/sound.h"
#include "levels/toolkit/level_test.h"

namespace {

// These rules have no scene of their own, so the fixture borrows the scene of another level.
struct SuitcaseStickers : InLevel {
  Node red = AddNode("red sticker", {-3, -6}), blue = AddNode("blue sticker", {3, -6});
  Ref<SuitcaseTearStickerController> rules;

  SuitcaseStickers() : InLevel("Calculator") {
    level.Child("Objects").Hide();
    AddNode("Suitcase", {0, 0}).Get<BoxCollider>()->SetSize({6, 4});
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

TEST_F(SuitcaseStickers, LevelIsWonWhenAllStickersFitWithoutOverlap) {
  EXPECT_FALSE(IsWonBy(red, {0, 0}));
  EXPECT_FALSE(rules->IsOnSuitCase(blue));
  EXPECT_FALSE(IsWonBy(blue, {2.8, 0}));
  EXPECT_TRUE(rules->IsOnSuitCase(blue));
  EXPECT_FALSE(IsWonBy(blue, {0.8, 0}));
  EXPECT_TRUE(IsWonBy(red, {-1, 0}));
}

TEST_F(SuitcaseStickers, OverlappingStickersTurnRedAndDropsHaveTheirOwnSounds) {
  auto soundsOf = [this](Node sticker, Vec place) {
    Frames(120);
    Press(sticker.Position()), Flick(place);
    Frames(11);
    std::set<std::string> names;
    for (const HeardSound& sound : SoundsHeard())
      if (!sound.isLooping) names.emplace(sound.clip.Name());
    Frames(20);
    return names;
  };
  using Names = std::set<std::string>;
  EXPECT_EQ(soundsOf(red, {0, 0}), (Names{"put_right", "roll_paper"}));
  EXPECT_EQ(soundsOf(blue, {0.8, 0}), (Names{"error", "roll_paper"}));
  for (Node sticker : {red, blue}) EXPECT_EQ(inside::Object::Must(sticker).color, Color("#FF0000"));
  EXPECT_EQ(soundsOf(blue, {2.8, 0}), (Names{"roll_paper"}));
  for (Node sticker : {red, blue}) EXPECT_EQ(inside::Object::Must(sticker).color, Color("#FFFFFF"));
}

}  // namespace
