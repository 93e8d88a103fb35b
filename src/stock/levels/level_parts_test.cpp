#include "stock/levels/level_parts.h"

#include <unistd.h>

#include <filesystem>

#include "engine/store/files.h"
#include "levels/toolkit/level_test.h"
#include "stock/foundation/resource_cipher.h"

namespace {

using LevelParts = OnStage;

TEST_F(LevelParts, ToolsMoveByPixelsAndStayOnTheScreen) {
  Node hand = AddNode("Hand", {1, 0});
  TranslateScreen(hand, {0, Screen().height / 4});
  ExpectNear(hand.Position(), {1, 4.5});
  TranslateScreen(hand, {0, Screen().height});
  ExpectNear(hand.Position(), {1, 9});
}

TEST_F(LevelParts, ShadesOfADecorationCanBeHidden) {
  Ref<Decoration> star = AddNode("Star", {0, 0}).Add<Decoration>();
  star->shade = {AddNode("Left", {1, 0}), AddNode("Right", {2, 0})};
  ShowShades(star, false);
  EXPECT_FALSE(star->shade[0].IsShown() || star->shade[1].IsShown());
}

struct Piglet : InLevel {
  Piglet() : InLevel("BellyButtonSpreadWax") {}
};

TEST_F(Piglet, ChangesTheGloveOnlyIfItsImageExists) {
  Ref<HTFingerDragScript> glove = level.Child("Finger").Get<HTFingerDragScript>();
  Vec own = glove.SpriteSize();
  SetToolWithFingerName(glove, "Mitten");
  EXPECT_EQ(glove.SpriteSize(), own);

  std::string before = DataFolder().Path(), folder = testing::TempDir() + "calmo-glove-" + std::to_string(getpid());
  std::string key = std::exchange(Util::Key, "0123456789abcdef");
  std::vector<std::uint8_t> png = draw::ToPng(draw::Picture(30, 20));
  UseDataFolder(folder);
  DataFolder().Write("Cache/Res1/UI/NoseTool/Mitten.pnng", *Util::Encrypt(std::string(png.begin(), png.end())));
  SetToolWithFingerName(glove, "Mitten");
  ExpectNear(glove.SpriteSize(), {0.3, 0.2});
  UseDataFolder(before);
  Util::Key = key;
  std::filesystem::remove_all(folder);
}

struct Bathroom : InLevel {
  Bathroom() : InLevel("Bookworm_TakeOffMakeup") {}
};

TEST_F(Bathroom, EyeDropsAreHeardWhenTheyLand) {
  ::Run(PlayEyeDropsSound(*level.Get<BookwormLevel>().operator->()));
  Frames(15);
  EXPECT_FALSE(Hears("eye_drop"));
  Frames(5);
  EXPECT_TRUE(Hears("eye_drop"));
}

}  // namespace
