// In a strip of categories, the first tap chooses a category, and the second one enters it.
#include "ui/widgets/category_items.h"

#include "data/player_test.h"
#include "engine/run/frames_test.h"
#include "game/services.h"
#include "play/tap_test.h"

namespace {

class CategoryItemTest : public PlayerTest {
 protected:
  CategoryItemTest() {
    GameData::BindGameCategoryData(R"([{"categoryId": "CalmoGame", "Name": "Calmo", "defaultUnlock": true},
                                       {"categoryId": "Jigsaw", "Name": "Jigsaw", "unLockLevel": 12}])");
    UserData::SetGameCategoryUnlock("CalmoGame");
  }
  ~CategoryItemTest() override {
    GameController::ResetGameState();
    scene_.Destroy();
    Frames(2);
  }

  Ref<SelectPartTypeItem> Show(int place) {
    Ref<SelectPartTypeItem> item = scene_.Child("Item").Add<SelectPartTypeItem>();
    item->SetData(std::make_shared<GameData::GameCategory>(GameData::categoryList()[place]), {}, {});
    return item;
  }
  static void Tap(Node node) { play::Tap(node, 90); }

  Node scene_ = Scene().CreateFrom("CategoryItem");
};

TEST_F(CategoryItemTest, LockedCategoriesShowTheirUnlockLevelAndCannotBeEntered) {
  Ref<SelectPartTypeItem> item = Show(1);
  EXPECT_EQ(item.Child("NameText").Get<Text>()->String(), "Level 12");
  EXPECT_TRUE(item.Child("lockObj").IsShown());
  Tap(item);
  Tap(item);
  EXPECT_EQ(GameController::CurrentCategoryId(), "");
}

TEST_F(CategoryItemTest, LockCaptionReplacesTheNameOfALockedCategory) {
  Node caption = scene_.Child("Item").Create("lockTextObj");
  Ref<Text> level = caption.Create("unlockLevelText").Add<Text>();
  for (int place : {0, 1}) {
    const bool isClosed = place == 1;
    Ref<SelectPartTypeItem> item = Show(place);
    EXPECT_EQ(caption.IsShown(), isClosed);
    EXPECT_EQ(item.Child("NameText").IsShown(), !isClosed);
  }
  EXPECT_EQ(level->String(), "Level 12");
}

TEST_F(CategoryItemTest, FirstTapChoosesAndSecondTapEnters) {
  Ref<SelectPartTypeItem> item = Show(0);
  EXPECT_FALSE(item.Child("lockObj").IsShown());
  Tap(item);
  EXPECT_EQ(GameController::CurrentCategoryId(), "");
  EXPECT_FALSE(item.Child("NormalSelect").IsShown());
  Tap(item);
  EXPECT_EQ(GameController::CurrentCategoryId(), "CalmoGame");
  EXPECT_EQ(GameController::gameFromWhere, GameController::GameWhere::homeIcon);
}

TEST_F(CategoryItemTest, RandomItemHoldsItsCategory) {
  scene_.Child("Icon").SetName("ImgLevelIcon");
  scene_.Child("NameText").SetName("TxtLevelName");
  Ref<RandomItem> slot = scene_.Child("Item").Add<RandomItem>();
  slot->SetCategory(GameData::categoryList()[1]);
  EXPECT_EQ(slot->CategoryName(), "Jigsaw");
  EXPECT_EQ(slot->GetRandomCategory().unLockLevel, 12);
}

}  // namespace
