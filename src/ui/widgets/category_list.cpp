#include "ui/widgets/category_list.h"

#include "game/services.h"

void GameCategoryListWidget::Init(Callback<GameData::GameCategory> selectGameCategory) {
  selected_ = std::move(selectGameCategory);
  int count = int(GameData::categoryList().size()) - first_;
  Ref<TileList> tiles = object.Add<TileList>();
  tiles->Init(count + endsWithComingSoon_, {this, &GameCategoryListWidget::ShowCategory});
  Node dotRoot = object.Parent().Child("DotRoot");
  if (dotRoot && tiles->Pages()->Count() > 1) tiles->ShowDots(dotRoot);
}

void GameCategoryListWidget::ShowCategory(Ref<Tile> tile, int place) {
  const auto& categories = GameData::categoryList();
  size_t number = size_t(place + first_);
  if (number >= categories.size() || categories[number].categoryId == "ComingSoon") {
    tile->SetPicture(GameData::GetGameCategorySpriteIcon("ComingSoon"));
    tile.Child("Lock").Show();
    return tile->SetName(Translate("Coming Soon"));
  }
  const GameData::GameCategory& category = categories[number];
  bool isOpen = UserData::GetGameCategoryUnlock(category.categoryId);
  tile->SetState(isOpen ? Tile::State::Open : Tile::State::Closed);
  std::string name = translatesNames_ ? Translate(category.Name) : category.Name;
  tile->SetName(isOpen ? name : Translate("Level _N_", category.unLockLevel));
  bool hasPicture = (!isOpen && tile->SetPicture(GameData::GetGameCategoryLockSpriteIcon(category.categoryId))) ||
                    tile->SetPicture(GameData::GetGameCategorySpriteIcon(category.categoryId));
  if (!hasPicture) tile.Child("NameText").Get<Text>()->SetColor("#FF0000");
  if (isOpen) tile->OnTap({this, [this, category] { selected_(category); }});
}
COMPONENT(GameCategoryListWidget);
