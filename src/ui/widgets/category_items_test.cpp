// In a strip of categories one is chosen with the first tap, and entered with the second.
#include "ui/widgets/category_items.h"

#include "data/player_test.h"
#include "engine/run/frames_test.h"
#include "game/services.h"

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
    Frames(2);
  }

  static Ref<SelectPartTypeItem> Show(int place) {
    Ref<SelectPartTypeItem> item = Scene().CreateFrom("CategoryItem").Child("Item").Add<SelectPartTypeItem>();
    item->SetData(std::make_shared<GameData::GameCategory>(GameData::categoryList()[place]), {}, {});
    return item;
  }
};

TEST_F(CategoryItemTest, AClosedOneTellsItsLevelAndStaysClosed) {
  Ref<SelectPartTypeItem> item = Show(1);
  EXPECT_EQ(item.Child("NameText").Get<Text>()->String(), "Level 12");
  EXPECT_TRUE(item.Child("lockObj").IsShown());
  item->ShowSelect();
  item->OnBtnMask();
  Frames(20);
  EXPECT_EQ(GameController::CurrentCategoryId(), "");
}

TEST_F(CategoryItemTest, OnlyTheChosenOneIsEntered) {
  Ref<SelectPartTypeItem> item = Show(0);
  EXPECT_FALSE(item.Child("lockObj").IsShown());
  item->OnBtnMask();
  Frames(20);
  EXPECT_EQ(GameController::CurrentCategoryId(), "");
  item->ShowSelect();
  EXPECT_FALSE(item.Child("NormalSelect").IsShown());
  item->OnBtnMask();
  Frames(90);
  EXPECT_EQ(GameController::CurrentCategoryId(), "CalmoGame");
  EXPECT_EQ(GameController::gameFromWhere, GameController::GameWhere::homeIcon);
}

}  // namespace
